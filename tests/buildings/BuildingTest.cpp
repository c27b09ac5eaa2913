/*
 * Feeds the building controller with replies and pushes written out in the tests, and checks the
 * records, stores, queues and totals that come of them. Each test starts from the small city of
 * SetUp and reaches the game through shared instances, such as GlobalData and the controllers. The
 * usual course is an order, a look at what the game has already changed by itself, then an answer
 * or an error through reply, and a look at what stayed or was taken back. One test uses the local
 * server in place of written answers.
 */
#include "Ext/Everyday.h"
#include "Net/NetController.h"
#include "Net/command/ArmyCommands.h"
#include "Net/command/BuildingCommands.h"
#include "Net/command/QuestCommands.h"
#include "Net/command/QueueCommands.h"
#include "Net/command/StatusCommands.h"
#include "controller/FunBuildController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "engine/files/UserDefaults.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "model/PushSettingInfo.h"
#include "model/QueueInfo.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;

namespace
{
using State = FunBuildInfo::State;

constexpr int castleKey = 400000000;
constexpr int farmKey = 415000033;
constexpr int tentKey = 410000038;
constexpr int plank = 200900; // an item that an upgrade may use up

/** A city with a castle, a farm and a tent, as the log-in tells it. */
class Buildings : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        global()->playerInfo.gold = 500;
        global()->resourceInfo.wood = global()->resourceInfo.food = 1000;
        // Item 415000 at place 33 gets the key 415000033. Times of the server are in milliseconds
        // while records count seconds, so the farm was last collected from an hour ago and holds
        // 3600 of its 9000.
        enter(json(R"([{"itemId": 400000, "pos": 0, "level": 5, "uuid": "castle", "time": 600},
            {"itemId": 415000, "pos": 33, "level": 3, "uuid": "farm", "time": 600, "wood": 100, "food": 2000,
             "para1": 3600, "para2": 9000, "refreshTime": ?},
            {"itemId": 410000, "pos": 38, "level": 2, "uuid": "tent", "destroy_time": 60}])",
                   (worldTime() - 3600) * 1000LL));
    }

    static GlobalData* global() { return GlobalData::shared(); }
    static FunBuildController* city() { return FunBuildController::getInstance(); }
    static FunBuildInfo& building(int key) { return *city()->getFunbuildById_2(key); }
    static void enter(const std::string& list)
    {
        city()->retDataFromServer(serverData(json(R"({"building": ...})", list)));
    }
    /** The farm as "build.info" tells it. */
    static std::string info(const std::string& farm)
    {
        // 480 is what is left of the 500 gold after an upgrade at 20. The farm's own fields go in
        // at the dots, so a case can vary its level and times.
        return json(R"({"gold": 480, "resource": {"wood": 1000}, "building": [
            {"itemId": 400000, "pos": 0, "level": 5, "uuid": "castle"},
            {"itemId": 415000, "pos": 33, "uuid": "farm", "para1": 3600, "para2": 9000, ...}]})",
                    farm);
    }
};
} // namespace

TEST_F(Buildings, ARecordJoinsTheTableAndTheServer)
{
    FunBuildInfo record(serverData(R"({"id": 415000, "name": "41500001", "power": "10;25;20;40", "num": 5,
        "pic_order": "5;10", "information": "1,1;41500001|1,2;41500001;105000,1500"})"));
    // The table holds running totals and the record keeps the gain of each level: 25 - 10 = 15,
    // and 40 - 20 = 20. Where the total falls, as from 25 to 20, the gain is 0 and not -5.
    EXPECT_THAT(record.powers, ElementsAre(Pair(1, 10), Pair(2, 15), Pair(3, 0), Pair(4, 20)));
    EXPECT_THAT(record.picOrder, ElementsAre("5", "10"));
    EXPECT_EQ(record.getInfomationByLv(9), "");

    global()->timeZone = 2;
    record.SetInfoFromServer(serverData(R"({"level": 7, "updateTime": 5000, "effectTime": 0, "para1": 30,
        "para3": 4, "nextLevelInfo": {"itemId": 415000, "pos": 33, "level": 8}})"));
    // 5000 ms are 5 seconds, and two hours of time zone add 7200. A time of 0 means none and isn't
    // shifted, or a boost would seem to have run.
    EXPECT_EQ(record.updateTime, 5 + 7200);
    EXPECT_EQ(record.effectTime, 0);
    EXPECT_THAT(record.paras, ElementsAre(Pair(1, "30")));
    // What the server tells of the next level waits in the controller under the key made from its
    // own itemId and pos, apart from the record.
    EXPECT_EQ(city()->m_nextLevels[farmKey].level, 8);

    // Only the castle's level is kept for the loading scene.
    EXPECT_EQ(UserDefaults::shared()->getInt("fun_build_main_level"), 5);
    // A copy takes the level over but not the mark of an open request, which belongs to the record
    // that sent it.
    record.timedUpgradePending = true;
    const FunBuildInfo copy(&record);
    EXPECT_EQ(copy.level, 7);
    EXPECT_FALSE(copy.timedUpgradePending);
}

