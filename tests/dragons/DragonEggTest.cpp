/*
 * Follows the first dragon egg from its discovery through warming, cooling and fetching, and then
 * the dragon itself as it is fed and sent to rob. The DragonEgg tests open the egg's popup and
 * hand it replies made by state(), which lets them try late, lost and refused answers against the
 * popup's own clock. The DragonStory and DragonWithBag tests run in the city with a local server
 * and await its effects in the dragon map of TrainDragonController. There the order matters: a
 * dragon must be in that map before it can eat or fly.
 */
#include "Ext/Everyday.h"
#include "Ext/GUI/CCClipNode.h"
#include "Net/LogInData.h"
#include "Net/command/DragonCommands.h"
#include "Net/command/DragonTurntableCommands.h"
#include "Net/command/TrainDragonCommands.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/TrainDragonController.h"
#include "engine/control/Button.h"
#include "kit/Find.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "kit/WithBag.h"
#include "kit/WithGold.h"
#include "view/popup/TrainDragon/DragonActionView.h"
#include "view/popup/TrainDragon/DragonLevelUpPopUpView.h"
#include "view/popup/TrainDragon/DragonToolsCell.h"
#include "view/popup/TrainDragon/DragonTurntableView.h"
#include "view/popup/TrainDragon/TrainDragonView.h"
#include "view/popup/TrainDragon/UseGoldConfirmDialog.h"
#include "view/popup/city/TileOpenView.h"
#include "view/popup/dialogs/WaitInterface.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/dragons/DragonGetCdPopView.h"
#include "view/popup/dragons/DragonGetTips.h"
#include "view/popup/dragons/DragonGetUnLockTile.h"
#include "view/popup/hud/UIComponent.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

namespace
{
class DragonEgg : public WithGold
{
protected:
    void SetUp() override
    {
        WithGold::SetUp();
        // The tests start with an egg that is ten minutes from hatching, unless their first reply
        // says otherwise.
        global()->dragonEggFetchTime = serverTime() + 600;
    }
    void TearDown() override
    {
        // The time sits in the global data and not in the fixture, so it is set back to 0 to leave
        // no egg for the tests that follow.
        global()->dragonEggFetchTime = 0;
        WithGold::TearDown();
    }

    /** The egg as the server tells it; it is cold again after so many seconds. */
    static std::string state(int hatchesIn, int coldIn, bool mustCool, const std::string& more = "")
    {
        // The clock is read once, so both times count from the same second. A negative number of
        // seconds gives a time already past: state(-1, ...) is an egg that can be fetched.
        const int now = serverTime();
        return json(R"({"dragonEggFetchTime": ?, "coolingFinishSec": ?, "isCooling": ?, "temperature": 1,
            "buyCoolPrice": 30, ...})",
                    now + hatchesIn, now + coldIn, mustCool, more);
    }
    // Opens the popup and answers its first question at once. It also sets m_view, which tapEgg()
    // and button() rely on, so a test that opens the popup by itself must set m_view too.
    DragonGetCdPopView* enter(int hatchesIn, int coldIn = 0, bool mustCool = false)
    {
        m_view = open<DragonGetCdPopView>();
        reply("get.first.dragon.egg.info", state(hatchesIn, coldIn, mustCool));
        return m_view;
    }
    void tapEgg() { touch(node(m_view, "m_click")); }
    Button* button() { return node<Button>(m_view, "m_getBtn"); }
    // Counts the wait signs in the whole scene, whichever view has put them up.
    size_t waits() { return findAll<WaitInterface>(scene()).size(); }

    DragonGetCdPopView* m_view = nullptr;
};
} // namespace

