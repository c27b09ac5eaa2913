/*
 * Checks the lottery controller without its windows: login data and server replies go in, and
 * prices, dealt cards, resources, hints and notices are read back. The fixture fixes the clock and
 * the price table, logIn loads a state, and play sends a request and answers it at once. A spin of
 * the wheel may win a chest, which switches the controller to nine cards; the ninth card switches
 * it back. The controller, the global data and the saved settings are shared, so a test depends on
 * the order of its logins and plays.
 */
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "kit/Told.h"

#include "Ext/ScalarIn.h"
#include "Net/command/LotteryCommands.h"
#include "controller/LocalController.h"
#include "controller/LotteryController.h"
#include "controller/ToolController.h"
#include "engine/files/UserDefaults.h"
#include "engine/text/BitmapLabel.h"
#include "model/GlobalData.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
using Texts = std::vector<std::string>;

/** The day ends at second 200000. */
class Lottery : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        GlobalData::shared()->setWorldTime(150000, 0);
        GlobalData::shared()->nextDayTime = 200000;
        // A deal saved earlier would decide the order of the cards at the next login, so every
        // test starts without one.
        UserDefaults::shared()->setText(LotteryController::savedDeal, "");
        // k1 to k9 are the prices of the nine cards, while k10 and k11 come back from getRate and
        // getRate2. In lottery_cost, k1 is the price of a spin that is not free.
        lottery()->parseLotteryData2(serverData(R"({"lottery_cost": {"k1": 5}, "lottery_cost2": {"k1": 0,
            "k2": 1, "k3": 2, "k4": 3, "k5": 4, "k6": 5, "k7": 6, "k8": 7, "k9": 80, "k10": 0.5, "k11": 30}})"));
    }

    static LotteryController* lottery() { return LotteryController::shared(); }
    static LotteryActInfo& info() { return lottery()->m_actInfo; }
    static void logIn(const std::string& members)
    {
        lottery()->parseLotteryData(serverData("{" + members + "}"));
    }
    // Gives the key and the count of a card, counted from 0, whereas play counts positions from 1.
    static Texts dealt(int index)
    {
        Texts card;
        lottery()->getRewardInfo(index, card);
        return card;
    }
    // A negative position spins the wheel; 1 to 9 turn that card.
    void play(int position, const std::string& result)
    {
        const int mode = position < 0 ? LotteryActInfo::wheel : LotteryActInfo::cards;
        (new LotteryActCommand(position, 0, mode))->sendAndRelease();
        reply("lottery.start", result);
    }
};
} // namespace

TEST_F(Lottery, AWheelOfNineSectorsGetsThreeChests)
{
    logIn(R"("normal": "1:1|2:1|3:1|4:1|5:1|6:1|7:1|8:1")");
    EXPECT_EQ(lottery()->getLotteryReward()->count(), 8);
    logIn(R"("normal": "1:1|2:1|3:1|4:1|5:1|6:1|7:1|8:1|9:1")");
    // Nine sectors become twelve entries with chests at indexes 2, 5 and 9, while the eight above
    // stay as they are. A chest is written as C, any other sector as the first digit of its key.
    std::string keys;
    for (RefObject* sector : *lottery()->getLotteryReward())
        keys += textIn(sector) == "100:1" ? 'C' : textIn(sector)[0];
    EXPECT_EQ(keys, "12C34C567C89");
    EXPECT_EQ(lottery()->getRate(), 0.5f);
    EXPECT_EQ(lottery()->getRate2(), 30);
}

