/*
 * Runs the valley's building work against a scripted server: a test gives an order, answers it
 * with reply(), lets time pass and then looks at the building map, the builder queues and the
 * requests sent. Orders show their effect before the server answers, so much of the checking is
 * about what a refusal has to put back. The controller and the game data are shared singletons,
 * which SetUp fills through the same loading calls that the tests use for a later log-in.
 */
#include "Ext/Everyday.h"
#include "Ext/InitData.h"
#include "controller/DragonBuildingController.h"
#include "controller/QueueController.h"
#include "kit/WithGold.h"
#include "model/QueueInfo.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Key;
using testing::SizeIs;

namespace
{
using Valley = DragonBuildingController;

// A building's key is its item id times 1000 plus its position, so 452000002 is item 452000 at
// position 2.
constexpr int hatchery = 450000000;
constexpr int field = 452000002;
constexpr int lair = 453000003;

class DragonValley : public WithGold
{
protected:
    // Two builders of type 13 are loaded, neither with a job, so two orders can run side by side
    // and a third is turned down.
    void SetUp() override
    {
        WithGold::SetUp();
        ValueDict* data = serverData(R"({
            "queue": [{"qid": 1, "type": 13, "uuid": "first"}, {"qid": 2, "type": 13, "uuid": "second"}],
            "dragonBuilding": [{"uuid": "h", "itemId": 450000, "pos": 0, "level": 1, "time": 20, "para1": "1|2"},
                {"uuid": "f", "itemId": 452000, "pos": 2, "level": 1, "time": 20, "para1": 3600, "para2": 50}]})");
        InitData::initQueue(data);
        InitData::initDragonBuilding(data);
        // Building 453000 takes one 200701 and two 200702, so this stock pays for exactly one of
        // them and leaves three 200702.
        item(200701).setCNT(1);
        item(200702).setCNT(5);
    }
    static Valley* valley() { return Valley::getInstance(); }
    static FunBuildInfo& building(int key) { return global()->dragonBuildingMap.at(key); }
    static int busyBuilders()
    {
        // Counts the builders at work, not those owned: with two loaded, the tests expect 1 while
        // one order runs and 0 when none does.
        return QueueController::getInstance()->getQueueNumByType(QueueInfo::valleyBuilding);
    }
    // The question marks are filled in the order of the arguments, and the key is split back into
    // id and position: 453000003 gives itemId 453000 and pos 3. The end is counted from the moment
    // of this call, so make it where the answer is given. The builder has to be a loaded qid, 1 or
    // 2.
    static std::string job(int key, int level, int seconds, int builder = 1)
    {
        return json(R"({"type": 13, "qid": ?, "updateTime": ?, "itemObj": {"uuid": "made", "para2": 80,
            "itemId": ?, "pos": ?, "level": ?}})",
                    builder, in(seconds), key / 1000, key % 1000, level);
    }
};
} // namespace

TEST_F(DragonValley, AConstructionTakesItsMaterialsAndEndsOnTheTick)
{
    Listener steps({Valley::constructionBegun, Valley::constructionEnded});
    ASSERT_TRUE(valley()->startOpenFunBuild(453000, 3, 0, false));
    // The materials go when the order is given, before the server has said anything.
    EXPECT_EQ(item(200702).getCNT(), 3);
    reply("d.build.create", job(lair, 1, 5));
    pass(2s);
    EXPECT_EQ(building(lair).state, FunBuildInfo::constructing);
    EXPECT_EQ(building(lair).uuid, "made");
    pass(5s);
    // Seven seconds have passed and the work took five. queue.finish is never answered here, so
    // the level rises on the client's own clock, with the values that came in the answer to the
    // order.
    EXPECT_EQ(building(lair).level, 1);
    EXPECT_EQ(building(lair).para2, 80);
    EXPECT_THAT(steps.heard, ElementsAre("453000003", "453000003"));
    EXPECT_THAT(server.sent("queue.finish"), SizeIs(1));
    // The level to come is kept here only while the work runs.
    EXPECT_THAT(valley()->m_nextLevels, IsEmpty());
}