TEST_F(DragonEgg, ABurstOfTapsIsCriticalOnceInAWhile)
{
    // Opened without enter(), because the first tap has to come before the reply.
    m_view = open<DragonGetCdPopView>();
    tapEgg();
    EXPECT_THAT(server.sent("dragon.egg.click"), SizeIs(0)) << "the server has not told yet";
    reply("get.first.dragon.egg.info", state(600, 0, false));
    EXPECT_EQ(waits(), 0u);
    std::string crits;
    // The sixth tap in a row is the critical one, and the seventh is plain again.
    for (int i = 0; i < 7; ++i)
        tapEgg();
    for (const Received& tap : server.sent("dragon.egg.click"))
        crits += tap["isCrit"];
    EXPECT_EQ(crits, "0000010");

    // 500 seconds are 00:08:20, and the label is expected one second further on. The 45 seconds of
    // cooling stand for 5 degrees and the 355 in the next test for 36, which fits one degree for
    // ten seconds, rounded.
    reply("dragon.egg.click", state(500, 45, false, R"("lessFetchTime": 60, "critId": 1)"));
    pass(400ms);
    picture("DragonGetCdPopView-critical");
    EXPECT_EQ(shownTexts(node(m_view, "m_cdNode")), "00:08:19");
    EXPECT_TRUE(node(m_view, "arrow_1")->isVisible() == false) << "5 degrees reach no mark";

    const Point egg = middleOf(node(m_view, "m_click"));
    const size_t taps = server.sent("dragon.egg.click").size();
    // The finger goes to 60 points aside and back, twice, without leaving the screen. Those 240
    // points of travel are expected to send two clicks.
    land({egg});
    for (int i = 0; i < 4; ++i)
        slide({egg + Point(i % 2 ? 0 : 60, 0)}, 20ms);
    lift();
    EXPECT_EQ(server.sent("dragon.egg.click").size(), taps + 2) << "it was rubbed";
}

TEST_F(DragonEgg, AHotEggIsLeftAloneOrCooledForGold)
{
    // The egg must cool, for 355 seconds yet, so a tap sends nothing and the button to cool it is
    // offered.
    enter(600, 355, true);
    picture("DragonGetCdPopView-hot");
    tapEgg();
    EXPECT_THAT(server.sent("dragon.egg.click"), SizeIs(0));
    EXPECT_TRUE(node(m_view, "arrow_2")->isVisible()) << "36 degrees";
    EXPECT_FALSE(node(m_view, "arrow_1")->isVisible());

    global()->playerInfo.gold = 100;
    touch(button());
    pass(500ms);
    press(findIn<YesNoDialog>(scene()), "keyPressedBtnOk");
    pass(500ms);
    // The purchase is confirmed but not answered. Another touch on the button must not ask again,
    // or the player could pay twice.
    touch(button());
    pass(500ms);
    EXPECT_FALSE(findIn<YesNoDialog>(scene())) << "it is being paid";
    // The new balance is the server's remainGold, 100 less the price of 30. The same reply says
    // the egg is cold, so the button goes and taps are sent again.
    reply("buy.first.dragon.egg.cooldown", state(600, 0, false, R"("remainGold": 70)"));
    EXPECT_EQ(global()->playerInfo.gold, 70);
    EXPECT_FALSE(button()->isVisible());
    pass(500ms);
    tapEgg();
    EXPECT_THAT(server.sent("dragon.egg.click"), SizeIs(1));
}

TEST_F(DragonEgg, ThatWasCooledUnheardIsNotCooledForGoldAgain)
{
    enter(600, 355, true);
    global()->playerInfo.gold = 100;
    const auto questions = [this] { return server.sent("get.first.dragon.egg.info").size(); };
    const size_t before = questions();
    // With no purchase under way, a renewed login gives the popup no reason to ask about the egg.
    post(LogInData::renewed);
    EXPECT_EQ(questions(), before) << "without an order";
    touch(button());
    pass(500ms);
    press(findIn<YesNoDialog>(scene()), "keyPressedBtnOk");
    // The purchase ends without a reply, so the popup cannot know whether the egg was cooled, and
    // the button stays.
    giveUp();
    ASSERT_TRUE(button()->isVisible());
    // Now the renewed login makes the popup ask for the egg again. The answer says it is cold, and
    // the button goes before the player can pay for it a second time.
    post(LogInData::renewed);
    reply("get.first.dragon.egg.info", state(600, 0, false));
    EXPECT_FALSE(button()->isVisible());
}

