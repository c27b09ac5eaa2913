/*
 * Plays the city as a finger would: a place or building is tapped, the view that opens is worked,
 * and the outcome is read from labels, from the client's data or from the commands that reached
 * the local server. The controllers and GlobalData are shared objects, so tests note a balance
 * first and compare differences afterwards. Many cases turn on the order of a command and its
 * reply: holds() goes before the tap, giveUp() before releases(), and renewed data then has to
 * bring what the reply could not. A change made straight in the client's data is unknown to the
 * server and has to be put back or declared.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/LogInData.h"
#include "Net/command/BuildingCommands.h"
#include "controller/FunBuildController.h"
#include "controller/FunctionOpenController.h"
#include "controller/PortActController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Find.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/HelperBtnView.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"
#include "view/popup/army/CityDefenseView.h"
#include "view/popup/buildings/BuildCreateView.h"
#include "view/popup/buildings/BuildMoreInfoView.h"
#include "view/popup/buildings/BuildResCell.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/popup/buildings/ChooseUnlockBigTile.h"
#include "view/popup/buildings/DrillsUnlockView.h"
#include "view/popup/buildings/FunBuildView.h"
#include "view/popup/buildings/HarvestSkillAni.h"
#include "view/popup/buildings/UpgradeCell.h"
#include "view/popup/city/MainCityMoreView.h"
#include "view/popup/city/MainCityView.h"
#include "view/popup/city/MoveBuildView.h"
#include "view/popup/city/SacrificeOneCell.h"
#include "view/popup/city/SacrificePopUpView.h"
#include "view/popup/city/TileOpenView.h"
#include "view/popup/city/TimeExchangeView.h"
#include "view/popup/city/TimeRwdShowView.h"
#include "view/popup/city/TmpBuildCell.h"
#include "view/popup/dialogs/ConfirmCoinView.h"
#include "view/popup/dialogs/ConfirmDialogView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/guide/FunctionOpenTips.h"
#include "view/popup/hud/UIComponent.h"

#include <gmock/gmock.h>

#include <string>
#include <vector>

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace
{
// A building's key is its type times 1000 plus its place, as the tests of the well compute it. So
// 413000032 is type 413000 on place 32, the same 32 that the moving test passes as a bare
// position.
constexpr int castle = 400000000;
constexpr int academy = 403000003;
constexpr int hospital = 411000031;
constexpr int lumberMill = 413000032;
constexpr int wall = 419000001;
constexpr int secondDrillGround = 427000022;
// A bare place and not a key: nothing stands there yet, so there is no type to put in front.
constexpr int freeField = 40;

/** What the city's buildings and places lead to, by finger, with the local server. */
class CityPanels : public Player
{
protected:
    static GlobalData* global() { return GlobalData::shared(); }
    static FunBuildController* buildings() { return FunBuildController::getInstance(); }
    // Returns a reference, so a test can also write the gold that the client believes in. The
    // server keeps its own figure, which is why tests restore this one.
    static int& gold() { return global()->playerInfo.gold; }
    void tapRing(int buildKey, const char* button)
    {
        // The place has to be tapped first, because the ring is one shared view whose buttons
        // belong to the building chosen last. The pause at the end gives the panel time to open.
        tapPlace(buildKey);
        tap(UIComponent::getInstance()->getFunBuildBtnview(), button);
        pass(500ms);
    }
    /** "+1,200" as a number. */
    int amount(Node* view, const char* name)
    {
        std::string digits = text(view, name);
        // Drops whatever is not a digit, signs included, so "-5" would read as 5 and "1,000 X2" as
        // 10002. Use it on labels that hold a single number.
        std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
        // std::stoi throws on a text without digits, hence the 0 for an empty label.
        return digits.empty() ? 0 : std::stoi(digits);
    }
};

// Adds the prayer to the panel helpers. The row is found by its displayed name, so the helper
// depends on the language of the texts; without such a row nothing is touched and no error is
// raised.
class Wells : public CityPanels
{
protected:
    void pray(SacrificePopUpView* view)
    {
        // The rows are made anew after each prayer.
        for (SacrificeOneCell* cell : findAll<SacrificeOneCell>(view))
            if (text(cell, "m_name") == "Spirit of the woods")
                touch(node(cell, "m_hintBG"));
        pass(500ms);
    }
};