TEST_F(DragonValley, NoMaterialIsTakenWhenOneIsMissing)
{
    // Two are needed and one is there. The refused call must leave the other material alone too,
    // hence the look at 200701.
    item(200702).setCNT(1);
    EXPECT_FALSE(valley()->startOpenFunBuild(453000, 3, 0, false));
    EXPECT_EQ(item(200701).getCNT(), 1);
    EXPECT_TRUE(valley()->startOpenFunBuild(453000, 3, 10, true));
    frame();
    // The request names 2 gold for the one missing piece, not the 10 handed in.
    EXPECT_EQ(server.sent("d.build.create")[0]["gold"], "2");
    EXPECT_EQ(item(200702).getCNT(), 0);
    reply("d.build.create", refusal);
    // Only the piece that was really taken comes back; the one replaced by gold does not turn into
    // an item.
    EXPECT_EQ(item(200702).getCNT(), 1);
}

TEST_F(DragonValley, ARefusalHitsItsOwnBuildingWhichHoldsNoOtherUp)
{
    valley()->startOpenFunBuild(451000, 1, 0, false);
    valley()->startUpFunBuild(field, 0, false);
    // Neither order has been answered yet, but each already occupies a builder.
    EXPECT_FALSE(valley()->startUpFunBuild(hatchery, 0, false)) << "both builders are busy";
    reply("d.build.create", refusal);
    reply("d.build.upgrade", job(field, 2, 3, 2));
    EXPECT_EQ(busyBuilders(), 1);
    pass(5s);
    // The refused 451000001 had its place in the map from the moment of the order and has to
    // vanish again, while the field stays.
    EXPECT_THAT(global()->dragonBuildingMap, ElementsAre(Key(hatchery), Key(field)));
    EXPECT_EQ(building(field).level, 2);
}

TEST_F(DragonValley, AnUpgradeBoughtOutrightEndsWithoutAnotherRequest)
{
    valley()->startUpFunBuild(field, 30, false);
    // This answer has neither a qid nor an updateTime, so no timed work starts and the builder is
    // free after the next tick.
    reply("d.build.upgrade", R"({"itemId": 452000, "pos": 2, "level": 2, "remainGold": 70})");
    pass(1100ms);
    EXPECT_EQ(building(field).level, 2);
    EXPECT_EQ(global()->playerInfo.gold, 70);
    EXPECT_EQ(busyBuilders(), 0);
    EXPECT_THAT(server.sent("queue.finish"), IsEmpty());
}

TEST_F(DragonValley, ItemsShortenOnlyWorkThatRuns)
{
    ToolInfo& speedUp = item(200201);
    speedUp.setCNT(2);
    // Each item saves 60 seconds of the 100: the first leaves 40 and the level stays 1, the second
    // goes past the end and the level becomes 2. The loop variable is therefore also the level
    // expected after each use.
    speedUp.paras[3] = "60";
    EXPECT_FALSE(valley()->costCD(field, "200201", 0));
    valley()->startUpFunBuild(field, 0, false);
    reply("d.build.upgrade", job(field, 2, 100));
    for (const int level : {1, 2})
    {
        EXPECT_TRUE(valley()->costCD(field, "200201", 0));
        pass(1100ms);
        EXPECT_EQ(building(field).level, level);
    }
    EXPECT_EQ(speedUp.getCNT(), 0);
    EXPECT_EQ(server.sent("queue.ccd")[0]["mark"], "452000002:1");
}