TEST_F(DragonEgg, CostsNothingWhenItHasCooledBehindTheQuestion)
{
    enter(600, 3, true);
    global()->playerInfo.gold = 100;
    touch(button());
    // Holds the dialog beyond its closing, so that it can still be looked at and pressed once it
    // has left the scene.
    const CCSafeObject<YesNoDialog> question = findIn<YesNoDialog>(scene());
    ASSERT_TRUE(question);
    // The egg needed 3 more seconds to cool. After 5 the question must have closed by itself, and
    // a press that comes late must buy nothing.
    pass(5s);
    EXPECT_FALSE(question->isRunning());
    press(question, "keyPressedBtnOk");
    EXPECT_THAT(server.sent("buy.first.dragon.egg.cooldown"), SizeIs(0));
}

TEST_F(DragonEgg, IsFetchedWhenItsTimeHasComeWhateverElseTheServerStillTells)
{
    // The time comes after 2 seconds, while the egg is still warm for 300. The click is left
    // unanswered, so the button at 3 seconds comes from the popup's own clock.
    enter(2, 300, false);
    tapEgg();
    pass(3s);
    ASSERT_TRUE(button()->isVisible());
    reply("dragon.egg.click", state(-1, 300, false));
    ASSERT_TRUE(button()->isVisible()) << "a late reply must not take the button";
    EXPECT_EQ(shownTexts(node(m_view, "m_tips1")), "");
    picture("DragonGetCdPopView-ready");
    touch(button());
    EXPECT_EQ(waits(), 1u);
    // A refused fetch must lift the wait and tell the player by a dialog, which is taken away
    // before the egg is opened anew.
    reply("fetch.first.dragon.egg", refusal);
    EXPECT_EQ(waits(), 0u);
    takeDialog();

    // This egg's time is already past when the popup learns of it. A good reply to the fetch
    // closes the popup and sets the stored time to 0, even with an empty reward.
    enter(-1);
    pass(1500ms);
    touch(button());
    reply("fetch.first.dragon.egg", R"({"reward": []})");
    pass(1s);
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(global()->dragonEggFetchTime, 0);

    open<DragonGetCdPopView>();
    reply("get.first.dragon.egg.info", R"({"dragonEggFetchTime": 0})"); // it was fetched, and the reply lost
    pass(1s);
    EXPECT_EQ(popups(), 0);
}

// In the city, with the local server

using DragonStory = Player;
using DragonWithBag = WithBag<Player>;

TEST_F(DragonStory, AnEggThatIsToldLateLeavesTheScreenToTheTutorial)
{
    UIComponent* hud = UIComponent::getInstance();
    // The guide is set before the tile is opened. The same tile shows DragonGetUnLockTile in the
    // next test, where no guide is set; here just the tip may come, and three seconds later there
    // must still be nothing over it.
    GuideController::share()->setGuide("3900240"); // it went on while the land's answer was on its way
    FunBuildController::getInstance()->startOpenTile(9985, 0, 0);
    await([hud] { return findIn<DragonGetTips>(hud) != nullptr; });
    pass(3s);
    picture("DragonGetTips-tutorial");
    EXPECT_FALSE(findIn<DragonGetUnLockTile>(hud));
}