TEST_F(Buildings, RequirementsCountWhatStandsAndWorks)
{
    // A need is written as type;level, and several are joined by a bar. A castle that is being
    // upgraded still counts with its level 5, one under construction doesn't. Level 6 is merely
    // not reached yet, whereas 99 is reported as closed as well.
    const struct
    {
        const char* needs;
        int castleState;
        bool isMet;
        bool isClosed;
    } cases[] = {
        {"", State::idle, true, false},
        {"400000;5|415000;3", State::upgrading, true, false},
        {"400000;5|415000;3", State::constructing, false, false},
        {"400000;6", State::idle, false, false},
        {"400000;99", State::idle, false, true},
    };
    for (const auto& each : cases)
    {
        building(castleKey).state = each.castleState;
        FunBuildInfo wanted;
        wanted.building = each.needs;
        EXPECT_EQ(wanted.isUnLock(), each.isMet) << each.needs;
        EXPECT_EQ(wanted.isUnOpen(), each.isClosed) << each.needs;
    }
}

TEST_F(Buildings, LookUpsPreferTheHighestLevelAndThenTheLowestKey)
{
    enter(R"([{"itemId": 423000, "pos": 2, "level": 5}, {"itemId": 423000, "pos": 7, "level": 5},
        {"itemId": 423000, "pos": 9, "level": 3}, {"itemId": 428000, "pos": 8, "level": 1, "lockState": 0}])");
    EXPECT_EQ(city()->getMaxLvBuildByType(423000), 423000002);
    // Two of the three have reached level 5, so the one at place 9 with level 3 is left.
    EXPECT_EQ(city()->getCanUpgradeBuildByType(423000, 5), 423000009);
    EXPECT_EQ(city()->getBuildNumByTypeLevel(423000, 4), 2);
    EXPECT_EQ(city()->getBuildIdByPos(7), 423000007);
    EXPECT_EQ(city()->getBuildStateByPos(50), -1);
    EXPECT_TRUE(building(428000008).isUnlocked);
    global()->buildingMap.clear();
    EXPECT_EQ(city()->getMainCityLv(), 1);
}

TEST_F(Buildings, GoldPaysForWhatIsMissing)
{
    EXPECT_FALSE(city()->startUpFunBuild(farmKey, 0, false, 0)); // 1000 of 2000 food
    // One gold more than the 500 there are: the order must be turned down before resources are
    // taken or a request is sent.
    EXPECT_FALSE(city()->startUpFunBuild(farmKey, 501, true, 0));
    EXPECT_EQ(global()->resourceInfo.wood, 1000);
    EXPECT_THAT(server.sent("build.upgrade"), IsEmpty());

    Listener bars({FunBuildController::showTimeBar});
    EXPECT_TRUE(city()->startUpFunBuild(farmKey, 20, true, 0));
    EXPECT_FALSE(city()->startUpFunBuild(farmKey, 20, true, 0)) << "a second tap pays twice";
    const auto sent = server.sent("build.upgrade");
    ASSERT_THAT(sent, SizeIs(1));
    EXPECT_EQ(sent[0]["uuid"] + sent[0]["gold"] + sent[0]["upStar"], "farm20");
    EXPECT_THAT(bars.heard, ElementsAre(std::to_string(farmKey)));
    EXPECT_EQ(global()->resourceInfo.wood, 900);
    // The 2000 food exceed the 1000 there are; gold pays for the rest, and the store stops at 0
    // instead of going to -1000.
    EXPECT_EQ(global()->resourceInfo.food, 0);
    EXPECT_TRUE(building(farmKey).timedUpgradePending);
}

