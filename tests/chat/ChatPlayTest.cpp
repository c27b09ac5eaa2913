#include "Ext/GUI/InputFieldMultiLine.h"
#include "controller/ChatController.h"
#include "engine/control/Button.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/CheckAllianceInfoView.h"
#include "view/popup/chat/ChatCell.h"
#include "view/popup/chat/ChatFunView.h"
#include "view/popup/chat/ChatView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/mail/BattleReportMailPopUpView.h"

#include <gmock/gmock.h>

using testing::HasSubstr;
using testing::SizeIs;

namespace
{
class ChatPlay : public Player
{
protected:
    /** The row that shows this text, or null. */
    static ChatCell* rowWith(const std::string& text)
    {
        for (ChatCell* row : findAll<ChatCell>(top<ChatView>()))
            if (shownTexts(row).find(text) != std::string::npos)
                return row;
        ADD_FAILURE() << "no row shows: " << text;
        return nullptr;
    }
    void tapRow(const std::string& text, const std::string& member = "m_touchNode1")
    {
        if (ChatCell* row = rowWith(text))
            tap(row, member);
    }
    void tapMenu(const std::string& title)
    {
        for (Button* button : findAll<Button>(top<ChatFunView>()))
            if (button->getCurrentTitle() == title)
            {
                touch(button);
                pass(1s);
                return;
            }
        ADD_FAILURE() << "the menu has no " << title;
    }
};

TEST_F(ChatPlay, ThePlayerTalksReadsAndBlocksByTouch)
{
    UIComponent* hud = UIComponent::getInstance();
    hud->changeChatChannel(0);
    tap(hud, "m_chatBG");
    auto* panel = top<ChatView>();
    picture("ChatKingdom");
    rowWith("Stonewatch marches at dusk.");

    // He writes
    findIn<InputFieldMultiLine>(panel)->setText("Who sells wood?");
    tap(panel, "m_sendBtn");
    EXPECT_EQ(server.sent("chat.country").at(0)["msg"], "Who sells wood?");
    rowWith("Who sells wood?");
    EXPECT_EQ(findIn<InputFieldMultiLine>(panel)->getText(), "");
    tap(panel, "m_sendBtn");
    EXPECT_THAT(testing::PrintToString(takeDialog()), HasSubstr("You write too fast"));
    tap(hud, "m_chatBG");
    panel = top<ChatView>();

    // reads a foreign language
    tapRow("Bonjour", "m_langNode");
    await([&] { return !ChatController::getInstance()->m_countryList[4].translationMsg.empty(); });
    pass(100ms);
    rowWith("(translated) Bonjour");

    // and has enough of somebody
    tapRow("Stonewatch marches");
    picture("ChatMenu");
    tapMenu("Block");
    tap(top<YesNoDialog>(), "m_btnOk");
    EXPECT_TRUE(GlobalData::shared()->chatShieldInfo.isShield("1000003"));

    // An ally has shared a battle
    tap(top<ChatView>(), "m_unionBtn");
    picture("ChatAlliance");
    tapRow("Grumble", "m_joinBtn");
    pass(1s);
    EXPECT_TRUE(top<BattleReportMailPopUpView>());
}

TEST_F(ChatPlay, ANoticeIsPaidForAndHeardByAll)
{
    auto* panel = openPanel<ChatView>(0, "", 0);
    const int gold = GlobalData::shared()->playerInfo.gold;
    tap(panel, "m_btnState");
    findIn<InputFieldMultiLine>(panel)->setText("Market day!");
    picture("ChatNotice");
    tap(panel, "m_sendBtn");
    picture("ChatNoticeQuestion");
    tap(top<YesNoDialog>(), "m_btnOk");
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, gold - 200);
    EXPECT_EQ(ChatController::getInstance()->m_countryList.back().msg, "Market day!");
    EXPECT_EQ(ChatController::getInstance()->m_countryList.back().post, ChatInfo::notice);
}

TEST_F(ChatPlay, AnAlliancesPageLeadsToItsCommentBoard)
{
    auto* page = openPanel<CheckAllianceInfoView>(&AllianceInfo::own());
    press(page, "onCommentClick");
    pass(1s);
    EXPECT_THAT(findAll<ChatCell>(top<ChatView>()), SizeIs(2));
    picture("ChatBoardOfAlliance");
}

TEST_F(ChatPlay, MishapsLeaveNothingLocked)
{
    survivesMishaps(
        "chat.get",
        [this]
        {
            auto* panel = openPanel<ChatView>(2, "", 0);
            pass(1s);
            EXPECT_TRUE(panel);
            PopupViewController::getInstance()->removeAllPopupView();
        },
        [] { ChatController::getInstance()->m_allianceList.clear(); });
}
} // namespace