TEST_F(DragonStory, AnEggIsFoundHatchesUnderTheFingerAndTheDragonIsFed)
{
    UIComponent* hud = UIComponent::getInstance();
    tap(openPanel<TileOpenView>(9985), "m_upBtn");
    await([hud] { return findIn<DragonGetUnLockTile>(hud) != nullptr; });
    pass(1s);
    picture("DragonGetUnLockTile-opening");
    pass(3s);
    picture("DragonGetUnLockTile");
    tap(findIn<DragonGetUnLockTile>(hud), "m_getBtn");
    ASSERT_FALSE(findIn<DragonGetUnLockTile>(hud));
    picture("DragonGetTips");
    auto* tip = findIn<DragonGetTips>(hud);
    ASSERT_TRUE(tip);
    tap(tip, "m_touchNode");

    auto* egg = top<DragonGetCdPopView>();
    ASSERT_TRUE(egg);
    // By the count in the first test, the sixth of these touches is the critical one.
    for (int i = 0; i < 6; ++i)
        touch(node(egg, "m_click"));
    // Half an hour brings the egg's time, and the moment after it lets the popup notice and show
    // its button.
    wait(1800s);
    pass(1500ms);
    tap(egg, "m_getBtn");
    // A reference to the controller's own map, so the waits further down see the dragon change as
    // replies come in.
    auto& dragons = TrainDragonController::getInstance()->m_dragonMap;
    await([&] { return !dragons.empty(); });
    pass(4s); // food flies into the bag
    EXPECT_FALSE(findIn<DragonGetTips>(hud));
    EXPECT_EQ(popups(), 0);

    auto* view = openPanel<TrainDragonView>(1);
    picture("TrainDragonView");
    const auto feed = [&]
    {
        touch(findIn<DragonToolsCell>(view));
        pass(2s);
    };
    // Moving 40 points sideways from the food is a scroll, so no item may be used up by it.
    const Point food = middleOf(findIn<DragonToolsCell>(view));
    drag(food, food - Point(40, 0));
    pass(2s);
    EXPECT_TRUE(server.sent("item.use").empty()) << "the finger has scrolled";
    // The order to feed is held back and then answered with an error. Once its dialog is closed
    // the other tab must open and the food cell show its text, so the view is not left locked by
    // the refusal.
    server.holds("item.use");
    feed();
    server.replies("item.use", R"({"errorCode": "E100000"})");
    pass(500ms);
    sayYes();
    server.loses("item.use");
    tap(view, "m_btnTreat");
    EXPECT_THAT(shownTexts(findIn<DragonToolsCell>(view)), HasSubstr(localText("182002")))
        << "a refusal leaves the tabs open";
    tap(view, "m_btnFeed");
    feed();
    // The first meal brings 50 experience and the second one level 2. Waiting for each before
    // feeding again keeps the meals from overlapping.
    await([&] { return dragons.begin()->second.exp == 50; });
    feed();
    await([&] { return dragons.begin()->second.level == 2; });
    pass(500ms);
    picture("DragonLevelUpPopUpView-effect");
    pass(2s);
    picture("DragonLevelUpPopUpView");
    tap(top<DragonLevelUpPopUpView>(), "m_confirmBtn");
    ASSERT_EQ(top<TrainDragonView>(), view);

    tap(view, "m_btnTreat");
    feed(); // besides what it has regained by itself
    await([&] { return dragons.begin()->second.forces == dragons.begin()->second.limit_forces; });
    // With its forces at the limit the dragon needs nothing more, and one more meal brings a hint
    // instead.
    feed();
    EXPECT_EQ(takeHints(), localText("180010"));
    pass(1s);
    picture("TrainDragonView-forces");
}