TEST_F(Buildings, AnUpgradeEndsWithWhatTheServerToldOfTheNextLevel)
{
    city()->startUpFunBuild(farmKey, 20, false, 0);
    EXPECT_TRUE(building(farmKey).goldUpgradePending);
    reply("build.upgrade",
          R"({"remainGold": 480, "itemId": 415000, "pos": 33, "level": 4, "exp": 9, "time": 900,
        "food": 70, "para1": 4000})");
    // Gold with false as the third argument buys the whole upgrade, so no time is left; the same
    // call with 0 gold takes its time, as a later test shows. The values of level 4 are in the
    // record once completeUpOrCreate and startFinish have run.
    EXPECT_EQ(building(farmKey).state, State::upgraded);
    EXPECT_EQ(building(farmKey).updateTime, worldTime());

    city()->completeUpOrCreate(farmKey, false);
    EXPECT_TRUE(city()->startFinish(farmKey));
    const FunBuildInfo& farm = building(farmKey);
    EXPECT_EQ(farm.state, State::idle);
    EXPECT_EQ(farm.level, 4);
    EXPECT_EQ(farm.food, 70);
    EXPECT_EQ(farm.refreshTime, worldTime());
    EXPECT_EQ(farm.paras.at(1), "4000");
    EXPECT_THAT(city()->m_nextLevels, IsEmpty());
    EXPECT_THAT(server.sent("build.info"), IsEmpty());
}

TEST_F(Buildings, ABoughtLevelTellsTheExperienceThatItHasBrought)
{
    building(farmKey).exp = 5;
    city()->startUpFunBuild(farmKey, 20, false, 0);
    reply("build.upgrade", R"({"remainGold": 480, "itemId": 415000, "pos": 33, "level": 4, "exp": 9})");
    // The server also tells of the end, before the city shows it.
    server.pushes("push.build_finish_upgrade",
                  R"({"building": {"itemId": 415000, "pos": 33, "uuid": "farm", "level": 4, "exp": 9}})");
    // The push has already told level 4 and exp 9 by now. The old 5 has to outlast both the push
    // and this end, or the step from 5 to 9 could no longer be shown.
    city()->completeUpOrCreate(farmKey, false);
    EXPECT_EQ(building(farmKey).exp, 9);
    EXPECT_EQ(building(farmKey).oldExp, 5) << "not what the next level will bring";
}

TEST_F(Buildings, ARefusedUpgradeCostsNothing)
{
    madeUp({std::to_string(plank)});
    // The server's list has the last word after a refusal: it may show the old level, a level that
    // has come about after all, or an upgrade still under way, whose end, 99000000 in seconds,
    // lies ahead.
    const struct
    {
        const char* farm; // as the server has it
        int state;
        int level;
    } cases[] = {
        {R"("level": 3)", State::refreshed, 3},
        {R"("level": 4)", State::refreshed, 4},
        {R"("level": 3, "updateTime": 99000000000)", State::upgrading, 3},
    };
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.farm);
        FunBuildInfo& farm = building(farmKey);
        // The record is shared by the cases, so what the case before has left is set back before
        // the next order.
        farm.state = State::idle;
        farm.level = 3;
        farm.item = std::to_string(plank) + ";2";
        ToolInfo& planks = ToolController::getInstance()->m_toolInfos[plank];
        planks.setCNT(5);
        ASSERT_TRUE(city()->startUpFunBuild(farmKey, 20, true, 0));
        EXPECT_EQ(planks.getCNT(), 3);
        reply("build.upgrade", R"({"errorCode": "102152"})");
        EXPECT_EQ(farm.state, State::idle);
        EXPECT_EQ(farm.level, 3);
        EXPECT_EQ(planks.getCNT(), 5);
        EXPECT_FALSE(farm.timedUpgradePending);

        reply("build.info", info(each.farm));
        EXPECT_EQ(farm.state, each.state);
        EXPECT_EQ(farm.level, each.level);
        EXPECT_EQ(global()->resourceInfo.wood, 1000);
        EXPECT_EQ(global()->playerInfo.gold, 480);
    }
}