using WellMishaps = Wells;
using DrillGrounds = CityPanels;
using Land = CityPanels;
using PortBoxes = CityPanels;
} // namespace

TEST_F(CityPanels, ABuildingTellsItsFiguresAndThoseOfAllLevels)
{
    tapRing(hospital, "m_btn2");
    auto* view = top<FunBuildView>();
    picture("Building-details");
    tap(view, "m_upBtn");
    EXPECT_EQ(text(top<BuildMoreInfoView>(), "m_titleText"), "Hospital Lv. 4");
    picture("Building-levels");
    tap(top<BuildMoreInfoView>(), "m_closeBtn");
    // Compares pointers: closing the levels has to uncover the very panel they were opened from,
    // not a new one.
    EXPECT_EQ(top<FunBuildView>(), view);
}

TEST_F(CityPanels, FlamesOnTheWallOpenItsDefenceWithoutTheWallsButtonsOnTop)
{
    tapPlace(academy); // the flames are next to it
    FunBuildBtnsView* ring = UIComponent::getInstance()->getFunBuildBtnview();
    ring->onHideShadow(true);
    pass(1s);
    tap(city(), "m_fTouchNode", 2s);
    EXPECT_TRUE(top<CityDefenseView>());
    EXPECT_FALSE(ring->isVisible());
}

TEST_F(CityPanels, TheCastleTellsTheIncomeAndFollowsIt)
{
    // The level named by the locked row, which is the first of the four; wood is the last.
    buildings()->m_stoneOpenLv = 15;
    tapRing(castle, "m_btn3");
    auto* view = top<MainCityView>();
    const std::vector<ResInfoCell*> rows = findAll<ResInfoCell>(view);
    ASSERT_EQ(rows.size(), 4u);
    ResInfoCell* wood = rows.back();
    EXPECT_EQ(text(wood, "m_info1Label"), "2,724");
    EXPECT_EQ(text(rows.front(), "m_lockInfoLabel"), "Opens with a castle of level 15");
    picture("Castle-income");
    // A boost that ends a minute from now doubles the income, 2,724 to 5,448. The open view does
    // not look at the record by itself here, so the update is posted, and the same row object has
    // to show the new figure.
    record(lumberMill).effectTime = worldTime() + 60;
    post(ResourceInfo::resourcesUpdate);
    EXPECT_EQ(text(wood, "m_info1Label"), "5,448");

    // The same in detail, and from there to the building.
    openPanel<MainCityMoreView>(0, 0);
    tap(findAll<TmpBuildCell>(top<MainCityMoreView>()).front(), "m_bg");
    // Going to the building closes the detail view and the castle's view beneath it.
    EXPECT_EQ(popups(), 0);
}

TEST_F(CityPanels, TwoPlacesChangeForGoldOrForAnItem)
{
    const int before = gold();
    // Goes through a whole choice: move mode on, the first place, then the second, upon which the
    // question appears. It returns that question, so the caller can answer it.
    const auto choose = [this](int from, int to)
    {
        buildings()->OpenMoveBuild();
        buildings()->SetMoveBuildPos(from);
        buildings()->SetMoveBuildPos(to);
        pass(500ms);
        return top<MoveBuildView>();
    };
    choose(32, freeField);
    picture("Move-building");
    touch({320, 200}); // beside it: another place
    pass(500ms);
    // A touch beside the question takes back the second place and keeps the first, so the player
    // need not begin again.
    EXPECT_EQ(buildings()->m_movePositions, std::vector<int>{32});

    // Who leaves the game for a moment finds no question on his return, and chooses again.
    buildings()->SetMoveBuildPos(freeField);
    pass(500ms);
    // Calls the two lifecycle functions that Android's renderer would call, leaving and coming
    // back. "()V" is the JNI signature of a method without arguments or result.
    for (const char* step : {"nativeOnPause", "nativeOnResume"})
        JavaBridge::run({"org/glintbox/lib/GlintboxRenderer", step, "()V"});
    pass(500ms);
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(buildings()->m_movePositions, std::vector<int>{32});
    buildings()->SetMoveBuildPos(freeField);
    pass(500ms);

    // Who orders it again before the two have changed places pays once.
    server.holds("build.move");
    tap(top<MoveBuildView>(), "m_okBtn");
    // No waiting screen covers the city meanwhile, so the player really can go on to order again.
    EXPECT_FALSE(isWaiting());
    UIComponent::getInstance()->onCancelMoveBuild(); // as any touch of the display does
    tap(choose(32, freeField), "m_okBtn");
    server.releases("build.move");
    // A building on the free field is the sign that the held reply has been handled; the gold is
    // compared only after that.
    await([] { return buildings()->getBuildIdByPos(freeField) != 0; });
    EXPECT_EQ(gold(), before - 100);

    // One less than the price of 100, so the order has to be refused.
    gold() = 99;
    auto* view = choose(freeField, 32);
    tap(view, "m_okBtn");
    EXPECT_FALSE(buildings()->m_moveMode);
    // Presses the same button once more after move mode has ended. The handler must cope with
    // being called when there is no choice left to carry out.
    press(view, "onOKClick");
    // Counts over the whole test: the first order was sent, while the repeated one and both
    // presses with 99 gold sent nothing.
    EXPECT_EQ(server.sent("build.move").size(), 1u);
    gold() = before - 100; // as the server knows
}