TEST_F(DragonWithBag, WhatADragonEatsIsFedFromTheBagAsLongAsItHelps)
{
    constexpr int berries = 200951;
    constexpr int roast = 200952;
    // Uses one piece from the bag and confirms the question, then gives the server's answer a
    // second to arrive.
    const auto feed = [&](int food)
    {
        pressUse(food);
        touchIn<YesNoDialog>("m_btnOk");
        pass(1s);
    };
    // Expects the meal to end in a dialog with the given reason, the same number of pieces in the
    // bag, and no wait sign left. An ASSERT that fails in here ends this lambda, not the test.
    const auto refuses = [&](int food, const char* reason)
    {
        const int left = owned(food);
        feed(food);
        ASSERT_TRUE(top<YesNoDialog>()) << reason;
        EXPECT_THAT(shownTexts(top<YesNoDialog>()), HasSubstr(localText(reason)));
        sayYes();
        EXPECT_EQ(owned(food), left) << reason;
        EXPECT_FALSE(isWaiting());
    };
    tools()->buyTool(berries, 1, nullptr, 0, false, false, "");
    pass(1s);
    enterBag();
    refuses(berries, "E100000"); // there is no dragon yet

    // A fetch time of 1 is long past, so the command can fetch the dragon at once without the
    // egg's popup.
    Server::changesPlayer(R"({"user": {"dragonEggFetchTime": 1}})");
    (new GetDragonEggCmd)->sendAndRelease();
    const auto& dragons = TrainDragonController::getInstance()->m_dragonMap;
    await([&] { return !dragons.empty(); });
    pass(4s); // food flies into the bag
    // Clears the hints left so far, so that the check below reads what the berries have brought.
    takeHints();
    feed(berries);
    EXPECT_EQ(dragons.begin()->second.exp, 50);
    EXPECT_THAT(takeHints(), HasSubstr(localText("104909", {localText("20095101")})));
    feed(roast);
    ASSERT_TRUE(top<DragonLevelUpPopUpView>());
    pass(2s);
    picture("DragonLevelUpPopUpView-bag");
    tap(top<DragonLevelUpPopUpView>(), "m_confirmBtn");
    // The same berries that gave 50 experience before are refused after the level up, and must
    // stay in the bag.
    refuses(berries, "180009"); // the castle is too low
}

TEST_F(DragonStory, ADragonRobsThePlayerWhomItsWheelAllowsAndIsBackWithTheLoot)
{
    (new OldUserGetDragon)->sendAndRelease();
    auto& dragons = TrainDragonController::getInstance()->m_dragonMap;
    await([&] { return !dragons.empty(); });
    closeAll();
    UIComponent* hud = UIComponent::getInstance();
    Node* gift = findIn<DragonGetUnLockTile>(hud);
    pass(4s);
    // The gift is on the screen while the button beneath is tapped. The popup that opens shows
    // that the gift does not swallow touches outside a tutorial.
    tap(hud, "m_vipNode");
    EXPECT_EQ(popups(), 1) << "no tutorial runs, and it lets touches through";
    closeAll(1s);
    tap(gift, "m_getBtn");

    auto* wheel = openPanel<DragonTurntableView>(1);
    (new DragonTurntableCommand(dragons.begin()->first))->sendAndRelease();
    // One turn of the wheel costs a confirmation in gold, and it must come to rest before the next
    // tap.
    const auto spin = [&]
    {
        tap(wheel, "m_startBtn");
        tap(top<UseGoldConfirmDialog>(), "m_okBtn");
        pass(15s); // the wheel turns frame by frame
    };
    // The names just label a failure and are not compared with what was won. What counts is that
    // the fourth turn opens the list of players to rob.
    for (const char* award : {"item", "token", "item", "raid"})
    {
        SCOPED_TRACE(award);
        spin();
    }
    auto* players = top<DragonActionView>();
    ASSERT_TRUE(players);
    await([&] { return findIn<DragonActionCell>(players) != nullptr; });
    pass(500ms);
    picture("DragonActionView");
    // Taken before the raid, to measure the loot at the end.
    const int wood = GlobalData::shared()->resourceInfo.wood;
    tap(findDownwards<DragonActionCell>(players)[0], "m_btn");
    // marchid is filled while the dragon is on its way and empty once it is back.
    await([&] { return !dragons.begin()->second.marchid.empty(); });
    EXPECT_EQ(popups(), 0);
    pass(1s);
    picture("Dragon-flies-out");
    // Up to twenty minutes pass, one at a time, with a moment after each for the return to be
    // handled. The check below tells a dragon that came home from a loop that ran out.
    for (int i = 0; i < 20 && !dragons.begin()->second.marchid.empty(); ++i)
    {
        wait(60s);
        pass(500ms);
    }
    EXPECT_TRUE(dragons.begin()->second.marchid.empty());
    EXPECT_GE(GlobalData::shared()->resourceInfo.wood, wood + 1000);
}