TEST_F(Buildings, TheLocalServerKnowsTheNextLevelOfItsCity)
{
    enter(R"([{"itemId": 415000, "pos": 33, "level": 6, "uuid": "415000-33"}])");
    Server::behaves();
    (new FunBuildCommand("415000-33", "build.upgrade", 1, 0, farmKey))->sendAndRelease();
    await([] { return building(farmKey).updateTime > 0; });
    EXPECT_LE(building(farmKey).updateTime, worldTime() + 2);
    // Nor does it forget what the player adds.
    city()->startOpenFunBuild(413000, 40, 10, false, 0, 0);
    FunBuildInfo& mill = building(413000040);
    // The uuid arrives with the reply to the creation, and without it the next command could not
    // name the building.
    await([&] { return !mill.uuid.empty(); });
    city()->completeUpOrCreate(mill.itemId, true);
    (new FunBuildCommand(mill.uuid, "build.upgrade", 0, 0, mill.itemId))->sendAndRelease();
    await([&] { return city()->m_nextLevels[mill.itemId].level == 2; });
    EXPECT_EQ(server.sent("build.info").size(), 0u);
    building(farmKey).refreshPending = 1;
    city()->getDataFromServer();
    await([] { return building(farmKey).refreshPending == 0; });
    EXPECT_EQ(building(farmKey).level, 7);
}

TEST_F(Buildings, ANewBuildingStandsOnlyWhenTheServerHasIt)
{
    constexpr int millKey = 413000040;
    // The answer to the creation is an error in each case, and the list alone decides: no entry
    // makes the state unknown, an entry makes the building stand, whether its work is still going
    // on or already over.
    const struct
    {
        const char* listed; // by "build.info"
        int state;
    } cases[] = {
        {"", State::constructionUnknown},
        {R"({"itemId": 413000, "pos": 40, "level": 0, "updateTime": 99000000000, "uuid": "mill"})",
         State::placed},
        {R"({"itemId": 413000, "pos": 40, "level": 1, "uuid": "mill"})", State::placed},
    };
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.listed);
        // The mill of the case before would make the place taken, and the first start would be
        // refused.
        global()->buildingMap.erase(millKey);
        ASSERT_TRUE(city()->startOpenFunBuild(413000, 40, 10, true, 0, 0));
        EXPECT_FALSE(city()->startOpenFunBuild(413000, 40, 10, true, 0, 0)) << "a second tap";
        EXPECT_EQ(server.sent("build.create").back()["gold"], "2");
        reply("build.create", R"({"errorCode": "102196"})");
        reply("build.info", json(R"({"building": [...]})", each.listed));
        EXPECT_EQ(building(millKey).state, each.state);
    }
    // The last one is built: its time is over, and the next level is known.
    EXPECT_EQ(building(millKey).uuid, "mill");
    EXPECT_LE(building(millKey).updateTime, worldTime());
    city()->completeUpOrCreate(millKey, true);
    EXPECT_EQ(building(millKey).level, 1);
    EXPECT_EQ(building(millKey).refreshPending, 0);
}

TEST_F(Buildings, ARefusedDemolitionLeavesTheBuilding)
{
    // No queue is free: the player hears it.
    building(tentKey).num = 5;
    EXPECT_FALSE(city()->startDestroyBuild(123));
    // Looking an unknown key up must not leave an empty record behind in the map.
    EXPECT_FALSE(global()->buildingMap.contains(123));
    building(tentKey).state = State::demolishing;
    (new FunBuildCommand("tent", "build.destroy", 0, 0, tentKey))->sendAndRelease();
    reply("build.destroy", R"({"errorCode": "102152"})");
    EXPECT_EQ(building(tentKey).state, State::idle);
    EXPECT_THAT(server.sent("build.info"), IsEmpty());

    building(tentKey).state = State::demolishing;
    (new FunBuildCommand("tent", "build.destroy", 0, 0, tentKey))->sendAndRelease();
    reply("build.destroy", R"({"updateTime": 99000000000, "itemObj": {"itemId": 0}})");
    // The itemObj names no building of the city, and still the tent gets its time: 99000000000 ms
    // are 99000000 seconds.
    EXPECT_EQ(building(tentKey).updateTime, 99000000);
    EXPECT_TRUE(city()->completeDestroy(tentKey));
    EXPECT_FALSE(city()->completeDestroy(farmKey)) << "nobody has demolished it";
}

TEST_F(Buildings, AListThatGotLostIsAskedForOnlyWithTheNextRequest)
{
    city()->onCreateOrUpError();
    giveUp();
    giveUp();
    // Giving up twice doesn't send the request again by itself. That the list is still due is
    // remembered until another order goes out, here the collection, which takes the second request
    // along.
    EXPECT_THAT(server.sent("build.info"), SizeIs(1));
    city()->startGetFunBuildProduct(farmKey);
    EXPECT_THAT(server.sent("build.info"), SizeIs(2));
}