TEST_F(CityPanels, AHarvestRainsOnTheFieldsAndPasses)
{
    // The notification alone starts two animations, and they take themselves away within four
    // seconds.
    post("msg_show_skill_harvest", "3600");
    EXPECT_EQ(findAll<HarvestSkillAni>(city()).size(), 2u);
    pass(4s);
    EXPECT_TRUE(findAll<HarvestSkillAni>(city()).empty());
}

TEST_F(DrillGrounds, ASecondOneLetsASecondMarchLeave)
{
    ASSERT_EQ(WorldController::getMaxMarchCount(), 1);
    const int before = gold();
    tapPlace(secondDrillGround);
    auto* view = top<DrillsUnlockView>();
    ASSERT_TRUE(view);
    picture("Drill-ground");
    // The guide asks the view by name for the node to point at, so "Unlock_Drills" has to lead to
    // the unlock button.
    EXPECT_EQ(view->getGuideNode("Unlock_Drills"), node(view, "m_unlockBtn"));
    // The price is 100, so with 99 the button must not send the command.
    gold() = 99;
    tap(view, "m_unlockBtn");
    EXPECT_TRUE(server.sent("build.set_lock_state").empty());
    closeAll();
    // Put back before the paid attempt, since the price is later measured against this balance.
    gold() = before;
    pass(1s);

    // The player goes on while the server thinks.
    const CCSafeObject<FunBuild> locked = city()->getFunBuildById(secondDrillGround);
    server.holds("build.set_lock_state");
    tapPlace(secondDrillGround);
    tap(top<DrillsUnlockView>(), "m_unlockBtn");
    // Another building is chosen before the reply comes, so handling the reply must not depend on
    // the drill ground still being the one tapped.
    tapPlace(hospital);
    server.releases("build.set_lock_state");
    await([] { return WorldController::getMaxMarchCount() == 2; });
    EXPECT_EQ(gold(), before - 100);
    EXPECT_NE(city()->getFunBuildById(secondDrillGround), locked.getObject()) << "it still looks locked";
    picture("Drill-ground-open");
}

TEST_F(DrillGrounds, OneWhoseReplyIsLostOpensWithTheNextData)
{
    // Finds the ground among the nodes of the scene by the record it refers to, so what is
    // compared is the object that is really displayed.
    const auto ground = []
    {
        const std::vector<FunBuild*> all = findAll<FunBuild>(city());
        return *std::ranges::find_if(all, [](FunBuild* each)
                                     { return each->getBuildInfo() == &record(secondDrillGround); });
    };
    const CCSafeObject<FunBuild> locked = ground();
    tapPlace(secondDrillGround);
    server.holds("build.set_lock_state");
    tap(top<DrillsUnlockView>(), "m_unlockBtn");
    // Giving up comes before the release, so the reply finds nobody waiting and the unlock can be
    // learned only from the renewed data.
    giveUp();
    server.releases("build.set_lock_state"); // too late for the game to listen
    pass(1s);
    LogInData::shared()->renew();
    await([] { return record(secondDrillGround).isUnlocked; });
    EXPECT_NE(ground(), locked.getObject()) << "it still looks locked";
}

