/*
 * Checks how tile data from the server becomes the world's record of cities, resources, buildings
 * and zones, and what is then decided from it. A test passes a JSON fragment to tile(), which
 * gives back the stored entry, and compares its fields or asks the world about settling, forbidden
 * ground or ownership. The clock is fixed around epoch, so times can be compared exactly. The
 * player here is Ada of the alliance "oak".
 */
#include "kit/World.h"

#include "engine/files/CCFileUtils.h"

#include <limits>

using WorldTiles = World;
using enum WorldCityType;

TEST_F(WorldTiles, WhatIsUsedUpOrOutOfItsTimeIsEmptyLand)
{
    // These three spans set the start and end around the current time: running now, ended a second
    // ago, and starting in a second.
    const std::string open = json(R"("st": ?, "rt": ?)", secondsIn(-60), secondsIn(60));
    const std::string over = json(R"("st": ?, "rt": ?)", secondsIn(-60), secondsIn(-1));
    const std::string early = json(R"("st": ?, "rt": ?)", secondsIn(1), secondsIn(60));
    // A field is empty land when its amount is 0, its kind is missing or its time is over, yet an
    // owner keeps it past its end. Monsters also need health above 0. A fogged camp turns into a
    // plain one once "et1" has passed, and an unknown type keeps its number.
    const struct
    {
        std::string data;
        WorldCityType kind;
        int subType;
    } cases[] = {
        {R"("t": 3, "t1": "2", "v": 5, )" + open, resource, 2},
        {R"("t": 3, "t1": "2", "v": 0, )" + open, empty, -1},
        {R"("t": 3, "v": 5, )" + open, empty, -1},
        {R"("t": 3, "t1": "2", "v": 5, )" + over, empty, -1},
        {R"("t": 3, "t1": "2", "v": 5, "o": "Bob", )" + over, resource, 2},
        {R"("t": 6, )" + open, monsterCamp, 8},
        {R"("t": 6, )" + early, empty, -1},
        {R"("t": 9, "mchp": 1, )" + open, monster, -1},
        {R"("t": 9, "mchp": 0, )" + open, empty, -1},
        {R"("t": 15, "mchp": 1, )" + over, empty, -1},
        {R"("t": 0, "t1": "3")", empty, 30},
        {json(R"("t": 2, "et1": ?)", std::to_string(msIn(5))), fogged, -1},
        {json(R"("t": 2, "et1": ?)", std::to_string(msIn(-5))), camp, 7},
        {R"("t": 99)", static_cast<WorldCityType>(99), -1},
    };
    int index = 0;
    for (const auto& each : cases)
    {
        // Counting starts at 1, since tile 0 is off the map.
        const WorldCityInfo& read = tile(++index, each.data);
        EXPECT_EQ(read.cityType, each.kind) << each.data;
        EXPECT_EQ(read.subType, each.subType) << each.data;
    }
    // The entries 1 and 8 are the first running field and the living monster; 60 seconds are kept
    // as 60000 milliseconds.
    EXPECT_EQ(world->cityInfo[1].resourceRefreshTime, epoch + 60000);
    EXPECT_EQ(world->cityInfo[8].timedEndTime, epoch + 60000);
    // With 1201 tiles a side the last one is 1201 * 1201 = 1442401, so 1442402 is the first beyond
    // it. Such an index gives empty land and records no owner.
    for (const int offTheMap : {0, -1, 1442402})
        EXPECT_EQ(tile(offTheMap, R"("t": 1, "o": "Eve")").cityType, empty);
    EXPECT_FALSE(world->playerTileInfo.contains("Eve"));
}

TEST_F(WorldTiles, ACityTellsOfItsOwner)
{
    tile(7, json(R"("t": 1, "o": "Ada", "ai": "elm", "l": 12, "pt": ?)", secondsIn(3600)));
    tile(8, R"("t": 2, "o": "Bob", "ai": "oak")");
    tile(9, R"("t": 1, "o": "Cid", "ai": "elm")");
    const PlayerTileInfo& ada = world->playerTileInfo["Ada"];
    // The player's own name decides before the alliance: the data says "elm", yet the relation is
    // own.
    EXPECT_EQ(ada.relation, WorldRelation::own);
    EXPECT_EQ(ada.cityIndex, 7);
    EXPECT_EQ(ada.level, 12);
    EXPECT_EQ(ada.protectTime, epoch + 3600000);
    EXPECT_EQ(world->playerTileInfo["Bob"].relation, WorldRelation::ally);
    EXPECT_EQ(world->playerTileInfo["Cid"].relation, WorldRelation::other);

    // Two players without an alliance are no allies.
    GlobalData::shared()->playerInfo.setAllianceId("");
    // Bob's tile is read again without an alliance, so that both sides have an empty one;
    // comparing the ids alone would make them allies.
    tile(8, R"("t": 2, "o": "Bob")");
    EXPECT_EQ(world->playerTileInfo["Bob"].relation, WorldRelation::other);
}

