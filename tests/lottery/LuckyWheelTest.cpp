/*
 * Plays a two-stage lottery through its windows: a wheel that is flicked and, once a spin finds
 * the chest, a table of cards turned one at a time. LuckyWheel lets the local server answer, so
 * its tests run from tap to prize. LotteryWindows answers by hand, so its tests can refuse, spoil
 * or withhold a reply. The server decides the prize, and the wheel has to come to rest on it.
 * Resources and the stage live in shared objects, so they are set before a window opens.
 */
#include "Ext/Everyday.h"
#include "Net/LogInData.h"
#include "controller/LocalController.h"
#include "controller/LotteryController.h"
#include "controller/ToolController.h"
#include "engine/files/UserDefaults.h"
#include "kit/Ask.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "view/popup/Lottery/LotteryAct2Cell.h"
#include "view/popup/Lottery/LotteryAct2ShowView.h"
#include "view/popup/Lottery/LotteryAct2View.h"
#include "view/popup/Lottery/LotteryActView.h"
#include "view/popup/Lottery/LotteryRotateView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/items/UseToolView.h"
#include "view/popup/store/StoreBuyConfirmDialog.h"

#include <algorithm>

namespace
{
LotteryController* lottery()
{
    return LotteryController::shared();
}

ResourceInfo& owned()
{
    return GlobalData::shared()->resourceInfo;
}

/** The prize at the front of the wheel is drawn last. */
std::string prizeInFront(Node* window)
{
    const auto cells = findAll<LotteryActCell>(window);
    // Without cells the result is an empty text, which fails a comparison with a prize instead of
    // following an end iterator.
    const auto front =
        std::ranges::max_element(cells, {}, [](LotteryActCell* cell) { return cell->getZOrder(); });
    return front == cells.end() ? "" : (*front)->getItemId();
}

/** The faster the flick, the sooner it rests; and a flick is measured by the processor's time. */
bool isAtRest(Node* window)
{
    return findIn<LotteryRotateView>(window)->getEnabled();
}

/** With the local server, which settles the prizes beforehand. */
class LuckyWheel : public Player
{
protected:
    // Introductions and deals are remembered in UserDefaults. They go back to the start here, so
    // that the cards are introduced and no deal saved earlier decides the prizes.
    void SetUp() override
    {
        Player::SetUp();
        UserDefaults* saved = UserDefaults::shared();
        saved->setBool(LotteryRotateView::knowsSpin, false);
        saved->setInt(LotteryAct2Cell::guideStep, 0);
        for (const char* key :
             {LotteryController::savedDeal, LotteryController::savedPreview,
              LotteryController::savedPreviewRewards, LotteryController::savedPreviewPositions})
            saved->setText(key, "");
    }
    void flick() { drag({180, 440}, {460, 440}, 100ms); }
    // The place of a card is its child tag in the list. The three seconds let it finish turning
    // before anything is compared.
    void turn(LotteryAct2View* table, int place)
    {
        tap(node(table, "m_listNode")->getChildByTag(place), "m_touchNode", 500ms);
        sayYes();
        pass(3s);
    }
};

/** The test plays the server. */
class LotteryWindows : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        // Far enough ahead that no new day begins during a test, for a new day makes a spin free.
        GlobalData::shared()->nextDayTime = serverTime() + 5000;
        // Past the introduction that a table at step 0 begins with.
        UserDefaults::shared()->setInt(LotteryAct2Cell::guideStep, 6);
        // A spin costs 5 chips, so the 10 given below pay for two.
        lottery()->parseLotteryData2(
            serverData(R"({"lottery_cost": {"k1": 5}, "lottery_cost2": {"k1": 0, "k2": 1}})"));
        logIn(R"("type": 1)");
        owned().chip = 10;
        owned().diamond = 10;
    }
    // Brings in the lottery as a login does. The wheel holds the types 0, 3, 5 and 12. The last
    // spin is dated now, in milliseconds, which uses up today's free one. The members choose the
    // stage: type 1 is the wheel, type 2 the cards.
    static void logIn(const std::string& members)
    {
        lottery()->parseLotteryData(serverData(json(
            R"({"normal": "0:20|3:20|5:1|12:5", "updatetime": ?, ...})", serverTime() * 1000LL, members)));
    }
    /** To the question on top, if there is one. */
    void agree()
    {
        if (dynamic_cast<YesNoDialog*>(top()))
            sayYes(500ms);
    }
    void flick(int direction = 1)
    {
        // For 1 the finger goes from x 180 to 460, for -1 from 460 to 180.
        drag({320.f - 140 * direction, 440}, {320.f + 140 * direction, 440}, 100ms);
    }
};
} // namespace