TEST_F(DragonValley, WorkWhoseEndIsRefusedRunsOn)
{
    ToolInfo& speedUp = item(200201);
    speedUp.setCNT(1);
    // Reaching level 2 is worth 30 building power, which must be taken back with each refused end
    // and counted once in the end.
    building(field).powers = {{2, 30}};
    const double power = global()->playerInfo.buildingPower;
    valley()->startUpFunBuild(field, 0, false);
    reply("d.build.upgrade", job(field, 2, 60));
    // The loop below uses up about 6.6 of the 60 seconds, so the work is still running in each
    // round and its end can be compared exactly.
    const double end = building(field).updateTime;
    // Before the valley shows the end, and after that; the last one only shortens the work.
    for (const auto& [itemId, saved, delay] :
         {std::tuple{"", "", 0ms}, {"", "", 1100ms}, {"200201", "90", 1100ms}, {"200201", "20", 0ms}})
    {
        SCOPED_TRACE(std::string(itemId) + saved);
        speedUp.paras[3] = saved;
        // An empty item id means paying with gold, 10 here; with an item the gold is 0.
        ASSERT_TRUE(valley()->costCD(field, itemId, *itemId ? 0 : 10));
        pass(delay);
        EXPECT_EQ(building(field).level, delay > 0ms ? 2 : 1);
        reply("queue.ccd", refusal);
        // One more tick shows that the withdrawn end does not come about again by itself.
        pass(1100ms);
        EXPECT_EQ(building(field).level, 1);
        EXPECT_EQ(building(field).state, FunBuildInfo::upgrading);
        EXPECT_EQ(building(field).updateTime, end);
        EXPECT_EQ(busyBuilders(), 1);
        EXPECT_EQ(global()->playerInfo.buildingPower, power);
        EXPECT_EQ(speedUp.getCNT(), 1);
    }
    wait(60s);
    pass(1100ms);
    EXPECT_EQ(building(field).level, 2);
    EXPECT_EQ(global()->playerInfo.buildingPower, power + 30);
    EXPECT_EQ(busyBuilders(), 0);
    // The refused rounds went through queue.ccd; only the natural end reports queue.finish.
    EXPECT_THAT(server.sent("queue.finish"), SizeIs(1));
}

TEST_F(DragonValley, ARefusedEndPutsNothingOldOverWhatTheServerHasTold)
{
    valley()->startUpFunBuild(field, 0, false);
    reply("d.build.upgrade", job(field, 2, 60));
    const double end = building(field).updateTime;
    // Worked out once, right after the end was read, so it lies 30 seconds before that end in the
    // second round too.
    const std::string shortened = json(R"({"type": 13, "qid": 1, "updateTime": ?})", in(30));
    // Of two orders under way, the later one ends the work.
    for (const auto& [answer, saved] : {std::pair{std::string(refusal), 0}, {shortened, 30}})
    {
        SCOPED_TRACE(answer);
        item(200201).setCNT(2);
        item(200201).paras[3] = "20";
        ASSERT_TRUE(valley()->costCD(field, "200201", 0));
        EXPECT_FALSE(valley()->costCD(field, "", 10)) << "nobody knows yet what the rest costs";
        item(200201).paras[3] = "60";
        // The first item leaves about 40 seconds and this one saves 60, so it is the second order
        // that ends the work.
        ASSERT_TRUE(valley()->costCD(field, "200201", 0));
        pass(1100ms);
        EXPECT_EQ(building(field).level, 2);
        // The answers arrive in the order of the requests: the first order is refused or confirmed
        // with a new end, then the second is refused. What the first answer told must survive, so
        // the end is 0 or 30 seconds earlier than at the start.
        reply("queue.ccd", answer);
        reply("queue.ccd", refusal);
        EXPECT_EQ(building(field).level, 1);
        EXPECT_EQ(building(field).state, FunBuildInfo::upgrading);
        EXPECT_NEAR(building(field).updateTime, end - saved, 2);
    }
    ASSERT_TRUE(valley()->costCD(field, "", 10));
    pass(1100ms);
    // A log-in arrives between the order and its refusal and already has level 2 without a job.
    // The refusal must not bring back level 1 from before.
    ValueDict* data = serverData(R"({"queue": [{"qid": 1, "type": 13, "uuid": "first"}],
        "dragonBuilding": [{"uuid": "f", "itemId": 452000, "pos": 2, "level": 2}]})");
    InitData::initQueue(data);
    InitData::initDragonBuilding(data);
    reply("queue.ccd", refusal);
    EXPECT_EQ(building(field).level, 2);
    EXPECT_EQ(building(field).state, FunBuildInfo::idle);
}

