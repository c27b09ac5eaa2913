#include "controller/MailController.h"
#include "engine/control/ScrollView.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "model/StoredMails.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/mail/BattleReportMailPopUpView.h"
#include "view/popup/mail/DetectMailPopUpView.h"
#include "view/popup/mail/ExplorePopUpView.h"
#include "view/popup/mail/MailPopUpView.h"
#include "view/popup/mail/MailRow.h"
#include "view/popup/mail/MailSystemListPopUp.h"
#include "view/popup/mail/WorldBossMailView.h"
#include "view/popup/mail/WorldBossRewardMailView.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace
{
/** The local server's player, who goes through his mails with a finger. */
class MailLists : public Player
{
protected:
    static MailController* mails() { return MailController::getInstance(); }
    static PopupViewController* panels() { return PopupViewController::getInstance(); }

    void openBox()
    {
        panels()->removeAllPopupView();
        UIComponent* hud = UIComponent::getInstance();
        if (!node(hud, "m_listMask")->isVisible())
            press(hud, "onFaceClick");
        pass(1s);
        press(hud, "onMailBtnClick");
        pass(2s); // the contents come
        ASSERT_TRUE(top<MailPopUpView>());
    }
    /** Scrolls down to it, as often as need be. */
    MailRow* rowOf(const std::string& uid)
    {
        for (int i = 0; i < 12; ++i)
        {
            Node* list = node(panels()->getCurrentPopupView(), "m_listContainer");
            for (MailRow* row : findDownwards<MailRow>(panels()->getCurrentPopupView()))
                if (row->getMail() && row->getMail()->uid == uid && middleOf(row).y > 60 &&
                    middleOf(row).y < list->getContentSize().height - 60)
                    return row;
            drag({400, 300}, {400, 700}, 200ms);
            pass(300ms);
        }
        ADD_FAILURE() << "no row for " << uid;
        return nullptr;
    }
    void tapRow(const std::string& uid)
    {
        if (const MailRow* row = rowOf(uid))
            touch(row->convertToWorldSpace({300, 80}));
        pass(1s);
    }
};

TEST_F(MailLists, EachKindOfMailOpensFromTheBox)
{
    // A kind is a mail of the local server's player and the reader that a tap leads to.
    const struct
    {
        const char* uid;
        bool (*isOpen)(PopupBaseView* view);
        const char* text; // that the reader shows
    } kinds[] = {
        {"battle", [](PopupBaseView* view) { return !!dynamic_cast<BattleReportMailPopUpView*>(view); }, "Bram"},
        {"scouted", [](PopupBaseView* view) { return !!dynamic_cast<DetectMailPopUpView*>(view); }, "Bram"},
        {"scout", [](PopupBaseView* view) { return !!dynamic_cast<DetectMailPopUpView*>(view); }, "24,000"},
        {"explore", [](PopupBaseView* view) { return !!dynamic_cast<ExplorePopUpView*>(view); }, "01:30:00"},
        {"boss", [](PopupBaseView* view) { return !!dynamic_cast<WorldBossMailView*>(view); }, "25.0%"},
        {"bossend", [](PopupBaseView* view) { return !!dynamic_cast<WorldBossRewardMailView*>(view); }, "20,000"},
    };
    for (const auto& kind : kinds)
    {
        SCOPED_TRACE(kind.uid);
        ASSERT_NO_FATAL_FAILURE(openBox());
        picture("box");
        const int folder = storedMail(kind.uid) ? storedMail(kind.uid)->tabType : -1;
        if (folder >= MailFolder::notices)
        {
            for (const MailRow* row : findDownwards<MailRow>(top<MailPopUpView>()))
                if (row->getMail() && row->getMail()->tabType == folder)
                {
                    touch(row->convertToWorldSpace({300, 80}));
                    break;
                }
            pass(1s);
            picture("folder-" + std::to_string(folder));
        }
        tapRow(kind.uid);
        PopupBaseView* reader = panels()->getCurrentPopupView();
        picture(kind.uid);
        EXPECT_TRUE(reader && kind.isOpen(reader));
        EXPECT_THAT(shownTexts(reader), HasSubstr(kind.text));
        EXPECT_EQ(storedMail(kind.uid)->status, 1);
    }
}
} // namespace