TEST_F(LuckyWheel, IsPlayedToItsPrizesAndTheCardsOfItsChest)
{
    ToolInfo& speedUp = ToolController::getInstance()->getToolInfoById(200200);
    const int chips = owned().chip;
    tap(UIComponent::getInstance(), "m_lotteryNode");
    auto* window = top<LotteryActView>();
    picture("Wheel");
    flick();
    pass(1s);
    picture("Wheel-turning");
    await([&] { return isAtRest(window); });
    EXPECT_EQ(speedUp.getCNT(), 2);
    EXPECT_EQ(owned().chip, chips) << "the first spin of a day is free";
    EXPECT_EQ(prizeInFront(window), "200200");

    flick();
    await([&] { return isAtRest(window); });
    EXPECT_EQ(prizeInFront(window), "12");
    // The second spin costs 5 chips and wins 10, so there are 5 more than at the start.
    EXPECT_EQ(owned().chip, chips - 5 + 10);

    flick();
    // The third spin finds the chest, and the cards then open by themselves.
    await([] { return dynamic_cast<LotteryAct2View*>(top()) != nullptr; });
    pass(1s);
    auto* table = top<LotteryAct2View>();
    ASSERT_TRUE(table);
    picture("Cards-introduction");
    touch({320, 900});
    touch({320, 900});
    const Node* firstCard = node(table, "m_aniList")->getChildByTag(0);
    // The finger stays down while the picture is taken, so it shows the card as it looks when
    // held.
    land({firstCard->getParent()->convertToWorldSpace(firstCard->getPosition())});
    picture("Cards-open");
    lift();
    tap(table, "m_playBtn");
    pass(3s);
    picture("Cards-closed");

    const int wood = owned().wood;
    // The card at place 4 is a factor and pays nothing itself. It works on the next card, so the
    // wood changes with the second turn.
    turn(table, 4);
    picture("Cards-factor");
    touch({320, 900});
    EXPECT_EQ(owned().wood, wood) << "the first card multiplies";
    turn(table, 2);
    picture("Cards-turned");
    EXPECT_EQ(owned().wood, wood + 15000);
    tap(table, "m_viewBtn");
    top<LotteryAct2ShowView>();
    picture("Cards-prizes");
    touch({320, 40});
    pass(500ms);

    tap(table, "m_quitBtn");
    sayYes();
    pass(2s);
    top<LotteryActView>();
}

TEST_F(LuckyWheel, DealsTheCardsOfAChestWhoseAnswerWasLost)
{
    Server::changesPlayer(R"({"lottery": {"times1": 2}})"); // the chest comes next
    tap(UIComponent::getInstance(), "m_lotteryNode");
    top<LotteryActView>();
    // Held before the flick, or the answer could arrive before it can be lost.
    Server::holds("lottery.start");
    flick();
    pass(1s);
    askServer("lottery.start", R"({"type": 1})");
    Server::loses("lottery.start");
    giveUp();
    // No reply told the game of the cards, so the renewed login has to, and the table must then
    // open by itself.
    LogInData::shared()->renew();
    pass(5s);
    top<LotteryAct2View>();
}

