/*
 * Checks how long a march takes and where it meets its target. The fixture sets round time factors
 * and a speed of 10, so that each expected time can be worked out in the head as tiles times
 * seconds. The tests then vary one thing at a time: the purpose and its bonuses, the troops, the
 * zones crossed, and the direction of the way.
 */
#include "kit/World.h"

#include "controller/TroopsController.h"
#include "model/ArmyInfo.h"

#include <climits>

namespace
{
/** A tile takes 100 s at speed 1, and three times as long in the centre zone; with resources it takes 4 s. */
class MarchRoutes : public World
{
protected:
    void SetUp() override
    {
        World::SetUp();
        std::ranges::copy(std::array{1., 100., 0., 4., 3., 0.},
                          GlobalData::shared()->worldConfig.marchTimeFactors);
        // At speed 10 a tile outside the centre zone takes 10 s. The controller outlives the test,
        // which is why TearDown puts the 0 back.
        TroopsController::getInstance()->minSpeed = 10;
    }
    void TearDown() override
    {
        TroopsController::getInstance()->minSpeed = 0;
        World::TearDown();
    }

    double secondsFor(int from, int to, MarchMethodType method = MarchMethodType::ordinary,
                      WorldCityType target = WorldCityType::empty)
    {
        return world->getMarchTime(from, to, target, method, false, false) / 1000;
    }
};
} // namespace

TEST_F(MarchRoutes, EachPurposeHasItsOwnSpeed)
{
    GlobalData::shared()->effectValues = {{60, 25},  {59, 75},   {75, 100}, {58, 300},
                                          {74, 100}, {1167, 75}, {1168, 25}};
    const int home = at(100, 100);
    const int target = at(110, 100);
    using enum MarchMethodType;
    // Ten tiles take 100 s without a bonus. Bonuses are summed before they divide: 25 percent
    // gives 100 / 1.25 = 80, 150 percent 40 and 400 percent 20.
    const std::pair<MarchMethodType, double> cases[] = {{ordinary, 80}, {joinRally, 40}, {reinforce, 20},
                                                        {trade, 20},    {warehouse, 20}, {clearFog, 20}};
    for (const auto& [method, seconds] : cases)
        EXPECT_EQ(secondsFor(home, target, method), seconds) << static_cast<int>(method);

    // With OAK on the target's tile the speed is doubled, with ELM the bonus is gone, and trade is
    // touched by neither.
    tile(target, R"("o1": "OAK")");
    EXPECT_EQ(secondsFor(home, target), 50);
    tile(target, R"("o1": "ELM")");
    EXPECT_EQ(secondsFor(home, target), 100);
    EXPECT_EQ(secondsFor(home, target, trade), 20);

    TroopsController::getInstance()->minSpeed = 7; // a hunt goes at 17, not 17.5
    EXPECT_EQ(secondsFor(home, at(134, 100), hunt, WorldCityType::monster), 100);
}

TEST_F(MarchRoutes, WithoutChosenTroopsTheSlowestCountAndWithoutAnyItTakesForEver)
{
    TroopsController::getInstance()->minSpeed = 0;
    auto& army = GlobalData::shared()->armyMap;
    army.clear();
    // With nobody to march the time is INT_MAX milliseconds. Once there are troops, the slowest
    // speed of 5 gives 10 * 100 / 5 = 200 s.
    EXPECT_EQ(secondsFor(at(100, 100), at(110, 100)), INT_MAX / 1000.0);
    army["1"].speed = 8;
    army["2"].speed = 5;
    army["3"].speed = 20;
    EXPECT_EQ(secondsFor(at(100, 100), at(110, 100)), 200);
}

TEST_F(MarchRoutes, TheStretchInTheCentreZoneIsSlow)
{
    // Each of these tiles belongs to a place whose centre is next to it, and the way ends one tile
    // short of that centre: 9 tiles from (100, 100), and 39 from (560, 600) to the throne.
    world->cityInfo[at(109, 100)].parentCityIndex = at(110, 100);
    world->cityInfo[at(601, 600)].parentCityIndex = at(600, 600);
    world->cityInfo[at(601, 600)].cityType = WorldCityType::throne;
    const struct
    {
        int from, to, tilesOutside, tilesInside;
    } cases[] = {
        {at(560, 600), at(640, 600), 28, 52},
        {at(600, 640), at(600, 560), 27, 52}, // the city reaches one tile towards it
        {at(600, 600), at(640, 600), 14, 26},
        {at(590, 600), at(610, 600), 0, 20},
        {at(560, 600), at(601, 600), 14, 25}, // to the throne's edge
        {at(100, 100), at(109, 100), 9, 0},   // to a city's edge
        {at(100, 100), at(100, 100), 0, 0},
    };
    for (const auto& each : cases)
        EXPECT_EQ(secondsFor(each.from, each.to), each.tilesOutside * 10 + each.tilesInside * 30)
            << each.from << " to " << each.to;
}

TEST_F(MarchRoutes, AMarchMeetsItsTargetAtTheOutlineThereAndBack)
{
    MarchInfo attack;
    attack.startPointIndex = at(100, 110);
    attack.endPointIndex = at(110, 100); // straight to the right
    attack.targetType = WorldCityType::city;
    EXPECT_EQ(world->getCrossPointAtCity(attack, -1), Point(-1, -1)) << "without a map";

    // The outline is measured from a point 64 above the tile's own. A reach of 2 gives 512, so a
    // step is 256, and -1 comes to one step for a city.
    const Point middle = bareMap()->getViewPointByTilePoint({110, 100}) + Point(0, 64);
    EXPECT_LT(world->getCrossPointAtCity(attack, -1).distance(middle - Point(256, 0)), 2);
    EXPECT_LT(world->getCrossPointAtCity(attack, 2).distance(middle - Point(512, 0)), 2);
    EXPECT_EQ(world->getArmyDirectionByInfo(attack), 4);

    // Now the city is the start, yet the same point is found. Opposite directions are four apart:
    // 4 and 0, then 1 and 5.
    std::swap(attack.startPointIndex, attack.endPointIndex);
    attack.stateType = MarchState::returning;
    EXPECT_LT(world->getCrossPointAtCity(attack, -1).distance(middle - Point(256, 0)), 2);
    EXPECT_EQ(world->getArmyDirectionByInfo(attack), 0);
    attack.endPointIndex = at(110, 110); // down and to the left
    EXPECT_EQ(world->getArmyDirectionByInfo(attack), 1);
    attack.endPointIndex = at(110, 90);
    EXPECT_EQ(world->getArmyDirectionByInfo(attack), 5);
}