TEST_F(DrillGrounds, OneThatIsOrderedAgainAfterALostReplyCountsOnce)
{
    // Holds the reply before tapping, so each call leaves one order unanswered. The second call
    // holds again because the first reply has been released by then.
    const auto unlock = [this]
    {
        tapPlace(secondDrillGround);
        server.holds("build.set_lock_state");
        tap(top<DrillsUnlockView>(), "m_unlockBtn");
    };
    const int before = gold();
    unlock();
    // Without fresh login data the ground still looks locked to the client, which makes the second
    // order possible at all.
    server.holds("login.init");
    giveUp();
    server.releases("build.set_lock_state"); // too late for the game to listen
    unlock();
    server.releases("login.init");
    await([] { return record(secondDrillGround).isUnlocked; });
    pass(5s);
    // Taken once the renewed data has opened the ground but while the second reply is still held.
    // Releasing that reply must not add the ground's power a second time.
    const double power = player().buildingPower;
    server.releases("build.set_lock_state");
    pass(5s);
    EXPECT_EQ(player().buildingPower, power);
    EXPECT_EQ(gold(), before - 100);
}

TEST_F(Wells, APrayerBringsTheResourceAndTheFirstPaidOneIsAskedFor)
{
    auto* view = openPanel<SacrificePopUpView>();
    pass(1s);
    const int wood = global()->resourceInfo.wood;
    const int before = gold();
    // Read from the data and not fixed, so the loop uses up exactly the free prayers and the next
    // one is the first that costs gold.
    const int free = global()->sacrificeInfo.getLeftFreeCount();
    ASSERT_GT(free, 0);
    for (int i = 0; i < free; ++i)
    {
        pray(view);
        pass(2s);
    }
    picture("Well-after-a-prayer");
    // At least 4,000 wood for each free prayer. It is a lower bound, so other wood that comes in
    // meanwhile does no harm.
    EXPECT_GE(global()->resourceInfo.wood, wood + free * 4000);
    EXPECT_EQ(gold(), before);

    pray(view);
    // The paid prayer waits for a confirmation; the gold goes down after the yes.
    sayYes();
    EXPECT_LT(gold(), before);
    picture("Well-for-gold");
}

TEST_F(Wells, AnOpenQuestionFollowsThePriceOfRenewedData)
{
    // Three prayers made and three of them free: the next one costs gold and so brings up the
    // question.
    Server::changesPlayer(R"({"pray": {"prayCount": 3, "prayCountFree": 3}})");
    auto* view = openPanel<SacrificePopUpView>();
    pass(1s);
    pray(view);
    auto* question = top<YesNoDialog>();
    ASSERT_TRUE(question);
    // The price changes while the question is open. The same dialog has to show 70 and then charge
    // 70; a price remembered from its opening would differ from what the server takes.
    Server::changesPlayer(R"({"pray": {"goldwood": 70}})");
    LogInData::shared()->renew();
    pass(3s);
    EXPECT_EQ(amount(question, "m_goldNum"), 70);
    picture("Well-question-renewed");
    const int before = gold();
    tap(question, "m_btnOk");
    pass(1s);
    EXPECT_EQ(gold(), before - 70);
}

TEST_F(Wells, OneThatWasJustBuiltIsOpen)
{
    constexpr int place = 20;
    ASSERT_TRUE(buildings()->startOpenFunBuild(FunBuildController::wishingWell, place, 4, false, 0, 0));
    pass(3s);
    // The well is built during this session, with no new login in between, and its button has to
    // lead to the prayers at once.
    tapRing(FunBuildController::wishingWell * 1000 + place, "m_btn3");
    EXPECT_TRUE(top<SacrificePopUpView>());
}