TEST_F(LuckyWheel, OffersTheChipsThatAreMissing)
{
    lottery()->setUpdateTime(serverTime() * 1000.0); // today's free spin is used
    owned().chip = 4;
    tap(UIComponent::getInstance(), "m_lotteryNode");
    auto* window = top<LotteryActView>();
    const Node* gold = node(UIComponent::getInstance(), "m_goldNewNode");
    EXPECT_TRUE(gold->isVisible());
    tap(window, "m_buyBtn");
    tap(findDownwards<OneToolCell>(top<UseToolView>()).at(0), "m_buyBtn");
    tap(top<StoreBuyConfirmDialog>(), "m_btnOk");
    if (auto* dialog = dynamic_cast<YesNoDialog*>(top()))
        tap(dialog, "m_btnOk");
    pass(1s);
    picture("Wheel-chips");
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    EXPECT_EQ(top<LotteryActView>(), window);
    // Starting from 4 chips, at least 6 must have been added.
    EXPECT_GE(owned().chip, 10);
    EXPECT_FALSE(node(window, "m_buyNode")->isVisible());
    EXPECT_FALSE(gold->isVisible()) << "a wheel that is returned to stands under the plain title";
}

TEST_F(LotteryWindows, TheWheelStopsOnWhatTheServerNamedEitherWay)
{
    auto* window = openPanel<LotteryActView>(false);
    for (const int direction : {1, -1})
    {
        for (const char* type : {"3", "12"})
        {
            flick(direction);
            pass(500ms);
            // The type goes in as a bare number. The reply also sets the chips to 10, so the next
            // of the four spins can be paid.
            reply("lottery.start",
                  json(R"({"resource": {"chip": 10}, "rewards": {"type": ..., "value": 5, "total": 15}})",
                       type));
            await([&] { return isAtRest(window); });
            EXPECT_EQ(prizeInFront(window), type) << direction;
        }
    }
    EXPECT_EQ(server.sent("lottery.start").size(), 4u);
}

TEST_F(LotteryWindows, AWheelWhoseSpinFailsCanBeSpunAgain)
{
    auto* window = openPanel<LotteryActView>(false);
    size_t sent = 0;
    // A refusal, a reply without a prize, a prize of type 2 that this wheel does not hold, and no
    // reply at all. Ten chips pay for two spins, so four requests also show that a failed one is
    // not charged.
    for (const char* answer :
         {R"({"errorCode": "102197"})", "{}", R"({"rewards": {"type": 2, "value": 5, "total": 9}})", ""})
    {
        flick();
        pass(500ms);
        EXPECT_FALSE(isAtRest(window)) << answer;
        flick(); // in vain
        ASSERT_EQ(server.sent("lottery.start").size(), ++sent) << answer;
        if (*answer)
            reply("lottery.start", answer);
        // Without a reply the request has to run into its time limit, hence the 70 seconds.
        pass(*answer ? 1s : 70s);
        EXPECT_TRUE(isAtRest(window)) << answer;
        // A dialog left on top would catch the next flick.
        agree();
    }
}

TEST_F(LotteryWindows, WithoutChipsTheWheelWaitsForMoreOrForTheNextDay)
{
    owned().chip = 4;
    auto* window = openPanel<LotteryActView>(false);
    const auto offersChips = [&] { return node(window, "m_buyNode")->isVisible(); };
    EXPECT_TRUE(offersChips());
    picture("Wheel-without-chips");
    flick();
    EXPECT_TRUE(server.sent("lottery.start").empty());
    // The new day makes a spin free, so the same 4 chips no longer stand in the way.
    GlobalData::shared()->nextDayTime = serverTime() + 1;
    pass(3s);
    EXPECT_FALSE(offersChips());
    flick();
    EXPECT_EQ(server.sent("lottery.start").size(), 1u);
}