TEST_F(DragonValley, WorkGoesOnOverALogInAndMovesWithItsBuilding)
{
    ValueDict* data = serverData(
        json(R"({"queue": [...], "dragonBuilding": [{"uuid": "f", "itemId": 452000, "pos": 2, "level": 1}]})",
             job(field, 2, 4)));
    // The running job is known from the queue entry alone; the building's own row says no more
    // than level 1.
    InitData::initQueue(data);
    InitData::initDragonBuilding(data);
    EXPECT_EQ(building(field).state, FunBuildInfo::upgrading);
    // Position 2 becomes 3, so the key changes to 452000003, and the job has to finish under the
    // new key.
    valley()->EndMoveBuild(serverData("{}"), 2, 3);
    pass(6s);
    EXPECT_EQ(building(field + 1).level, 2);
    EXPECT_THAT(server.sent("queue.finish"), SizeIs(1));
}

TEST_F(DragonValley, TheListOffersWhatCanBeBuiltBeforeTheFullAndTheLocked)
{
    // Neither the given order nor the ids decide: 453000 moves from last to first and 459000 from
    // first to last.
    EXPECT_EQ(valley()->orderBuild("459000;452000;453000"), "453000;452000;459000");
    EXPECT_EQ(valley()->getLimitNum(459000), 2);
}

TEST_F(DragonValley, OnlyABoostYields)
{
    const int now = worldTime();
    // Output counts the seconds from the last collection to now or to the end of the boost,
    // whichever is earlier. A boost that ended before the collection gives 0, one that ended 10
    // seconds ago gives 30 - 10 = 20, and 300 seconds are cut to the 50 of para2.
    for (const auto& [collected, boostEnd, output] :
         {std::tuple{-30, -40, 0}, {-30, -10, 20}, {-30, 500, 30}, {-300, 500, 50}})
    {
        building(field).refreshTime = now + collected;
        building(field).effectTime = now + boostEnd;
        EXPECT_EQ(valley()->getOutPut(field), output);
    }
    valley()->startGetFunBuildProduct(field, Valley::dragonFood);
    // Emptied when the request is made, so the same food cannot be collected again while the
    // answer is awaited.
    EXPECT_EQ(valley()->getOutPut(field), 0);
    reply("dFood.collect", R"({"dragonFood": 50})");
    EXPECT_EQ(global()->resourceInfo.dragonFood, 50);
}

TEST_F(DragonValley, TheTutorialBuildsWithoutTheServer)
{
    valley()->startOpenFunBuild(453000, 3, 0, false);
    // The order has already put the lair into the map, without which at() would throw. The table's
    // key is item id, position and level.
    valley()->m_guideBuildings["453000_3_1"] = building(lair);
    valley()->m_guideBuildings["453000_3_1"].level = 1;
    valley()->makeGuideBuildData(453000, 3, 1);
    pass(4s);
    EXPECT_EQ(building(lair).level, 1);
    EXPECT_EQ(busyBuilders(), 0);
    EXPECT_THAT(server.sent("queue.finish"), IsEmpty());
}

TEST_F(DragonValley, AnimalsTakeNoMoreSpotsThanThereAre)
{
    valley()->initAnimalData(serverData(R"({"bigMonster": 20, "smallMonster": 2})"));
    valley()->addAnimalData(serverData(R"({"bigMonster": 3, "smallMonster": 9})"));
    EXPECT_THAT(valley()->m_smallAnimals.spots, SizeIs(4));
    // After 20 big and 4 small animals no spot is free, so the list of free spots holds only the
    // one given back by the kill.
    const int spot = valley()->m_bigAnimals.spots[5];
    valley()->killAnimalByPos(spot);
    EXPECT_THAT(valley()->m_freeSpots, ElementsAre(spot));
    EXPECT_EQ(valley()->m_bigAnimals.count, 19);
}