TEST_F(Wells, EachLevelGivesWhatItsDetailsPromise)
{
    // Enough gold for the upgrades; the new login brings the figure to the client.
    Server::changesPlayer(R"({"user": {"gold": 900000}})");
    logInAgain();
    constexpr int place = 20;
    constexpr int key = FunBuildController::wishingWell * 1000 + place;
    ASSERT_TRUE(buildings()->startOpenFunBuild(FunBuildController::wishingWell, place, 1, false, 0, 0));
    pass(3s);
    for (int level = 1; level <= 5; ++level) // the fifth brings a prayer more
    {
        ASSERT_EQ(record(key).level, level);
        // Collects the values in the order of the rows, which the comparison below relies on:
        // number of prayers, stone, iron, food, wood.
        std::vector<int> promised;
        for (BuildResCell* row : findAll<BuildResCell>(openPanel<FunBuildView>(key)))
            promised.push_back(amount(row, "m_valueLabel"));
        openPanel<SacrificePopUpView>();
        pass(1s);
        const SacrificeInfo& well = global()->sacrificeInfo;
        EXPECT_THAT(promised, ElementsAre(well.prayCountMax, well.stoneYield, well.ironYield, well.foodYield,
                                          well.woodYield))
            << level;
        closeAll();
        // Prepares the next round, whose first assertion confirms that the level has risen by one.
        ASSERT_TRUE(buildings()->startUpFunBuild(key, 1, false, 0));
        pass(3s);
    }
}

TEST_F(Wells, ANewDaysFreePrayersShowInTheOpenWellOrWhenItIsOpened)
{
    SacrificeInfo& well = global()->sacrificeInfo;
    // An open well has to notice the new day by itself; a closed one may wait until it is opened.
    for (const bool isOpen : {true, false})
    {
        // The day's prayers are used up, hence the text about the tired well before the night.
        Server::changesPlayer(R"({"pray": {"prayCount": 5, "goldwood": 16}})");
        auto* view = openPanel<SacrificePopUpView>();
        pass(1s);
        EXPECT_EQ(text(view, "m_desText"), "The well is tired until tomorrow.");
        if (!isOpen)
            closeAll();
        wait(24h);
        pass(3s);
        // True with the well open. With it closed the old count still stands at this point, and
        // opening the view is what renews it.
        EXPECT_EQ(well.canFreePray(), isOpen);
        if (!isOpen)
            view = openPanel<SacrificePopUpView>();
        pass(1s);
        EXPECT_TRUE(well.canFreePray());
        EXPECT_EQ(text(view, "m_desText"), "Free prayers left:1");
        EXPECT_FALSE(isWaiting());
    }
}

TEST_F(WellMishaps, APrayerThatIsNotHeardLeavesTheWellOpen)
{
    // Set by the last lambda and read by reference in the other one, so the prayer goes to the
    // view opened most recently. The well must therefore be opened before the prayer is run.
    SacrificePopUpView* view = nullptr;
    survivesMishaps(
        "user.pray", [&] { pray(view); },
        [&]
        {
            view = openPanel<SacrificePopUpView>();
            pass(1s);
        });
}

TEST_F(CityPanels, ABoostedFieldYieldsWhatItShows)
{
    Server::changesPlayer(R"({"effect": {"50": 20}, "vip": {"score": 0, "vipEndTime": 0}})");
    logInAgain();
    // Returns the wood gained by one harvest, and leaves the field empty, so the next harvest
    // covers just the time in between.
    const auto harvest = [this]
    {
        const int before = global()->resourceInfo.wood;
        buildings()->startGetFunBuildProduct(lumberMill);
        pass(1s);
        return global()->resourceInfo.wood - before;
    };
    // Adds the plain yield and the bonus beside it, both for one hour, from the last row of the
    // details.
    const auto shown = [this]
    {
        Node* output = findAll<BuildResCell>(openPanel<FunBuildView>(lumberMill)).back();
        const int inAnHour = amount(output, "m_valueLabel") + amount(output, "m_addLabel");
        closeAll();
        return inAnHour;
    };
    // Empties the field so that the measured half hour starts at nothing.
    harvest();
    const int plain = shown();
    wait(30min);
    (new BuildingAddOutPutCommand(record(lumberMill).uuid, lumberMill, ""))->sendAndRelease();
    // Half an hour brings half the hourly figure, within one part in a hundred of it: 3,000 an
    // hour would give 1,500, give or take 30. The boost was bought just before, so it must not be
    // applied to the time already gone.
    EXPECT_NEAR(harvest(), plain / 2, plain / 100) << "the boost counts from its beginning";

    const int boosted = shown();
    EXPECT_GT(boosted, plain);
    wait(30min);
    // This half hour lies wholly within the boost, because the harvest above emptied the field
    // after it began.
    EXPECT_NEAR(harvest(), boosted / 2, boosted / 100);
}