TEST_F(Lottery, ADealKeepsItsOrderOverALogInUntilThereIsAnother)
{
    UserDefaults* saved = UserDefaults::shared();
    logIn(R"("type": 2, "lotteryInfo": "0:5|3:7|0:5|201")");
    EXPECT_FALSE(info().hasOpenedCards);
    // Written after the first login, because a new deal empties this entry, as the end of the test
    // shows.
    saved->setText(LotteryController::savedPreviewPositions, "4");

    // The same four cards in another order count as the same deal, so the saved order stays: index
    // 1 is still 3:7, not 0:5. A card without a count gets 1, and index 4, past the end, gives an
    // empty key.
    logIn(R"("type": 2, "lotteryInfo": "201|0:5|0:5|3:7", "rewards": "0:5:8|0:5:4|0:5:2|cut")");
    EXPECT_THAT(dealt(1), ElementsAre("3", "7"));
    EXPECT_THAT(dealt(3), ElementsAre("201", "1"));
    EXPECT_THAT(dealt(4), ElementsAre("", "1"));
    EXPECT_TRUE(info().hasOpenedCards);
    EXPECT_TRUE(lottery()->isMultiReward("cut"));
    EXPECT_FALSE(lottery()->isMultiReward("0"));
    EXPECT_EQ(lottery()->getStepByPos(4), 2);
    EXPECT_EQ(lottery()->getStepByPos(5), 0);
    std::vector<int> found;
    while (lottery()->getStep("0", "5", found))
        ASSERT_LE(found.size(), 6u);
    EXPECT_THAT(found, ElementsAre(2, 3, 8, 1)) << "the preview has shown position 4";

    logIn(R"("lotteryInfo": "3:7|2:9")");
    EXPECT_THAT(dealt(0), ElementsAre("3", "7"));
    EXPECT_EQ(saved->getText(LotteryController::savedDeal), "3:7|2:9");
    EXPECT_EQ(saved->getText(LotteryController::savedPreviewPositions), "");
}

TEST_F(Lottery, TheFirstSpinOfADayIsFreeAndEachGivesItsPrize)
{
    // The day began at 200000 - 86400 = 113600 seconds. The last spin, given in milliseconds, was
    // one second earlier, so the next is free; the reply's 113600000 falls within the day and ends
    // that.
    logIn(R"("times1": 4, "times2": 9, "updatetime": 113599000)");
    const Listener free({LotteryController::dailyReward});
    const Listener ends({LotteryController::spinEnded});
    EXPECT_EQ(lottery()->getLotteryCost1(), 0);

    play(-1, R"({"updatetime": 113600000, "times1": 5, "resource": {"chip": 20, "gold": 3},
        "rewards": {"type": 0, "value": 2000, "total": 2500}})");
    EXPECT_EQ(lottery()->getLotteryCost1(), 5);
    // The stock takes the reply's total, 2500, while the hint names the gain, 2000. The item below
    // does the same with count 6 and rewardAdd 2.
    EXPECT_EQ(GlobalData::shared()->resourceInfo.wood, 2500);
    EXPECT_EQ(GlobalData::shared()->resourceInfo.chip, 20);
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, 3);
    EXPECT_EQ(takeHints(), "You received 2,000 Wood.");

    play(-1, R"({"updatetime": 113700000, "rewards": {"rewardId": 7, "items": [{"type": 5, "value": 1},
        {"type": 7, "value": {"itemId": 200201, "count": 6, "rewardAdd": 2}}]}})");
    ToolInfo& item = ToolController::getInstance()->getToolInfoById(200201);
    EXPECT_EQ(item.getCNT(), 6);
    EXPECT_EQ(takeHints(), "You received " + item.getName() + " X 2.");
    EXPECT_EQ(free.heard.size(), 1u);
    EXPECT_EQ(ends.heard.size(), 2u);
    EXPECT_EQ(server.sent("lottery.start").at(0)["times"], "4");
    EXPECT_EQ(server.sent("lottery.start").at(1)["times"], "5");

    // Moves the start of the day to second 200000, after the last spin at 113700, so a spin is
    // free again.
    GlobalData::shared()->nextDayTime += 86400;
    EXPECT_EQ(lottery()->getLotteryCost1(), 0);
}

