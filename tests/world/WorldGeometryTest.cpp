/*
 * Checks the arithmetic of the world map: tile numbers against points, distances between objects,
 * and where neighbouring kingdoms lie in the view. Expected values are written out or built with
 * at(x, y), and the fixture's world does the computing. The smaller map of a kingdom fight is set
 * up through GlobalData before enterMap reads it.
 */
#include "kit/World.h"

using testing::ElementsAre;

using WorldGeometry = World;

TEST_F(WorldGeometry, TilesAreNumberedFromOneAndNothingOffTheMapIs)
{
    // A tile's number is y * 1201 + x + 1, so (0, 1) is 1202 and the last tile is 1201 * 1201 =
    // 1442401. This leaves 0 free to mean no tile.
    const std::pair<Point, int> tiles[] = {
        {{0, 0}, 1}, {{1200, 0}, 1201}, {{0, 1}, 1202}, {{1200, 1200}, 1442401}};
    for (const auto& [point, index] : tiles)
    {
        EXPECT_EQ(world->getIndexByPoint(point), index);
        EXPECT_EQ(world->getPointByIndex(index), point);
        EXPECT_TRUE(world->isInMap(point));
    }
    for (const Point& off : {Point(1201, 0), Point(-1, 5), Point(5, 1201)})
    {
        EXPECT_EQ(world->getIndexByPoint(off), 0);
        EXPECT_FALSE(world->isInMap(off));
    }
    // The fallback (1, 1) is itself a real tile, so a caller cannot tell a bad number from the
    // result.
    for (const unsigned none : {0U, 1442402U, -1U})
        EXPECT_EQ(world->getPointByIndex(none), Point(1, 1));
    EXPECT_THAT(world->getCitySurroundIndex(1), ElementsAre(1202, 2));
    // The order is y + 1, y - 1, x - 1, x + 1, and neighbours beyond the edge are left out.
    EXPECT_THAT(world->getCitySurroundIndex(at(5, 5)), ElementsAre(at(5, 6), at(5, 4), at(4, 5), at(6, 5)));
    EXPECT_THAT(world->getCitySurroundIndex(at(1200, 1200)), ElementsAre(at(1200, 1199), at(1199, 1200)));
}

TEST_F(WorldGeometry, AFightBetweenKingdomsHasASmallerMapWithoutNeighbours)
{
    GlobalData::shared()->worldConfig.crossServerWorldRows = 301;
    EXPECT_EQ(world->getPointByMapTypeAndIndex(302, MapType::serverFight), Point(0, 1));
    EXPECT_EQ(world->getPointByMapTypeAndIndex(302, MapType::normal), Point(301, 0));

    GlobalData::shared()->crossKingdomFight = true;
    world->enterMap(MapType::none);
    EXPECT_EQ(world->currentMapType, MapType::serverFight);
    EXPECT_EQ(world->tileCount, 301 * 301);
    EXPECT_EQ(world->getIndexByPoint({0, 1}), 302);
    EXPECT_EQ(world->getServerViewPosByPos({11, 10}), Point());
    EXPECT_EQ(world->getChangeViewPosByServerPos({1, 0}, true), Point());
}

TEST_F(WorldGeometry, DistancesAreBetweenTheNearestTiles)
{
    EXPECT_EQ(world->getDistance({10, 10}, {8, 10}, true, false, false), 1);
    EXPECT_EQ(world->getDistance({8, 10}, {10, 10}, false, true, false), 1);
    EXPECT_EQ(world->getDistance({603, 600}, {600, 600}, false, true, true), 2);
    EXPECT_EQ(world->getDistance({96, 95}, false, false), 5); // from the far corner of the own city

    WorldCityInfo covered;
    covered.cityIndex = at(109, 99);
    covered.parentCityIndex = at(110, 100);
    WorldCityInfo field;
    field.cityIndex = at(120, 100);
    // Both objects cover two tiles each way: 109 to 110 against the own city's 99 to 100, so 109 -
    // 100 = 9.
    EXPECT_EQ(world->getDistance(covered), 9);
    EXPECT_EQ(world->getDistance(covered, field), 10);
}

TEST_F(WorldGeometry, TheKingdomOnShowLiesInTheMiddleOfItsNeighbours)
{
    const Point home = world->getServerPosById(1);
    const Point origin = Point(924672, 462336) / 2 + Point(-154112 + 384, -77056 + 384);
    EXPECT_EQ(world->getServerViewPosByPos(home), origin);
    EXPECT_EQ(world->getServerViewPosByPos(home + Point(1, 0)), origin + Point(154112, 77056));
    EXPECT_EQ(world->getChangeViewPosByServerPos({0, 1}, false), Point(-153728, 76864));

    std::vector<int> round;
    for (int slot = -1; slot <= 8; slot++)
        round.push_back(world->getRoundServer(1, slot));
    EXPECT_THAT(round, ElementsAre(0, 4, 5, 6, 7, 8, 9, 2, 3, 0));
    EXPECT_EQ(world->getServerIdByServerPoint(home + world->getChangePointByTypeNum(3)), 8);
    EXPECT_EQ(world->getRoundServer(8, 4), 0); // beyond the last kingdom

    DynamicTiledMap* map = bareMap();
    EXPECT_EQ(map->getViewPointByTilePoint({0, 0}), origin + Point(153728, 153664));
    // A step in y moves the view by (-128, -64): 153728 - 1200 * 128 = 128 and 153664 - 1200 * 64
    // = 76864.
    EXPECT_EQ(map->getViewPointByTilePoint({0, 1200}, 8), origin + Point(154112, 77056) + Point(128, 76864));
}