TEST_F(LotteryWindows, ACardThatTheServerRefusesOrForgetsStaysClosedAndCanBeTurned)
{
    // The deal lists nine cards as type and amount. An open card is written as type, amount and
    // place, here 0:5 at place 8, so places 0 and 1 are still closed.
    logIn(R"("type": 2, "lotteryInfo": "0:5|1:5|2:5|3:5|0:6|1:6|2:6|3:6|5:1", "rewards": "0:5:8")");
    auto* table = openPanel<LotteryAct2View>();
    size_t sent = 0;
    for (const char* answer :
         {R"({"errorCode": "102197"})", R"({"rewards": {"rewardId": 0}})", "",
          R"({"rewards": {"rewardId": 3, "type": 3, "value": 20, "total": 20, "multiple": 4}})"})
    {
        // Place 0 is asked for first, so the tap on place 1 must send nothing while that request
        // is under way.
        for (const int place : {0, 1})
        {
            tap(node(table, "m_listNode")->getChildByTag(place), "m_touchNode", 300ms);
            agree();
        }
        ASSERT_EQ(server.sent("lottery.start").size(), ++sent) << "one card at a time";
        if (*answer)
            reply("lottery.start", answer);
        pass(*answer ? 1s : 70s);
        agree();
    }
    // One card from the login and one turned here; the three failures added none.
    EXPECT_EQ(lottery()->m_actInfo.openedCards.size(), 2u);
    // The reply pays 20 food with a factor of 4. The card shows the plain amount, 20 / 4 = 5,
    // while the player gets all 20.
    EXPECT_EQ(text(node(table, "m_listNode")->getChildByTag(0), "m_numLabel"), "5");
    EXPECT_EQ(owned().food, 20);
}

TEST_F(LotteryWindows, AnOpenCardOfStoneKeepsItsPrizeWhenTheNextOneIsTurned)
{
    // The amount 7 occurs once in the deal, so the label at place 8 cannot be confused with the 5
    // of the new card.
    logIn(R"("type": 2, "lotteryInfo": "0:5|1:7|2:5|3:5|0:6|1:6|2:6|3:6|5:1", "rewards": "1:7:8")");
    auto* table = openPanel<LotteryAct2View>();
    const auto amount = [&](int place)
    { return text(node(table, "m_listNode")->getChildByTag(place), "m_numLabel"); };
    tap(node(table, "m_listNode")->getChildByTag(0), "m_touchNode", 300ms);
    sayYes();
    reply("lottery.start", R"({"rewards": {"rewardId": 3, "type": 3, "value": 5, "total": 5}})");
    pass(1s);
    EXPECT_EQ(amount(0), "5");
    EXPECT_EQ(amount(8), "7");
}

TEST_F(LotteryWindows, AWindowThatComesBackBeforeTheReplyWaitsForItAndTellsThePrize)
{
    auto* window = openPanel<LotteryActView>(false);
    flick();
    pass(500ms);
    openPanel<UseToolView>("lottery.buy1", ValueDict::create(), "111101");
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    flick(); // in vain
    reply("lottery.start", R"({"resource": {"chip": 15}, "rewards": {"type": 12, "value": 5, "total": 15}})");
    // No time passes after the reply: the chips, the freed wheel and the hint have to be there at
    // once, without a turn of the wheel.
    EXPECT_EQ(text(window, "m_chipTTF2"), "15");
    EXPECT_TRUE(findIn<LotteryRotateView>(window)->getEnabled());
    EXPECT_NE(takeHints(), "");
}

TEST_F(LotteryWindows, TheLastCardOpensTheWayBackAlsoWhenItMultiplies)
{
    // Places 1 to 8 are open already, so place 0 is the last, and the card left for it is 201, the
    // factor.
    logIn(R"("type": 2, "lotteryInfo": "0:5|1:5|2:5|3:5|0:6|1:6|2:6|3:6|201:1",
             "rewards": "0:5:1|1:5:2|2:5:3|3:5:4|0:6:5|1:6:6|2:6:7|3:6:8")");
    auto* table = openPanel<LotteryAct2View>();
    EXPECT_FALSE(node(table, "m_playBtn")->isVisible());
    tap(node(table, "m_listNode")->getChildByTag(0), "m_touchNode", 300ms);
    sayYes();
    reply("lottery.start", R"({"rewards": {"rewardId": 201, "multiple": 1}})");
    EXPECT_EQ(takeHints(), localText("104913", {"X3"}));
    EXPECT_TRUE(node(table, "m_playBtn")->isVisible());
}