TEST_F(CityPanels, WhatAStrongerWallGainsIsKept)
{
    Server::changesPlayer(R"({"user": {"gold": 900000}})");
    logInAgain();
    const int before = global()->cityDefenceValue;
    const int strength = record(wall).para2;
    ASSERT_TRUE(buildings()->startUpFunBuild(wall, 1, false, 0));
    pass(3s);
    ASSERT_GT(record(wall).para2, strength);
    // The defence grows by the difference between the wall's levels and is not filled up. With
    // 5,000 left and a wall going from 6,000 to 7,000, it becomes 6,000.
    const int after = before + record(wall).para2 - strength;
    EXPECT_EQ(global()->cityDefenceValue, after);
    // A new login replaces the client's own reckoning with the server's, and the two have to
    // agree.
    logInAgain();
    EXPECT_EQ(global()->cityDefenceValue, after);
}

TEST_F(CityPanels, ASecondTapOnAnOrderOpensNothingBelowItsPanel)
{
    Server::changesPlayer(R"({"user": {"gold": 900000}})");
    logInAgain();
    auto* upgrade = openPanel<BuildUpgradeView>(lumberMill, 0);
    pass(1s);
    // Kept as a point, because the first tap closes the panel and its button goes with it.
    const Point button = middleOf(node(upgrade, "m_upBtn"));
    touch(button);
    ASSERT_EQ(popups(), 0);
    // Comes right after the order, at the same point, and must not reach the city that now lies
    // bare there.
    touch(button);
    pass(1s);
    EXPECT_EQ(popups(), 0);
    // The control: a second later the same touch does open something, so the silence before was
    // not due to an empty spot.
    touch(button);
    pass(1s);
    EXPECT_EQ(popups(), 1) << "by itself, a tap there does open something";
}

TEST_F(CityPanels, TheHelperKnowsALotWhereTheBuildersCanBegin)
{
    UIComponent* hud = UIComponent::getInstance();
    hud->onShowHelperView();
    auto* helper = findIn<HelperBtnView>(hud);
    ASSERT_TRUE(helper);
    // One number with two meanings: below 1000 it is a free place to build on, from there on the
    // key of a building to upgrade. A negative one means that there is nothing to suggest.
    const int lot = helper->getCanUpgradeBuild();
    helper->onHide();
    ASSERT_GE(lot, 0);
    if (lot < 1000)
        tap(openPanel<BuildCreateView>(lot), "m_buildBtn");
    else
        tap(openPanel<BuildUpgradeView>(lot, 0), "m_upBtn");
    EXPECT_EQ(server.sent("build.create").size() + server.sent("build.upgrade").size(), 1u) << lot;

    meansToDiffer(); // a new site has no figures yet
    SceneController::getInstance()->gotoScene(SceneController::sceneWorld);
    pass(5s);
    EXPECT_FALSE(node(hud, "m_helperNode")->isVisible()) << "his buttons work in the city alone";
}

TEST_F(CityPanels, ABuilderWhoseHireWasLostLeavesNothingInTheWay)
{
    constexpr int secondBuilder = 1102;
    auto* queues = QueueController::getInstance();
    // Keeps the first builder at work, so that building on the free field calls for a second one.
    buildings()->startUpFunBuild(hospital, 0, false, 0);
    pass(1s);
    auto* view = openPanel<BuildCreateView>(freeField);
    server.holds("queue.rent");
    queues->rentQueue(secondBuilder, 1, true);
    // The hire is carried out by the server, but its reply will no longer be heard; the client
    // goes on believing that there is one builder.
    giveUp();
    tap(view, "m_buildBtn");
    ASSERT_TRUE(top<YesNoDialog>());
    server.releases("queue.rent"); // too late for the game to listen
    LogInData::shared()->renew();
    await([=] { return queues->canMakeItemByType(QueueInfo::building, 1) != QueueController::noQueue; });
    pass(2s);
    // The question about a second builder has to close by itself once the renewed data shows a
    // free queue, leaving the building panel on top.
    EXPECT_EQ(top(), view) << "he could be paid for once more";
    tap(view, "m_buildBtn");
    EXPECT_EQ(popups(), 0) << "it still waits for the first builder";
}

