/*
 * Drives the panel of CommodityController's merchant from the tap on his stall to his leaving.
 * enter() sends the command of such a tap and answers it, which opens CommodityView; the tests
 * then press its buttons and play the server. Much of it is about timing: answers that arrive
 * while a question is open, get lost, or follow a double press. The controller is purged before
 * and after each test, so no state is carried over.
 */
#include "Ext/Everyday.h"
#include "Net/command/CommodityCommands.h"
#include "controller/CommodityController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/draw/Sprite.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/store/CommodityBoxDlg.h"
#include "view/popup/store/CommodityView.h"

#include <gmock/gmock.h>

using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

namespace
{
class MysteriousStall : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        CommodityController::purgeData();
        GlobalData::shared()->playerInfo.gold = 500;
    }
    void TearDown() override
    {
        CommodityController::purgeData();
        Game::TearDown();
    }

    // The trader type decides how a purchase is confirmed: type 1 asks with a YesNoDialog, type 2
    // with a CommodityBoxDlg. He stays for another hour.
    static std::string state(int trader, const std::string& goods = "700001,700002,700003,700004")
    {
        return json(R"({"state": 2, "traderType": ?, "endTime": ?, "sellIds": ?})", trader,
                    serverTime() + 3600, goods);
    }
    /** As a tap on his stall does. */
    CommodityView* enter(int trader)
    {
        (new CommodityGetCommand(CommodityController::stallTapped))->sendAndRelease();
        // Type 1 marks the answer to a tap, which opens the panel; an answer of type 0 only brings
        // the state up to date.
        reply("mysterious.get.info", json(R"({"type": 1, "mysterious": ...})", state(trader)));
        pass(1s);
        return top<CommodityView>();
    }
    static Node* row(Node* view, size_t index) { return findDownwards<CommodityCell>(view).at(index); }
};

TEST_F(MysteriousStall, SellsItemsAndGoesAfterASale)
{
    CommodityView* view = enter(1);
    ASSERT_TRUE(view);
    // The finger rests for a moment on the picture, and the name of the item appears.
    tap(row(view, 0), "m_touchNode", 100ms);
    EXPECT_EQ(shownTexts(node(view, "m_itemNode")), localText("20020202"));
    picture("CommodityView-tip");

    tap(row(view, 0), "m_payBtn");
    EXPECT_THAT(shownTexts(top<YesNoDialog>()), AllOf(HasSubstr(localText("104919")), Not(HasSubstr("×"))));
    picture("CommodityView-question");
    press(top<YesNoDialog>(), "keyPressedBtnOk");
    ASSERT_THAT(server.sent("mysterious.buy.item"), SizeIs(1));
    EXPECT_EQ(server.sent("mysterious.buy.item")[0]["itemId"], "700001");
    // The answer still calls him present and lists one item. The sale is followed by his farewell
    // nonetheless, and confirming that closes the panel too.
    reply("mysterious.buy.item",
          json(R"({"remainGold": 320, "reward": [], "mysterious": ...})", state(1, "700002")));
    pass(500ms);
    EXPECT_THAT(findAll<CommodityCell>(view), Contains(row(view, 0)));
    ASSERT_TRUE(top<YesNoDialog>());
    EXPECT_THAT(shownTexts(top<YesNoDialog>()), HasSubstr(localText("151018")));
    press(top<YesNoDialog>(), "keyPressedBtnOk");
    pass(500ms);
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
}

TEST_F(MysteriousStall, AQuestionAboutHisGoodsGoesWithHim)
{
    for (const char* asks : {"m_payBtn", "m_expelButton"})
    {
        CommodityView* view = enter(1);
        ASSERT_TRUE(view);
        tap(row(view, 0), "m_payBtn");
        press(top<YesNoDialog>(), "keyPressedBtnOk");
        pass(500ms);
        // The strings are compared by content, since equal literals needn't share an address.
        // Either way a second question is now open above the panel while the first order is
        // unanswered.
        tap(asks == std::string("m_payBtn") ? row(view, 1) : view, asks); // while the sale is under way
        ASSERT_TRUE(top<YesNoDialog>()) << asks;
        // State 1 says that he has gone, so the open question has lost its object. The farewell
        // takes its place, and after that no popup may be left, not even the old question
        // underneath.
        reply("mysterious.buy.item", R"({"reward": [], "mysterious": {"state": 1, "endTime": 1}})");
        pass(2s);
        ASSERT_TRUE(top<YesNoDialog>()) << asks;
        EXPECT_THAT(shownTexts(top<YesNoDialog>()), HasSubstr(localText("151018"))) << asks;
        press(top<YesNoDialog>(), "keyPressedBtnOk");
        pass(2s);
        EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0) << asks;
    }
}