TEST_F(Buildings, ASpeedUpThatCantBeSentUsesNothingUp)
{
    ToolInfo& hurry = ToolController::getInstance()->m_toolInfos[200201];
    hurry.paras[3] = "300";
    hurry.setCNT(2);
    EXPECT_FALSE(city()->costCD(farmKey, "200201", 0, 1));
    EXPECT_EQ(hurry.getCNT(), 2);
    EXPECT_FALSE(city()->costCD(farmKey, "", 0));
    EXPECT_EQ(building(farmKey).state, State::idle);
}

TEST_F(Buildings, OutputGrowsUpToTheStorage)
{
    city()->m_boostPercent = 50;
    // The farm makes 3600 an hour, 5400 with the boost of 50 percent, and stores 9000. Three hours
    // would give 10800 and are cut to 9000. Two hours whose boost ended an hour ago give 5400 +
    // 3600 = 9000; one hour whose boost ended halfway gives 2700 + 1800 = 4500.
    const struct
    {
        double hours; // since the last collection
        double boostEnd;
        int stored;
    } cases[] = {{1, 0, 3600}, {2, 0, 7200}, {3, 0, 9000}, {2, -1, 9000}, {1, 1, 5400}, {1, -0.5, 4500}};
    for (const auto& each : cases)
    {
        building(farmKey).refreshTime = worldTime() - each.hours * 3600;
        // An end of 0 stands for no boost at all and must stay 0, not become a time near now.
        building(farmKey).effectTime = each.boostEnd == 0 ? 0 : worldTime() + each.boostEnd * 3600;
        EXPECT_NEAR(city()->getOutPut(farmKey), each.stored, 1) << each.hours << ' ' << each.boostEnd;
    }
    // Counted from 0 as a real time, the farm would long be full; it gives 5 instead.
    building(farmKey).refreshTime = 0;
    EXPECT_EQ(city()->getOutPut(farmKey), 5);
    city()->m_showOutPutPercent = 25;
    EXPECT_TRUE(city()->canShowOutPut(farmKey));
    EXPECT_FALSE(city()->isFullOutPut(farmKey));
    EXPECT_EQ(city()->getFullCostTime(farmKey), 15);
    building(farmKey).para1 = 0;
    EXPECT_EQ(city()->getFullCostTime(farmKey), 0);
    EXPECT_EQ(city()->getOutPut(castleKey), 0);
}

TEST_F(Buildings, TheCityMakesWhatItsWorkingBuildingsMake)
{
    city()->addOutPut(10);
    // 3600 an hour are 1 a second, so ten seconds add 10.
    EXPECT_EQ(global()->resourceInfo.food, 1010);
    city()->updateAllOutPut();
    EXPECT_DOUBLE_EQ(city()->m_output.food, 1);
    building(farmKey).state = State::constructing;
    city()->updateAllOutPut();
    EXPECT_DOUBLE_EQ(city()->m_output.food, 0);
}

TEST_F(Buildings, ARefusedCollectionLeavesTheStoreFull)
{
    const double since = building(farmKey).refreshTime;
    city()->startGetFunBuildProduct(farmKey);
    // The store is emptied as soon as the order is given; the refusal has to bring the earlier
    // time back, and with it the output gathered since.
    EXPECT_EQ(building(farmKey).refreshTime, worldTime());
    reply("build.collect", R"({"errorCode": "102152"})");
    EXPECT_EQ(building(farmKey).refreshTime, since);
    EXPECT_EQ(global()->resourceInfo.food, 1000);

    city()->startGetFunBuildProduct(farmKey);
    reply("build.collect", R"({"food": 4600})");
    EXPECT_EQ(building(farmKey).refreshTime, worldTime());
    // The answer tells the new total and not the amount collected, so it replaces the 1000.
    EXPECT_EQ(global()->resourceInfo.food, 4600);
    EXPECT_FALSE(city()->startGetFunBuildProduct(7));
}