TEST_F(WorldTiles, BuildingsKeepTheirTimesInSecondsAndTheirAllianceOnEveryTile)
{
    const std::string territory = R"("taid": "oak", "tdirection": "1_lt", "tid": 4, )";
    const WorldCityInfo& keep = tile(
        1, territory + json(R"("t": 14, "tstat": 5, "tdef": 70, "oid": "bob", "tstime": ?)", secondsIn(-9)),
        true);
    EXPECT_EQ(keep.allianceAreaInfo.state, AAreaState::repairing);
    // Building times are kept in seconds, unlike the protection time of a city, so epoch is
    // divided by 1000 before the 9 seconds are taken off.
    EXPECT_EQ(keep.allianceAreaInfo.startTime, epoch / 1000 - 9);
    EXPECT_EQ(keep.allianceAreaInfo.currentDefence, 70);
    // The data gives no maximum, which shows as -1 and not as 0.
    EXPECT_EQ(keep.allianceAreaInfo.maxDefence, -1);
    EXPECT_EQ(keep.allianceAreaOwnerInfo.uid, "bob");
    EXPECT_EQ(keep.territoryAllianceId, "oak");
    EXPECT_EQ(keep.territoryDirection, "");
    // Read with true, a city tile drops the alliance that the fortress above keeps, and neither
    // stores a direction. Without that argument, the next tile does store it.
    EXPECT_EQ(tile(2, territory + R"("t": 1, "o": "Bob")", true).territoryAllianceId, "");
    EXPECT_EQ(tile(3, territory + R"("t": 1, "o": "Bob")").territoryDirection, "1_lt");
    EXPECT_EQ(tile(4, R"("t": 18, "tres": 2)").superMineInfo.resourceType, WorldResourceType::iron);
    // No "tstat" was sent, so the state is unknown.
    EXPECT_EQ(tile(5, R"("t": 23, "tflag": "FR")").bannerInfo.state, AAreaState::unknown);
}

TEST_F(WorldTiles, LeavingTheAllianceFreesOnlyItsZonesAndThePlayers)
{
    // These references are read again after the cleaning, so the zones must be emptied in place
    // and not erased.
    const HoldZoneInfo& ours = tile(1, R"("o1": "OAK")").holdZoneInfo;
    const HoldZoneInfo& theirs = tile(2, R"("o1": "ELM")").holdZoneInfo;
    const HoldZoneInfo& taking =
        tile(3, json(R"("ho": "ada", "et2": ?)", std::to_string(msIn(-1)))).holdZoneInfo;
    const HoldZoneInfo& taken =
        tile(4, json(R"("ho": "bob", "et2": ?)", std::to_string(msIn(9)))).holdZoneInfo;
    // An end that has already passed becomes the largest double, which no later clock reading can
    // exceed; one 9 seconds ahead stays epoch + 9000.
    EXPECT_EQ(taking.holdingEndTime, std::numeric_limits<double>::max()) << "overdue";
    EXPECT_EQ(taken.holdingEndTime, epoch + 9000);

    world->cleanMyZoneInfo();
    // The zone held by the alliance and the one Ada is taking are freed; those of "ELM" and Bob
    // stay as they were.
    EXPECT_FALSE(ours.isHolded());
    EXPECT_FALSE(taking.isHolding());
    EXPECT_TRUE(theirs.isOtherHolded());
    EXPECT_TRUE(taken.isHolding());
}

