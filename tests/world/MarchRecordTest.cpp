/*
 * Feeds accounts of marches, as the server would send them, into the world's records and checks
 * what the game derives from them: times, colours, soldiers, queues, positions and dragon
 * pictures. A repeated account with the same id is read into the existing record, so several tests
 * keep a reference and send a second account to see what stays and what is replaced. Times are
 * given relative to the test's clock, which stands at epoch until a test moves it. The last test
 * does the same for the details of a march and their grouping of soldiers.
 */
#include "kit/World.h"

#include "Ext/CCRapidXMLParser.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "engine/files/CCFileUtils.h"
#include "model/MarchDetailInfo.h"
#include "model/QueueInfo.h"
#include "scene/world/MarchArmy.h"

#include <limits>

using testing::ElementsAre;
using testing::Key;
using testing::Pair;

using MarchRecords = World;

TEST_F(MarchRecords, ASecondAccountOfAMarchKeepsItsTagAndWhatItDoesNotTell)
{
    MarchInfo& ours =
        march("a", json(R"("st": 1000, "et": 9000, "color": 255128000, "school_effect_endtime": 5999,
        "army": [{"armId": 2, "total": 50, "dead": 5}], "leaderArmy": [{"armId": 0, "total": 9}],
        "whiteArray": [{"whiteId": 0, "num": 0}, {"whiteId": 1, "num": 7}],
        "es": {"501010": {"st": 1, "et": ?}})",
                        msIn(5)));
    // Values are converted on the way in: 9000 - 1000 gives a march time of 8000 until an account
    // brings its own "mt", 5999 ms become 5 whole seconds, and 255128000 is read as three decimal
    // digits for each channel.
    const int tag = ours.marchTag;
    EXPECT_TRUE(ours.isOwn());
    EXPECT_EQ(ours.serverId, 1);
    EXPECT_EQ(ours.marchTime, 8000);
    EXPECT_EQ(ours.schoolEffectEndTime, 5);
    EXPECT_EQ(ours.getMarchColor(), Color3B(255, 128, 0));
    EXPECT_THAT(ours.ghostSoldiers, ElementsAre(Key(2)));
    EXPECT_THAT(MarchArmy::getMap(ours), ElementsAre(Key(1)));
    EXPECT_TRUE(ours.isDelay());
    EXPECT_FALSE(ours.isLightning());

    // The empty army doesn't wipe out the soldiers of the first account, but the effects in "es"
    // are not carried over, which ends the delay.
    march("a", R"("mt": 4000, "army": [])");
    EXPECT_EQ(ours.marchTag, tag);
    EXPECT_EQ(march("b", R"("oType": 2)").marchTag, tag + 1);
    EXPECT_EQ(ours.marchTime, 4000);
    EXPECT_FALSE(ours.isDelay());
    // Once the battle starts, the map is made of the soldiers in "army". Its keys are one higher
    // than armId: 2 is found under 3.
    ours.displayState = MarchDisplay::startBattle;
    EXPECT_EQ(MarchArmy::getMap(ours).at(3).dead, 5);
}

TEST_F(MarchRecords, OnlyOwnMarchesGetAQueueAndOnlyAlliesKeepTheirLoadToThemselves)
{
    const std::string gathering = json(R"("sType": 1, "tType": 3, "q": 600, "spd": 0.5, "sdt": ?)", msIn(0));
    EXPECT_EQ(march("own", gathering + R"(, "dp": 7)").getDigEndTime(), epoch + 1200000);
    // For an ally the same numbers give no known end, which is expressed as the largest double.
    EXPECT_EQ(march("ally", gathering + R"(, "dp": 8, "oType": 1)").getDigEndTime(),
              std::numeric_limits<double>::max());
    // 500 of the 600 are collected when the speed changes, 10 s from now. The other 100 take 200 s
    // at 0.5, so the end is at 210 s.
    const std::string hastened =
        json(R"(, "oType": 2, "collected": 500, "changeCollectSpdTime": ?)", msIn(10));
    EXPECT_EQ(march("other", gathering + hastened).getDigEndTime(), epoch + 210000);

    EXPECT_THAT(world->selfMarchByTile, ElementsAre(Pair(7, "own")));
    ASSERT_EQ(GlobalData::shared()->queueMap.size(), 1u);
    EXPECT_EQ(GlobalData::shared()->queueMap.begin()->second.updateTime, epoch + 1200000);

    // Without sType the account isn't taken for the player's attack. The second one is, and its
    // exploring ends at 5 + 6 = 11.
    march("explorer", R"("tType": 6, "dp": 9)");
    EXPECT_FALSE(world->isHasMonsterAttackMarch());
    const MarchInfo& explorer =
        march("explorer", R"("sType": 1, "tType": 6, "dp": 9, "exploreSt": 5, "exploreTime": 6)");
    EXPECT_TRUE(world->isHasMonsterAttackMarch());
    EXPECT_EQ(explorer.exploreEndTime, 11);
}