/** Its answer is older than the order, and brings the wood from before it. */
TEST_F(Buildings, ACollectionThatIsAnsweredLateGivesBackNoWoodThatWasSpentMeanwhile)
{
    constexpr int zone = 9981;
    city()->m_bigTiles[zone].wood = 300;
    city()->startGetFunBuildProduct(farmKey);
    for (int taps = 0; taps < 2; ++taps) // the second order is never sent
        ASSERT_TRUE(city()->startOpenTile(zone, 0, 0));
    frame();
    // Both taps are accepted, but just one of them is paid: 1000 - 300 = 700 and not 400.
    ASSERT_EQ(global()->resourceInfo.wood, 700);
    reply("build.collect", R"({"food": 4600, "wood": 1000})");
    EXPECT_EQ(global()->resourceInfo.food, 4600);
    // The 1000 were counted before the zone was bought. The game takes off the 300 that it has
    // spent since the collection was asked for, and takes the food as told.
    EXPECT_EQ(global()->resourceInfo.wood, 700);

    city()->startGetFunBuildProduct(farmKey);
    reply("build.collect", R"({"food": 4600, "wood": 800})");
    EXPECT_EQ(global()->resourceInfo.wood, 800) << "the server knows of it by now";

    city()->m_bigTiles[zone + 1].wood = 300;
    city()->startGetFunBuildProduct(farmKey);
    ASSERT_TRUE(city()->startOpenTile(zone + 1, 0, 0));
    reply("build.collect", R"({"food": 4600, "wood": 200})");
    // 200 less the 300 spent since would be -100, so the amount stops at 0.
    EXPECT_EQ(global()->resourceInfo.wood, 0) << "the server had counted less than the game";
}

/** The totals of an answer are those from before the orders that came after it. */
TEST_F(Buildings, AnOlderAnswerBringsNothingBackThatAnUpgradeHasCostMeanwhile)
{
    const struct
    {
        const char* key;
        std::function<void()> order;
        const char* totals;
    } cases[] = {
        {"build.collect", [] { city()->startGetFunBuildProduct(farmKey); },
         R"({"food": 5000, "wood": 1000})"},
        {"army.add", [] { (new TrainSoldierCommand("107000", 5, false))->sendAndRelease(); },
         R"({"food": 5000, "wood": 1000})"},
        {"queue.cancel", [] { (new QueueCancelCommand("q"))->sendAndRelease(); },
         R"({"resource": {"food": 5000, "wood": 1000}})"},
        {"task.reward.get", [] { (new QuestRewardCommand("1", false))->sendAndRelease(); },
         R"({"reward": [{"type": 0, "value": 50, "total": 1000}, {"type": 3, "value": 50, "total": 5000},
             {"type": 7, "value": {"itemId": 200900, "count": 5}}]})"},
    };
    madeUp({std::to_string(plank)});
    ToolInfo& planks = ToolController::getInstance()->m_toolInfos[plank];
    building(farmKey).item = std::to_string(plank) + ";2";
    for (const auto& [key, order, totals] : cases)
    {
        SCOPED_TRACE(key);
        global()->resourceInfo.wood = 950;
        global()->resourceInfo.food = 4950;
        planks.setCNT(4);
        building(farmKey).state = State::idle;
        order();
        ASSERT_TRUE(city()->startUpFunBuild(farmKey, 20, true, 0));
        reply(key, totals);
        // 1000 less the 100 of the upgrade, which was ordered after the request that is answered
        // here; likewise 5000 less 2000 food. The 950 and 4950 that the case began with no longer
        // matter.
        EXPECT_EQ(global()->resourceInfo.wood, 900);
        EXPECT_EQ(global()->resourceInfo.food, 3000);
        // The reward tells of 5 planks, less the 2 of the upgrade; the other answers are silent on
        // them, so 4 - 2 stays.
        EXPECT_EQ(planks.getCNT(), key == std::string("task.reward.get") ? 3 : 2);

        reply("build.upgrade", R"({"qid": 1, "type": 0, "itemObj": {"itemId": 415000, "pos": 33}})");
        // This order goes out after the upgrade has been answered, so its totals already include
        // the cost and are taken unchanged.
        order();
        reply(key, totals);
        EXPECT_EQ(global()->resourceInfo.wood, 1000) << "the server knows of it by now";
    }
}

TEST_F(Buildings, AnOrderThatIsRefusedAfterAnOlderAnswerHasCostNothing)
{
    constexpr int zone = 9981;
    city()->m_bigTiles[zone].wood = 300;
    const struct
    {
        const char* key;
        std::function<bool()> order;
        int left;
    } cases[] = {
        {"tile.open", [] { return city()->startOpenTile(zone, 0, 0); }, 700},
        {"build.upgrade", [] { return city()->startUpFunBuild(farmKey, 20, true, 0); }, 900},
    };
    for (const auto& [key, order, left] : cases)
    {
        SCOPED_TRACE(key);
        city()->startGetFunBuildProduct(farmKey);
        ASSERT_TRUE(order());
        reply("build.collect", R"({"food": 5000, "wood": 1000})");
        EXPECT_EQ(global()->resourceInfo.wood, left);
        reply(key, R"({"errorCode": "102152"})");
        if (!server.sent("build.info").empty())
            reply("build.info", info(R"("level": 1)"));
        // The cost has to come back exactly once: without it the wood would stay at 700 or 900,
        // and twice would give 1300 or 1100.
        EXPECT_EQ(global()->resourceInfo.wood, 1000);
    }
}