TEST_F(MysteriousStall, HeIsLookedForAgainWhenAnOrderWasNotAnswered)
{
    CommodityView* view = enter(1);
    ASSERT_TRUE(view);
    const auto buy = [&]
    {
        tap(row(view, 0), "m_payBtn");
        press(top<YesNoDialog>(), "keyPressedBtnOk");
    };
    // Counted after enter(), which has already sent one such request.
    const size_t looks = server.sent("mysterious.get.info").size();
    buy();
    reply("mysterious.buy.item", R"({"errorCode": "E100000"})");
    pass(500ms);
    EXPECT_THAT(server.sent("mysterious.get.info"), SizeIs(looks)) << "a refusal has changed nothing";

    buy();
    // Without an answer nobody knows whether the sale took place. The state is asked for with type
    // 0, which doesn't count as a tap on the stall.
    giveUp();
    pass(500ms);
    ASSERT_THAT(server.sent("mysterious.get.info"), SizeIs(looks + 1));
    EXPECT_EQ(server.sent("mysterious.get.info").back()["type"], "0");
    reply("mysterious.get.info", R"({"type": 0, "mysterious": {"state": 1, "endTime": 1}})");
    pass(2s);
    // This time the message is 151017 and not the farewell after a sale, because no purchase was
    // confirmed.
    EXPECT_THAT(takeDialog(), Contains(localText("151017")));
    pass(2s);
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
}

TEST_F(MysteriousStall, ABoxIsBoughtOnceHoweverOftenItsButtonIsPressed)
{
    CommodityView* view = enter(2);
    ASSERT_TRUE(view);
    picture("CommodityView-boxes");
    tap(row(view, 0), "m_payBtn");
    auto* dialog = top<CommodityBoxDlg>();
    ASSERT_TRUE(dialog);
    picture("CommodityBoxDlg");
    press(dialog, "keyPressedBtnOk");
    // The second press comes before the box has opened and must not send another order.
    press(dialog, "keyPressedBtnOk");
    pass(400ms);
    picture("CommodityBoxDlg-opens");
    pass(2s);
    EXPECT_THAT(server.sent("mysterious.buy.item"), SizeIs(1));
    EXPECT_EQ(top<CommodityView>(), view);

    tap(row(view, 0), "m_payBtn");
    // A touch beside the dialog closes it without buying, so the number of orders stays at one.
    touch({320, 60});
    pass(2s);
    EXPECT_EQ(top<CommodityView>(), view);
    EXPECT_THAT(server.sent("mysterious.buy.item"), SizeIs(1));
}

TEST_F(MysteriousStall, SendingHimAwayIsFreeAtFirstAndThenDearer)
{
    CommodityView* view = enter(1);
    auto* merchant = CommodityController::getInstance();
    merchant->m_freeBanishes = 1;
    merchant->m_banishFactor = 10;
    // One banishment is free. The first question therefore names the one that is left, the next a
    // price of 10, and the third 22.
    const std::pair<int, std::string> questions[] = {
        {0, localText("151013", {"1"})}, {1, localText("151009", {"10"})}, {2, localText("151009", {"22"})}};
    for (const auto& [banishes, question] : questions)
    {
        // The count is set by hand in each round, because the answers below don't contain it.
        merchant->m_banishCount = banishes;
        tap(view, "m_expelButton");
        ASSERT_TRUE(top<YesNoDialog>());
        EXPECT_THAT(shownTexts(top<YesNoDialog>()), HasSubstr(question));
        press(top<YesNoDialog>(), "keyPressedBtnOk");
        pass(500ms);
        // The third request is left open here. It is answered after the loop with state 1, by
        // which nobody has come in his place.
        if (banishes < 2)
            reply("mysterious.banish", state(1)); // another one has come
    }
    EXPECT_THAT(server.sent("mysterious.banish"), SizeIs(3));
    reply("mysterious.banish", R"({"state": 1, "endTime": 1})");
    pass(500ms);
    EXPECT_THAT(takeDialog(), Contains(localText("151017")));
}
} // namespace