TEST_F(Lottery, TheChestDealsCardsThatGrowDearerAndTheNinthEndsTheDeal)
{
    logIn(R"("times2": 9)");
    // The reward key 100 is the chest: it gives no hint, but opens and saves the deal that comes
    // with it.
    play(-1, R"({"rewards": {"rewardId": 100}, "lottery": "203:1|200201:100"})");
    EXPECT_EQ(info().type, LotteryActInfo::cards);
    EXPECT_THAT(dealt(1), ElementsAre("200201", "100"));
    EXPECT_EQ(UserDefaults::shared()->getText(LotteryController::savedDeal), "203:1|200201:100");
    EXPECT_EQ(takeHints(), "");

    // The second card shows the gain before its multiple, 500 / 5 = 100, though the stock becomes
    // 501. The third lists two pieces of one item, which count as 2.
    const std::pair<const char*, Texts> cards[] = {
        {R"("rewardId": 203, "multiple": 1)", {"203", "1", "0"}},
        {R"("rewardId": 1, "multiple": 5, "type": 7, "value": {"itemId": 200201, "count": 501, "rewardAdd": 500})",
         {"200201", "100", "1"}},
        {R"("rewardId": 2, "type": 14, "value": [{"uuid": "a", "itemId": 1000001}, {"uuid": "b", "itemId": 1000001}])",
         {"1000001", "2", "2"}},
    };
    int position = 0;
    for (const auto& [rewards, card] : cards)
    {
        // Before the next card is turned, position is the number already open, and the first
        // prices happen to equal it: 0, 1, 2.
        EXPECT_EQ(lottery()->getLotteryCost2(), position);
        play(++position, json(R"({"resource": {"diamond": 11}, "rewards": {...}})", rewards));
        EXPECT_EQ(info().openedCards[position], card);
    }
    // Cards send times2, here 9, where the wheel sends times1.
    EXPECT_EQ(server.sent("lottery.start").back()["times"], "9");
    EXPECT_EQ(ToolController::getInstance()->getToolInfoById(200201).getCNT(), 501);
    EXPECT_EQ(GlobalData::shared()->resourceInfo.diamond, 11);

    while (position < 9)
    {
        EXPECT_EQ(info().type, LotteryActInfo::cards);
        play(++position, R"({"rewards": {"rewardId": 3, "type": 3, "value": 10}})");
    }
    EXPECT_EQ(info().type, LotteryActInfo::wheel);
    EXPECT_THAT(info().openedRewardKeys, IsEmpty());
    // With all nine cards turned, the price stays at the last one, k9.
    EXPECT_EQ(lottery()->getLotteryCost2(), 80);
}

TEST_F(Lottery, ARefusedOrLostRequestFreesTheWindowsAndGivesNothing)
{
    const Listener spins({LotteryController::spinEnded});
    const Listener cards({LotteryController::cardTurned});
    lottery()->setSendCMD(true);
    // The refusal carries a reward as well, which must be ignored: the wood stays at 0.
    play(-1, R"({"errorCode": "102197", "rewards": {"type": 0, "value": 1, "total": 1}})");
    EXPECT_FALSE(lottery()->getSendCMD());
    EXPECT_THAT(takeDialog(), Contains(localText("102197")));
    play(3, R"({"errorCode": "102197", "rewards": {"rewardId": 1, "type": 0, "value": 1, "total": 1}})");
    EXPECT_EQ(GlobalData::shared()->resourceInfo.wood, 0);
    EXPECT_THAT(info().openedCards, IsEmpty());

    lottery()->setSendCMD(true);
    (new LotteryActCommand(-1, 0, LotteryActInfo::wheel))->sendAndRelease();
    giveUp();
    EXPECT_FALSE(lottery()->getSendCMD());
    // The refused and the lost spin both announce their end, so a waiting window is freed in
    // either case.
    EXPECT_EQ(spins.heard.size(), 2u);
    EXPECT_EQ(cards.heard.size(), 1u);
}

TEST_F(Lottery, EachKindOfRewardHasItsWords)
{
    logIn(R"("lotteryInfo": "3:1500|13:2|205:1|200301:4")");
    ToolInfo& item = ToolController::getInstance()->getToolInfoById(200301);
    const Texts expected[] = {{"1500 Food", ""},
                              {"Diamonds", localText("111118")},
                              {"X20", localText("111115")},
                              {item.getName(), localText(item.des)}};
    for (int index = 0; index < 4; ++index)
    {
        Texts lines;
        lottery()->getItemDes(index, lines, true);
        EXPECT_EQ(lines, expected[index]);
    }
    EXPECT_STREQ(lottery()->getLabelBMfont(203)->getString(), "x10");
    // A key without a number still gives a label, with empty text, not null.
    EXPECT_STREQ(lottery()->getLabelBMfont(206)->getString(), "");

    Node* icon = Node::create();
    icon->setContentSize({100, 100});
    for (const char* bare : {"5", "200201", "299999"})
        LotteryController::addCountInfo(icon, bare);
    EXPECT_FALSE(findIn<BitmapLabel>(icon));
    LotteryController::addCountInfo(icon, "200301");
    ASSERT_TRUE(findIn<BitmapLabel>(icon));
    EXPECT_EQ(findIn<BitmapLabel>(icon)->getPosition(), Point(50, 65));
}