TEST_F(Buildings, WhenAnAnswerIsLostTheNextOneIsForTheBuildingThatItNames)
{
    global()->resourceInfo.food = 9000;
    ASSERT_TRUE(city()->startUpFunBuild(farmKey, 20, true, 0));
    ASSERT_TRUE(city()->startUpFunBuild(tentKey, 20, true, 0));
    reply("build.upgrade",
          R"({"qid": 1, "type": 0, "itemObj": {"itemId": 410000, "pos": 38, "uuid": "tent"}})");
    // The reply names the tent, though the farm's request was sent first; matching by order would
    // set the wrong building free.
    EXPECT_TRUE(city()->awaitsReply(farmKey));
    EXPECT_FALSE(city()->awaitsReply(tentKey));
    // This error names no building. The farm's request is the one still open, so it is the one
    // refused.
    server.pushes("build.upgrade", R"({"errorCode": "102152"})");
    EXPECT_EQ(building(farmKey).state, State::idle);
    EXPECT_EQ(building(tentKey).state, State::upgrading);
}

TEST_F(Buildings, TheDeviceTellsWhenThereIsSomethingToCollect)
{
    const CCSafeObject<PushSettingInfo> harvest = PushSettingInfo::create();
    harvest->type = 7;
    global()->pushSettings.push_back(harvest);
    building(farmKey).para1 = 360;
    building(farmKey).refreshTime = worldTime();
    // The status isn't set yet, so the device isn't asked, even though the farm has a time to
    // tell: 9000 at 360 an hour are 25 hours.
    city()->updateHavestPush(0);
    EXPECT_THAT(asked("pushNotification"), IsEmpty());
    harvest->status = 1;
    city()->updateHavestPush(0);
    EXPECT_THAT(asked("pushNotification"), SizeIs(1));
    const auto cancelled = asked("cancelNotification");
    harvest->status = 0;
    city()->updateHavestPush(0);
    EXPECT_EQ(asked("cancelNotification"), cancelled);
}

TEST_F(Buildings, TapsAndBoostsFollowTheServer)
{
    (new ClickResBuildCommand("farm", std::to_string(farmKey)))->sendAndRelease();
    reply("res.building.click", R"({"power": 0, "food": 7})");
    // With a power of 0 the food of the answer is ignored; taken as a total, the 7 would wipe out
    // the 1000.
    EXPECT_EQ(global()->resourceInfo.food, 1000);
    (new ClickResBuildCommand("farm", std::to_string(farmKey)))->sendAndRelease();
    reply("res.building.click", R"({"power": 1, "value": 100, "food": 1100})");
    EXPECT_EQ(global()->resourceInfo.food, 1100);

    Listener effects({FunBuildController::showEffect});
    (new BuildingAddOutPutCommand("farm", farmKey, ""))->sendAndRelease();
    reply("building.addOutPut", R"({"effectTime": 99000000000, "gold": 450})");
    EXPECT_EQ(building(farmKey).effectTime, 99000000);
    EXPECT_EQ(global()->playerInfo.gold, 450);
    EXPECT_THAT(effects.heard, ElementsAre(std::to_string(farmKey)));
    (new BuildingAddOutPutCommand("farm", farmKey, ""))->sendAndRelease();
    reply("building.addOutPut", R"({"errorCode": "The farm rests."})");
    EXPECT_EQ(building(farmKey).effectTime, 0);
    EXPECT_THAT(takeDialog(), Contains("The farm rests."));
}

TEST_F(Buildings, PushesRenewResourcesAndStores)
{
    server.pushes("push.city.refresh", R"({"food": 5})");
    server.pushes("push.city.saferefresh", R"({"resource": {"wood": 6, "safeWood": 3}})");
    // The second entry matches no building of the city and is passed over, while the farm still
    // gets its time.
    server.pushes("resource.time.refresh",
                  R"({"refreshBuildings": [{"itemId": 415000, "pos": 33, "refreshTime": 8000},
        {"itemId": 1, "pos": 1, "refreshTime": 8000}]})");
    EXPECT_EQ(global()->resourceInfo.food, 5);
    EXPECT_EQ(global()->resourceInfo.safeWood, 3);
    EXPECT_EQ(building(farmKey).refreshTime, 8);
}

