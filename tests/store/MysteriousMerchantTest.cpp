/*
 * Checks CommodityController against the answers to its commands: state, goods, the price for
 * calling the merchant, and what a purchase displays. answer() sends a command and replies to it
 * at once, so the effects can be read from the controller, from GlobalData or from the popup
 * layer. The last test leaves the answers to the local server.
 */
#include "Ext/Everyday.h"
#include "Net/command/CommodityCommands.h"
#include "controller/CommodityController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "engine/node/Layer.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::SizeIs;

namespace
{
class MysteriousMerchant : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        // The controller is shared by the tests, so an earlier state must not hide the change that
        // announces his arrival.
        merchant()->m_state = 0;
        GlobalData::shared()->playerInfo.gold = 500;
        GlobalData::shared()->goldTimeFactors = {{"k1", 60}, {"k2", 50}};
    }

    static CommodityController* merchant() { return CommodityController::getInstance(); }
    // Rewards are shown as children of the popup layer, so their number tells whether something is
    // on display.
    static int shown()
    {
        return SceneController::getInstance()
            ->getCurrentLayerByLevel(SceneController::levelPopup)
            ->getChildrenCount();
    }
    void answer(CommandBase* command, const std::string& params)
    {
        // The name is read first, because the command may no longer exist after sendAndRelease.
        const std::string key = command->getCommand();
        command->sendAndRelease();
        reply(key, params);
    }
};
} // namespace

TEST_F(MysteriousMerchant, HisStateComesFromTheServer)
{
    EXPECT_EQ(merchant()->m_cityLevel, 5);
    Listener arrivals({CommodityController::arrival});
    // The empty pieces between the commas of sellIds are dropped, which leaves "7" and "8".
    const std::string state =
        R"({"type": 0, "banishCnt": 3, "mysterious": {"state": 2, "endTime": 900, "sellIds": ",7,,8,", "buyId": "7"}})";
    answer(new CommodityGetCommand(0), state);
    // The second answer repeats state 2. Nobody has newly arrived, so only one notice is heard.
    answer(new CommodityGetCommand(0), state);
    EXPECT_THAT(merchant()->m_offers, ElementsAre("7", "8"));
    EXPECT_EQ(merchant()->m_buyId, "7");
    EXPECT_EQ(merchant()->m_banishCount, 3);
    EXPECT_THAT(arrivals.heard, SizeIs(1));

    Listener closed({CommodityController::closeView});
    // With an errorCode the rest of the answer is ignored: state 1 isn't taken over and the view
    // isn't closed.
    answer(new CommodityBanishCommand(0), R"({"errorCode": "104928", "state": 1})");
    EXPECT_EQ(merchant()->m_state, 2);
    answer(new CommodityBanishCommand(0), R"({"banishCnt": 4, "state": 1})");
    EXPECT_EQ(merchant()->m_state, 1);
    // The answer has no endTime, so the old one stays, whereas the goods are cleared.
    EXPECT_EQ(merchant()->m_endTime, 900);
    EXPECT_THAT(merchant()->m_offers, SizeIs(0));
    EXPECT_THAT(closed.heard, SizeIs(1));
}

TEST_F(MysteriousMerchant, HeComesAtOnceForGold)
{
    const auto tapStall = [this]
    {
        answer(new CommodityGetCommand(1),
               json(R"({"type": 1, "mysterious": {"state": 1, "endTime": ?}})", serverTime() + 3600));
        return dynamic_cast<YesNoDialog*>(top());
    };
    auto* dialog = tapStall();
    ASSERT_TRUE(dialog);
    picture("MerchantCall");
    // He is an hour away, which costs 60 gold under the factors from SetUp. One gold less sends
    // nothing, and exactly 60 is enough.
    EXPECT_EQ(merchant()->m_callPrice, 60);
    GlobalData::shared()->playerInfo.gold = merchant()->m_callPrice - 1;
    press(dialog, "keyPressedBtnOk");
    EXPECT_THAT(server.sent("mysterious.banish"), SizeIs(0));

    dialog = tapStall(); // though the offer of gold is still open
    ASSERT_TRUE(dialog);
    GlobalData::shared()->playerInfo.gold = merchant()->m_callPrice;
    press(dialog, "keyPressedBtnOk");
    ASSERT_THAT(server.sent("mysterious.banish"), SizeIs(1));
    EXPECT_EQ(server.sent("mysterious.banish")[0]["type"], "1");
}

TEST_F(MysteriousMerchant, APurchaseShowsWhatItBringsAndFreesTheScreen)
{
    const int before = shown();
    Listener notices({ToolController::refreshToolData, CommodityController::purchase});
    // An empty reward shows nothing, but the gold and both notices still come.
    answer(new CommodityBuyCommand("700001"), R"({"buyId": "700001", "remainGold": 320, "reward": []})");
    EXPECT_EQ(shown(), before) << "nothing to show";
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, 320);
    EXPECT_THAT(notices.heard, SizeIs(2));

    // The item with count 0 must not appear, so one item icon is expected below although two items
    // are listed.
    answer(new CommodityBuyCommand("700001"), R"({"reward": [{"type": 10, "value": 30},
        {"type": 7, "value": {"itemId": 200201, "count": 4}}, {"type": 7, "value": {"itemId": 200202, "count": 0}},
        {"type": 11, "value": 5}]})");
    EXPECT_EQ(ToolController::getInstance()->getToolInfoById(200201).getCNT(), 4);
    EXPECT_GE(shown(), before + 3) << "two gains and the ground";
    pass(1s);
    picture("MerchantRewards");
    constexpr int itemIcon = 888;
    EXPECT_EQ(std::ranges::count(findAll<Node>(scene()), itemIcon, &Node::getTag), 1);
    pass(3s);
    // Four seconds after the answer the layer is as before. A remaining ground could keep covering
    // the screen.
    EXPECT_EQ(shown(), before);
}

TEST_F(MysteriousMerchant, TheLocalServerTrades)
{
    Server::behaves();
    (new CommodityGetCommand(0))->sendAndRelease();
    await([] { return merchant()->m_offers.size() == 4; });
    EXPECT_EQ(merchant()->m_state, CommodityController::present);
    EXPECT_GT(merchant()->m_endTime, serverTime());
    (new CommodityBuyCommand(merchant()->m_offers[3]))->sendAndRelease();
    await([] { return ToolController::getInstance()->getToolInfoById(200601).getCNT() == 1; });
    EXPECT_NE(merchant()->m_state, CommodityController::present) << "he moves on after a sale";
}