TEST_F(DrillGrounds, TheWayToTheMissingGoldLeadsBackToTheRequirements)
{
    // One short of the 200 that this ground costs, so the gold row offers a way to get more.
    gold() = 199;
    auto* view = openPanel<DrillsUnlockView>(secondDrillGround + 1, 23);
    EXPECT_THAT(textsShownIn(view), Contains("200"));
    tap(findAll<UpgradeCell>(view).back(), "m_touchBtn");
    ASSERT_TRUE(top<ConfirmCoinView>());
    // The panel leaves the scene while the coin dialog is open but stays alive, for the same
    // object is expected back after the touch beside the dialog.
    EXPECT_FALSE(view->getParent()) << "it makes room";
    picture("Drill-ground-gold");
    touch({320, 1130});
    pass(1s);
    EXPECT_EQ(top<DrillsUnlockView>(), view);
    EXPECT_TRUE(view->getParent());
    // The 199 gold was written in the client alone and is not put back here.
    meansToDiffer();
}

TEST_F(Land, AZoneCostsTheGoldThatItsMapShowsAndOpensWhatItNames)
{
    const auto isOpen = [] { return FunctionOpenController::share()->isOpenFunction("daily_task"); };
    const int before = gold();
    const int wood = global()->resourceInfo.wood;
    tapRing(castle, "m_btn6");
    auto* map = top<ChooseUnlockBigTile>();
    // The zones on the map are tagged with their ids, and the child tagged 5 is the part to touch.
    touch(node(map, "m_zones")->getChildByTag(9982)->getChildByTag(5));
    pass(500ms);
    picture("Zone-of-the-tavern");
    EXPECT_EQ(text(map, "m_costLab"), "100");
    tap(map, "m_unlockBtn");
    EXPECT_EQ(gold(), before - 100);
    // The land may bring wood but must not cost any, since the price is in gold.
    EXPECT_GE(global()->resourceInfo.wood, wood);
    pass(3s);
    picture("Function-open"); // below what the land has brought
    auto* news = top<FunctionOpenTips>();
    ASSERT_TRUE(news);
    EXPECT_EQ(text(news, "m_tip"), "New: daily tasks");
    tap(news, "m_btn");
    pass(5s);
    picture("Zone-of-the-tavern-open");
    // After a new login the function is known from the server's data, so it was opened there too
    // and not just announced.
    logInAgain();
    EXPECT_TRUE(isOpen());
}

TEST_F(Land, AZoneWhoseReplyIsLostOpensWithTheNextData)
{
    // A zone counts as closed while a SpeBuild with its id stands in the city. This asks the
    // scene, not the data, so trees left standing would be noticed.
    const auto isClosed = []
    {
        return std::ranges::any_of(findAll<SpeBuild>(city()),
                                   [](const SpeBuild* place) { return place->getBuildId() == 9982; });
    };
    EXPECT_TRUE(isClosed());
    tapRing(castle, "m_btn6");
    auto* map = top<ChooseUnlockBigTile>();
    touch(node(map, "m_zones")->getChildByTag(9982)->getChildByTag(5));
    server.holds("tile.open");
    tap(map, "m_unlockBtn");
    giveUp();
    server.releases("tile.open"); // too late for the game to listen
    pass(1s);
    LogInData::shared()->renew();
    await([&] { return !isClosed(); });
}

TEST_F(Land, ZonesThatOpenWithTheSameDataAllLoseTheirTrees)
{
    const size_t closed = findAll<SpeBuild>(city()).size();
    Server::changesPlayer(R"({"user": {"openedPos": "9982,9984"}})");
    LogInData::shared()->renew();
    // Waits for the first zone to go; the three seconds after it are for the other one.
    await([&] { return findAll<SpeBuild>(city()).size() < closed; });
    pass(3s);
    std::vector<int> left;
    for (const SpeBuild* place : findAll<SpeBuild>(city()))
        left.push_back(place->getBuildId());
    EXPECT_FALSE(std::ranges::count(left, 9982) || std::ranges::count(left, 9984));
}

