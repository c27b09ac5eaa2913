/*
 * Plays a player's orders to the city through taps or commands, lets the line to the local server
 * fail or lag around them, and checks that buildings, queues and places end up right. Many tests
 * hand their order as a lambda to survivesMishaps or survivesMishapsInAdvance and then look at
 * what it left behind. Others script the trouble themselves: they hold a request, give the order,
 * look at the city meanwhile, and then release or lose it. Holding has to come first, or the reply
 * could be there before the test has looked.
 */
#include "Ext/Everyday.h"
#include "Net/command/BuildingCommands.h"
#include "Net/command/GroundCommands.h"
#include "Net/command/StatusCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/buildings/BuildCreateView.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

#include <gmock/gmock.h>

namespace
{
// A key is the item id times 1000 plus the place: 403000 at place 3 gives 403000003. That is why
// key % 1000 yields the place again in AMove.
constexpr int academy = 403000003;
constexpr int farm = 415000033;
constexpr int tent = 410000038;
constexpr int freePlace = 40;

// Walks through the views as a player would: a tap on a place, a button, and a yes if a question
// comes up. tapPlace gets a building's key in upgrade and the bare number of an empty place in
// build. The name of the button decides whether the order is paid with time or with gold.
class Builder : public Player
{
protected:
    static FunBuildController* buildings() { return FunBuildController::getInstance(); }
    static Node* ring() { return UIComponent::getInstance()->getFunBuildBtnview(); }
    /** A question that is asked only once a day may stay away. */
    void agree()
    {
        if (dynamic_cast<YesNoDialog*>(top()))
            sayYes();
    }
    void upgrade(const char* button)
    {
        tapPlace(academy);
        tap(ring(), "m_btn1");
        tap(top<BuildUpgradeView>(), button);
        agree();
    }
    void build(const char* button)
    {
        tapPlace(freePlace);
        tap(top<BuildCreateView>(), button);
        agree();
    }
};

// A suite has a process of its own.
using UpgradeMishaps = Builder;
using ConstructionMishaps = Builder;
using HarvestMishaps = Builder;
using GroundMishaps = Builder;
using SlowServer = Builder;

TEST_F(UpgradeMishaps, WithTime)
{
    survivesMishapsInAdvance("build.upgrade", [this] { upgrade("m_upBtn"); });
    EXPECT_EQ(record(academy).state, FunBuildInfo::upgrading);
}

TEST_F(UpgradeMishaps, WithGold)
{
    survivesMishapsInAdvance("build.upgrade", [this] { upgrade("m_instantBtn"); });
    // The academy starts at level 5, so 6 means that the order took effect once; a repeat that
    // counted again would show 7.
    EXPECT_EQ(record(academy).level, 6);
}

TEST_F(UpgradeMishaps, OneThatWasNeverConfirmedIsSetRightByTheLogInData)
{
    server.holds("build.upgrade");
    upgrade("m_upBtn");
    server.loses("build.upgrade");
    giveUp();
    pass(4s);
    EXPECT_EQ(belongings()["building 403000003"], "level 5, state 0");
    // Building and queue have to go back together, or the queue would stay busy with an upgrade
    // that the server doesn't know.
    EXPECT_EQ(belongings()["queue 1101"], "idle");
}

TEST_F(ConstructionMishaps, WithTime)
{
    survivesMishapsInAdvance("build.create", [this] { build("m_buildBtn"); });
    // The uuid comes from the server, so a place that the game has merely filled on its own would
    // still give an empty one.
    EXPECT_NE(buildings()->getBuildUuidByPos(freePlace), "");
}

TEST_F(ConstructionMishaps, WithGold)
{
    survivesMishapsInAdvance("build.create", [this] { build("m_imeBuildBtn"); });
    EXPECT_EQ(record(buildings()->getBuildIdByPos(freePlace)).level, 1);
}

TEST_F(ConstructionMishaps, ABuildingIsASiteAgainWhenTheOrderToEndItGotLost)
{
    build("m_buildBtn");
    pass(4s);
    const int built = buildings()->getBuildIdByPos(freePlace);
    server.holds("queue.ccd");
    tap(UIComponent::getInstance(), "m_buildNode");
    pass(1s);
    // The reply is still held, yet the level is already 1: the game shows the end of the work
    // ahead of the server, and this is what has to be taken back below.
    ASSERT_EQ(record(built).level, 1);
    server.loses("queue.ccd");
    Server::dropsLine();
    await([&] { return record(built).state == FunBuildInfo::constructing; });
    pass(1s);
    picture("SiteAgain");
    EXPECT_TRUE(city()->getFunBuildById(built)->showsWork());
}

TEST_F(ConstructionMishaps, ADemolition)
{
    survivesMishapsInAdvance("build.destroy", [] { buildings()->startDestroyBuild(tent); });
    EXPECT_EQ(record(tent).state, FunBuildInfo::demolishing);
}

TEST_F(ConstructionMishaps, TheLastHospitalStaysWhileWoundedLieInIt)
{
    constexpr int hospital = 411000031;
    Server::changesPlayer(R"({"hospital": [{"id": "107000", "dead": 5, "heal": 0}]})");
    buildings()->startDestroyBuild(hospital);
    pass(1s);
    EXPECT_THAT(takeDialog(), testing::Contains(localText("woundedInHospital")));
    EXPECT_EQ(record(hospital).state, FunBuildInfo::idle);

    Server::changesPlayer(R"({"hospital": []})");
    buildings()->startDestroyBuild(hospital);
    pass(1s);
    EXPECT_EQ(record(hospital).state, FunBuildInfo::demolishing);
    meansToDiffer();
}

TEST_F(HarvestMishaps, ACollection)
{
    survivesMishapsInAdvance("build.collect", [this] { tapPlace(farm); });
}

TEST_F(HarvestMishaps, ATapThatTakesOutput)
{
    survivesMishaps(
        "res.building.click",
        [] { (new ClickResBuildCommand(record(farm).uuid, std::to_string(farm)))->sendAndRelease(); });
}

TEST_F(HarvestMishaps, ABoostWithAnItem)
{
    survivesMishapsInAdvance(
        "building.addOutPut",
        [this]
        {
            EXPECT_EQ(record(farm).effectTime, 0) << "a boost that the server never began is shown";
            // A tap on a full store collects.
            record(farm).refreshTime = worldTime();
            pass(1s);
            tapPlace(farm);
            tap(ring(), "m_btn5");
        },
        [this]
        {
            for (const int boost : {200027, 200028, 200029, 200030})
                server.pushes("push.item.add", json(R"({"count": 2, "itemId": ?, "uuid": ?})", boost,
                                                    "item-" + std::to_string(boost)));
        });
}

TEST_F(GroundMishaps, AZone)
{
    constexpr int zone = 9981;
    constexpr int itsPlace = 45;
    survivesMishapsInAdvance("tile.open",
                             []
                             {
                                 // Checked on each run of the lambda, so that an opening which was
                                 // shown but not granted is caught. The zone is opened by its own
                                 // number, 9981, and looked up by its place, 45.
                                 EXPECT_FALSE(buildings()->bigTileOpen(itsPlace));
                                 buildings()->startOpenTile(zone, 0, 0);
                             });
    EXPECT_TRUE(buildings()->bigTileOpen(itsPlace));
}

void move(int from, int to)
{
    auto* buildings = FunBuildController::getInstance();
    buildings->OpenMoveBuild();
    buildings->m_movePositions = {from, to};
    buildings->StartMoveBuild(50);
}

TEST_F(GroundMishaps, AMove)
{
    survivesMishaps("build.move",
                    []
                    {
                        EXPECT_FALSE(buildings()->m_moveMode);
                        move(tent % 1000, farm % 1000);
                    });
}

TEST_F(GroundMishaps, ADrillGround)
{
    survivesMishaps("build.set_lock_state", [] { (new DrillsUnlockCommand("427000-22"))->sendAndRelease(); });
}

TEST_F(GroundMishaps, TheEndOfASkin)
{
    // Static, so that isWorn can use it without a capture, though contains takes it by reference.
    static constexpr int skin = 502100;
    const auto isWorn = [] { return GlobalData::shared()->statusEndTimes.contains(skin); };
    survivesMishaps("status.remove",
                    [&]
                    {
                        // Puts the skin on for another day before each cancellation, so that there
                        // is something to take off.
                        GlobalData::shared()->statusEndTimes[skin] = worldTime() + 86400;
                        (new CancelStatusItemCommand(skin))->sendAndRelease();
                    });
    EXPECT_FALSE(isWorn());
}

TEST_F(SlowServer, WorkThatIsShorterThanTheReplyTakesWaitsForIt)
{
    server.holds("build.create");
    build("m_buildBtn");
    // Longer than the building work takes, so its time is over while the creation is still
    // unanswered.
    wait(40s);
    pass(4s);
    const int built = buildings()->getBuildIdByPos(freePlace);
    EXPECT_FALSE(buildings()->costCD(built, "", 0));
    EXPECT_FALSE(buildings()->startOpenFunBuild(415000, freePlace, 5, false, 0, 0)) << "the place is taken";
    server.releases("build.create");
    wait(20s);
    pass(3s);
    EXPECT_EQ(record(built).level, 1);
    EXPECT_EQ(record(built).state, FunBuildInfo::idle);
    EXPECT_TRUE(server.sent("build.info").empty());
}

TEST_F(SlowServer, ThePushOfTheNewLevelMayComeBeforeTheReply)
{
    server.holds("build.upgrade");
    upgrade("m_instantBtn");
    // The push already brings level 6; the reply that follows must not add a level to it or bring
    // the upgrade state back.
    server.pushes("push.build_finish_upgrade", R"({"building": {"itemId": 403000, "pos": 3, "level": 6}})");
    server.releases("build.upgrade");
    pass(2s);
    EXPECT_EQ(record(academy).state, FunBuildInfo::idle);
    EXPECT_EQ(record(academy).level, 6);
}
} // namespace