TEST_F(WorldTiles, ACityNeedsFourFreeTilesOfOpenGround)
{
    // A lake at (2, 1) lies on open ground.
    const std::string file = CCFileUtils::shared()->getWritablePath() + "lake.tmx";
    // The one lake tile is the seventh number of the second layer: index 6 = 1 * 4 + 2, which is
    // (2, 1). Its id 1 is written as 2 because numbering starts at firstgid 1 and 0 means no tile.
    CCFileUtils::writeFile(
        file, R"(<map orientation="isometric" width="4" height="2" tilewidth="256" tileheight="128">
        <tileset firstgid="1" tilewidth="256" tileheight="128"><image source="lake.png"/>
            <terraintypes>
                <terrain name="Meadow"><properties><property name="type" value="space"/></properties></terrain>
                <terrain name="Lake"><properties><property name="type" value="stop"/></properties></terrain>
            </terraintypes>
            <tile id="0" terrain="0,0,0,0"/><tile id="1" terrain="0,0,0,1"/>
        </tileset>
        <layer name="ground" width="4" height="2"><data encoding="csv">1,1,1,1,1,1,1,1</data></layer>
        <layer name="tile" width="4" height="2"><data encoding="csv">0,0,0,0,0,0,2,0</data></layer></map>)");
    DynamicTiledMap* map = bareMap();
    ASSERT_TRUE(map->initWithFile(file, -1));
    // Each of the eight tiles needs an entry with its terrain before the settling checks can use
    // it.
    for (int x = 0; x < 4; x++)
        for (int y = 0; y < 2; y++)
            world->cityInfo[at(x, y)].setInfo(at(x, y), 1, map);
    EXPECT_EQ(world->cityInfo[at(1, 1)].terrainName, "Meadow");
    EXPECT_TRUE(world->isCityCanSettle(at(1, 1), 2));
    // A city of size 2 covers its own tile and the neighbours at x - 1 and y - 1. From (3, 1) it
    // would reach the lake at (2, 1); with size 1 it does not.
    EXPECT_FALSE(world->isCityCanSettle(at(3, 1), 2));
    EXPECT_TRUE(world->isCityCanSettle(at(3, 1), 1));
    EXPECT_FALSE(world->isCityCanSettle(at(1, 0), 2)) << "half off the map";
    // (0, 0) is the far corner of a city at (1, 1), so a camp there is enough to block it.
    tile(at(0, 0), R"("t": 2)");
    EXPECT_FALSE(world->isCityCanSettle(at(1, 1), 2));
}

TEST_F(WorldTiles, TheGroundRoundTheThroneIsClosed)
{
    // This list leaves no entries behind, while the longer one below is read despite its uneven
    // spaces.
    world->resetNineCityType(BoxedText::create("[12]"));
    EXPECT_TRUE(world->cityInfo.empty());
    world->resetNineCityType(BoxedText::create("[721200, 721201,721202]"));
    EXPECT_THAT(world->cityInfo,
                testing::ElementsAre(testing::Key(721200), testing::Key(721201), testing::Key(721202)));
    EXPECT_FALSE(world->isCityCanSettle(721202, 1));

    // The throne's middle is tile 721201, (600, 600), and these points lie in its row. With a ring
    // of 10, 27 tiles to the right is closed and 28 is open, but 27 to the left is open too, so
    // the edges are not symmetric. A width of 0 closes nothing here.
    const struct
    {
        int x, ringWidth;
        bool isForbidden;
    } cases[] = {{627, 10, true},  {628, 10, false},  {573, 10, false},
                 {801, 100, true}, {802, 100, false}, {628, 0, false}};
    for (const auto& each : cases)
    {
        GlobalData::shared()->worldConfig.freshmanAreaKey = each.ringWidth;
        EXPECT_EQ(world->isInFresherForbidenArea(at(each.x, 600), false), each.isForbidden) << each.x;
    }
}

TEST_F(WorldTiles, TheThroneIsTheAlliancesOrElseThePlayers)
{
    WorldCityInfo seat;
    seat.kingActivityBuildInfo = {"oak", "bob"};
    // The alliance decides, although the player named there is Bob.
    EXPECT_TRUE(world->isSelfThrone(seat));
    EXPECT_FALSE(world->isSelfTrebuchet(seat));
    GlobalData::shared()->playerInfo.setAllianceId("");
    seat.kingActivityBuildInfo = {"", "bob"};
    seat.trebuchetInfo.ownerUid = "ada";
    // Both alliances are empty now, which must not count as a match; then the player is compared,
    // and Bob is not Ada.
    EXPECT_FALSE(world->isSelfThrone(seat));
    EXPECT_TRUE(world->isSelfTrebuchet(seat));
}

TEST_F(WorldTiles, AReportKnowsNoLookForAnUnknownResource)
{
    // The owner matters: as the first test shows, a field whose time is over reads as empty land
    // without one.
    const std::string field = R"("t": 3, "v": 1, "o": "Bob", "t1": )";
    EXPECT_EQ(world->getLangueByCityType(tile(1, field + R"("3")")), "10005048");
    EXPECT_EQ(world->getCityIconByCityType(tile(1, field + R"("4")")), "mail0041.png");
    // Kinds past the known range, above or below, give an empty name instead of reading outside
    // it.
    EXPECT_EQ(world->getCityIconByCityType(tile(1, field + R"("5")")), "");
    EXPECT_EQ(world->getCityIconByCityType(tile(1, field + R"("-1")")), "");
}