TEST_F(MarchRecords, HoweverManyMarchesWereSeenAnOwnOneTakesNoOtherQueuesPlace)
{
    QueueController* queues = QueueController::getInstance();
    march("garrison", R"("sType": 1)");
    const int garrison = queues->getMarchQueueQid("garrison");
    // Erasing the raid in each round keeps just two marches known at a time while 1200 new records
    // go by. A queue number that merely grew with them could run into the garrison's or into those
    // from research upwards.
    for (int i = 0; i < 1200; i++)
    {
        march("raid", R"("sType": 2)");
        const int raid = queues->getMarchQueueQid("raid");
        ASSERT_NE(raid, garrison);
        ASSERT_LT(raid, QueueController::getQID(QueueInfo::research));
        world->marchInfo.erase("raid");
    }
}

TEST_F(MarchRecords, AMarchThatTakesAZoneStaysUntilItIsTaken)
{
    const auto taking = [](int end)
    {
        // The inner account goes in as a string, JSON within JSON, and its times are strings as
        // well.
        return json(
            R"("oType": 2, "sType": 1, "st": 5, "et": 6, "massive": ?)",
            json(R"({"massive": {"holding_uid": "bob", "misty_open_end_time": "77", "holding_end_time": ?}})",
                 std::to_string(msIn(end))));
    };
    const MarchInfo& taker = march("a", taking(30));
    // The zone's times replace st and et: the march starts now and ends with the holding. An end
    // that is already past, here by one second, becomes the largest double, so the march doesn't
    // expire.
    EXPECT_EQ(taker.startTime, epoch);
    EXPECT_EQ(taker.endTime, epoch + 30000);
    EXPECT_EQ(taker.denseFog.m_clarFogEndTime, 77);
    EXPECT_EQ(march("a", taking(-1)).endTime, std::numeric_limits<double>::max());

    // A text cut off in the middle leaves the march holding the zone, but its end is the plain et
    // again and the fog's end is 0. An empty list of dragons counts as none.
    march("a", R"("oType": 2, "sType": 1, "et": 6, "massive": "{\"mass", "mydragon": {"json_data": "[]"})");
    EXPECT_TRUE(taker.holdZone.isHolding());
    EXPECT_EQ(taker.endTime, 6);
    EXPECT_EQ(taker.denseFog.m_clarFogEndTime, 0);
    EXPECT_FALSE(world->isHavingDragon(taker));
}

TEST_F(MarchRecords, AMarchWalksEachLegAtItsOwnPace)
{
    DynamicTiledMap* map = bareMap();
    const Point start = map->getViewPointByTilePoint({560, 600});
    const Point end = map->getViewPointByTilePoint({640, 600});
    const auto isAt = [&](const MarchInfo& walker, float x) {
        return walker.getCurrentPos(start, end).distance(map->getViewPointByTilePoint({x, 600})) < 3;
    };

    // The legs of 10, 5 and 10 s share the 80 tiles as 13.5, 53 and 13.5. At 12 s the second leg
    // is 2 s old, so 0.4 of its 53 tiles are done. Without legs, 12 of 25 s are 0.48 of the whole
    // line.
    const std::string course = json(R"("oType": 2, "st": ?, "et": ?)", msIn(0), msIn(25));
    const MarchInfo& legged = march("a", course + R"(, "mt2": [{"mt": 10000}, {"mt": 5000}, {"mt": 10000}])");
    const MarchInfo& plain = march("b", course);
    EXPECT_TRUE(isAt(legged, 560));
    world->resetTime(epoch + 12000);
    EXPECT_EQ(legged.getCurrentLineIndex(), 1);
    EXPECT_EQ(legged.getCurrentLineTimeLeft(), 3000);
    EXPECT_TRUE(isAt(legged, 573.5f + 0.4f * 53));
    EXPECT_TRUE(isAt(plain, 560 + 0.48f * 80));

    // More legs than the line has, and no time at all: it stays on its line.
    const Point near = map->getViewPointByTilePoint({562, 600});
    EXPECT_EQ(legged.calculateCurrentLineLeft(start, near, start), near - start);
    EXPECT_TRUE(isAt(march("c", R"("oType": 2, "st": 5, "et": 5)"), 640));
}

TEST_F(MarchRecords, ADownloadedDragonsSheetIsLoadedWhenItIsThere)
{
    const std::string folder = CCFileUtils::shared()->getWritablePath() + "dresource/";
    std::filesystem::create_directories(folder);
    CCFileUtils::writeFile(folder + "rows.xml", R"(<database><Group id="red_dragon">
        <row id="exp_77" shape="3"/><row id="997703" prefixName="a.json" plistname="Red"/></Group></database>)");
    ASSERT_TRUE(LocalController::shared()->DBXMLManager()->initWithFile(folder + "rows.xml"));
    const MarchInfo& rider =
        march("a", R"("mydragon": {"json_data": "[{\"itemid\": \"1277\", \"level\": 77}]"})");
    EXPECT_TRUE(world->isHavingDragon(rider));
    EXPECT_EQ(world->dragonDynamicResUrl(rider, "atlas"), folder + "Dragon_Red.atlas");
    EXPECT_EQ(world->dragonDynamicResUrl(MarchInfo(), "atlas"), "");
    // A sheet that isn't there must not be noted as loaded, or the second check, after the file is
    // written, would pass it over.
    world->checkAndLoadMarchRes(rider);
    EXPECT_FALSE(world->loadedMarchRes->has(folder + "Dragon_Red.plist"));

    CCFileUtils::writeFile(folder + "Dragon_Red.plist",
                           "<plist><dict><key>frames</key><dict/></dict></plist>");
    world->checkAndLoadMarchRes(rider);
    EXPECT_TRUE(world->loadedMarchRes->has(folder + "Dragon_Red.plist"));
    world->clearMarchRes();
    EXPECT_EQ(world->loadedMarchRes->count(), 0);
}

TEST_F(MarchRecords, TheDetailsGroupSoldiersByWhoSentThem)
{
    const std::string own =
        R"("uid": "ada", "name": "Ada", "totalTroops": 9, "soldiers": [{"armyId": "1", "count": 4}])";
    // An expected entry is a group number and a name. A member marked as leader goes to group 1
    // and other members to 3; the sender is added as 4 when the members don't include her. Alone,
    // she is in group 2, as is a monster. The 7 is no object and "cid" has no soldiers, so neither
    // yields an entry.
    const struct
    {
        std::string members;
        std::string groups;
        int total;
    } cases[] = {
        {"", "2:Ada ", 9},
        {R"("members": [{"uid": "ada", "name": "A", "soldiers": [{"count": 500, "leader": "true"}]},
                          {"uid": "bob", "name": "B", "soldiers": [{"count": 300}, 7]}])",
         "1:A 3:B ", 800},
        {R"("members": [{"uid": "cid"}, {"uid": "bob", "name": "B", "soldiers": [{"count": 3}]}])",
         "3:B 4:Ada ", 9},
        {R"("members": [{"monsterId": "5", "name": "Orc", "soldiers": [{"count": 3}]}])", "2:Orc ", 3},
    };
    // One object takes all the answers in turn. Each replaces the soldiers, while the type and the
    // generals of the first outlast answers that don't mention them.
    MarchDetailInfo detail;
    detail.setInfo(serverData(R"({"marchType": 4, "generals": [{"genId": "g", "level": 2}]})"));
    for (const auto& each : cases)
    {
        detail.setInfo(serverData(json("{..., ...}", own, each.members)));
        std::string groups;
        for (const auto& [group, soldiers] : detail.m_soldiers)
            for (const MarchSoldierDetail& entry : soldiers)
                groups += std::to_string(group) + ":" + entry.name + " ";
        EXPECT_EQ(groups, each.groups);
        EXPECT_EQ(detail.m_totalTroops, each.total) << each.groups;
    }
    EXPECT_EQ(detail.m_marchType, MarchMethodType::rally);
    EXPECT_EQ(detail.m_generals.size(), 1u);
}