TEST_F(Land, TwoFunctionsThatOpenTogetherBothTellOfThemselves)
{
    server.pushes("push.open.function", R"({"open_function": "daily_task"})");
    server.pushes("push.open.function", R"({"open_function": "sea_monster"})");
    pass(1500ms);
    EXPECT_TRUE(FunctionOpenController::share()->isOpenFunction("daily_task"));
    EXPECT_TRUE(FunctionOpenController::share()->isOpenFunction("sea_monster"));
    // Both announcements are open at once: the second neither replaces the first nor gets lost.
    EXPECT_EQ(popups(), 2);
}

TEST_F(Land, ZonesBringGiftsAndGoldPaysForWhatIsMissing)
{
    tapRing(castle, "m_btn6");
    auto* map = top<ChooseUnlockBigTile>();
    picture("Zones");
    touch(node(map, "m_zones")->getChildByTag(9982)->getChildByTag(5));
    EXPECT_EQ(text(map, "m_zoneName"), "North meadow");
    // Chosen after another zone was looked at, so the order has to go to the latest choice.
    touch(node(map, "m_zones")->getChildByTag(9981)->getChildByTag(5));
    ToolInfo& speedUp = ToolController::getInstance()->getToolInfoById(200201);
    const int before = speedUp.getCNT();
    tap(map, "m_unlockBtn");
    await([] { return buildings()->m_bigTiles[9981].state == BigTileInfo::open; });
    EXPECT_EQ(popups(), 0);
    pass(3500ms);
    picture("Zone-found");
    EXPECT_EQ(speedUp.getCNT(), before + 2);
    // One is used while it is still shown.
    ToolController::getInstance()->addTool(200201, before + 1, "");
    pass(4s);
    EXPECT_EQ(speedUp.getCNT(), before + 1);

    // Too little wood for this zone, so the button asks whether gold shall cover the rest.
    global()->resourceInfo.wood = 400;
    auto* view = openPanel<TileOpenView>(9985);
    picture("Zone-price");
    tap(view, "m_upBtn");
    tap(top<ConfirmDialogView>(), "m_btnOk");
    // The first request was for the zone opened above; the second is this one and carries the mark
    // for paying with gold.
    ASSERT_EQ(server.sent("tile.open").size(), 2u);
    EXPECT_EQ(server.sent("tile.open")[1]["gold"], "1");
    EXPECT_EQ(popups(), 0);
}

TEST_F(PortBoxes, TheCargoAndTheTimeOnlineAreCollected)
{
    auto* cargo = open<TimeRwdShowView>();
    EXPECT_EQ(text(cargo, "m_nameLabel"), "1,000 Wood   X2");
    tap(cargo, "m_btnOk");
    pass(1s);
    EXPECT_EQ(popups(), 0);
    // Cargo that cannot be shown, such as one with a zero as its second field or one with a field
    // missing, yields no view at all: create() returns null.
    for (const char* none : {"", "wood,0,500", "goods,200301"})
    {
        PortActController::getInstance()->m_cargoInfo = none;
        EXPECT_FALSE(TimeRwdShowView::create()) << none;
    }

    PortActController::getInstance()->startGetExchangeData(0);
    pass(1s);
    auto* boxes = open<TimeExchangeView>();
    // Looks the button up again on each use, so it does not matter whether the cells are made anew
    // in between.
    const auto firstButton = [&]
    { return node<Button>(findAll<TimeExchangeCell>(boxes).front(), "m_rwdBtn"); };
    EXPECT_FALSE(firstButton()->isEnabled());
    // The first box cannot be collected at once; its button wakes up while the view stays open.
    wait(6min);
    pass(2s);
    ASSERT_TRUE(firstButton()->isEnabled());
    const int wood = global()->resourceInfo.wood;
    touch(firstButton());
    pass(1s);
    EXPECT_GE(global()->resourceInfo.wood, wood + 1000);
    EXPECT_FALSE(firstButton()->isVisible());
}