TEST_F(Buildings, StatusItemsAreTheServersList)
{
    const auto& items = ToolController::getInstance()->m_statusItems;
    (new ShowStatusItemCommand)->sendAndRelease();
    reply("show.status.item",
          R"({"statusItems": [{"type2": 3, "a": 1}, {"type2": 3, "a": 2}, {"type2": 100}]})");
    // Type 3 comes twice and the later entry replaces the earlier, so three rows make two items.
    ASSERT_THAT(items, SizeIs(2));
    EXPECT_EQ(items.at(3)->getInt("a"), 2);
    global()->statusEndTimes[501] = 9;
    // The refusal comes first: the size checked at the start of the second round shows that it
    // removed nothing.
    for (const char* answer : {R"({"errorCode": "E100001"})", "{}"})
    {
        EXPECT_THAT(items, SizeIs(2));
        (new CancelStatusItemCommand(501))->sendAndRelease();
        reply("status.remove", answer);
    }
    EXPECT_THAT(items, SizeIs(1));
    EXPECT_THAT(global()->statusEndTimes, IsEmpty());
}

TEST_F(Buildings, AnUpgradeHoldsItsQueueUntilItsTimeIsOver)
{
    global()->resourceInfo.food = 5000;
    auto* queues = QueueController::getInstance();
    queues->initQueueData(serverData(R"({"queue": [{"qid": 1, "type": 0, "uuid": "q1", "endTime": 0}]})"));
    EXPECT_TRUE(city()->startUpFunBuild(farmKey, 0, false, 0));
    // No reply is there yet: the end is reckoned from the 600 seconds of the log-in data. The
    // reply then puts its own end, 500 seconds ahead, in its place.
    EXPECT_EQ(building(farmKey).updateTime, worldTime() + 600);
    EXPECT_EQ(queues->getQueueQidByKey(std::to_string(farmKey)), 1101);
    EXPECT_FALSE(city()->startUpFunBuild(castleKey, 0, false, 0)) << "the builder is busy";
    EXPECT_EQ(building(castleKey).state, State::idle);

    reply(
        "build.upgrade",
        json(R"({"qid": 1, "type": 0, "uuid": "q1", "updateTime": ?, "itemObj": {"itemId": 415000, "pos": 33,
            "level": 4}})",
             (worldTime() + 500) * 1000LL));
    EXPECT_EQ(building(farmKey).updateTime, worldTime() + 500);
    EXPECT_EQ(city()->m_nextLevels[farmKey].level, 4);

    ToolInfo& hurry = ToolController::getInstance()->m_toolInfos[200201];
    hurry.paras[3] = "300";
    hurry.setCNT(2);
    EXPECT_TRUE(city()->costCD(farmKey, "200201", 0, 1));
    EXPECT_EQ(hurry.getCNT(), 1);
    // 300 of the remaining 500 seconds are taken off, and the queue stays held until the work is
    // finished.
    EXPECT_EQ(building(farmKey).updateTime, worldTime() + 200);
    EXPECT_EQ(queues->getQueueQidByKey(std::to_string(farmKey)), 1101);

    city()->completeUpOrCreate(farmKey, false);
    city()->startFinish(farmKey);
    EXPECT_EQ(building(farmKey).level, 4);
    EXPECT_EQ(queues->getQueueQidByKey(std::to_string(farmKey)), 0);
    EXPECT_THAT(server.sent("queue.finish"), SizeIs(1));
}

TEST_F(Buildings, WhatWorksIsNotUpgraded)
{
    madeUp({"220101"});
    enter(R"([{"itemId": 403000, "pos": 3, "level": 1, "uuid": "academy"}])");
    auto* queues = QueueController::getInstance();
    queues->initQueueData(serverData(R"({"queue": [{"qid": 1, "type": 0, "uuid": "q1", "endTime": 0},
        {"qid": 1, "type": 6, "uuid": "q6", "updateTime": 99000000000, "itemObj": {"itemId": 220101}}]})"));
    // The first queue is free, but the second works until 99000000, and the academy has to refuse
    // an upgrade while it does.
    EXPECT_FALSE(city()->startUpFunBuild(403000003, 0, false, 0));
    EXPECT_EQ(building(403000003).state, State::idle);
    // The map is shared, so the busy queue is taken out before another test can meet it.
    global()->queueMap.clear();
}
