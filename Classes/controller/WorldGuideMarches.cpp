/*
 * Builds marches on the client in the same form as server data and feeds them to initMarchInfo, so
 * that they pass through the usual parsing. Each one is an own march on its way back to the
 * player's city from a random tile nearby. One method makes the three marches of the guide, the
 * other makes batches for testing.
 */
#include "controller/WorldController.h"

#include "Ext/CCMathUtils.h"
#include "controller/SoundController.h"
#include "engine/base/ValueDict.h"

#include <cmath>

// Marches of which the server knows nothing.

namespace
{
/** An own march that comes home, as the server would tell it. Times are milliseconds from now. */
ValueDict* homecoming(int number, const Point& from, double start, double end)
{
    ValueDict* soldiers = ValueDict::create();
    soldiers->set("armId", std::to_string(number - 1));
    soldiers->set("total", "100000");
    soldiers->set("dead", "0");
    ValueArray* army = ValueArray::create();
    army->add(soldiers);

    const WorldController* world = WorldController::getInstance();
    const double now = world->getTime();
    ValueDict* march = ValueDict::create();
    march->set("uuid", std::to_string(number));
    // Both ends go through getIndexByPoint, so a start that falls off the map is written as index
    // 0.
    march->set("sp", std::to_string(WorldController::getIndexByPoint(from)));
    march->set("dp", std::to_string(WorldController::getIndexByPoint(world->selfCityPoint)));
    // Rounded to a whole number first, because to_string would write a double with six decimals.
    march->set("st", std::to_string(std::llround(now + start)));
    march->set("et", std::to_string(std::llround(now + end)));
    march->set("mType", "0");
    march->set("tType", "1");
    march->set("oType", "0");
    march->set("sType", "2");
    march->set("o", "");
    march->set("color", "1");
    march->set("army", army);
    return march;
}

/** Up to that many tiles along each axis. */
Point scatter(int most)
{
    const int x = CCMathUtils::getRandomInt(0, most);
    const int y = CCMathUtils::getRandomInt(0, most);
    return {static_cast<float>(x), static_cast<float>(y)};
}
} // namespace

void WorldController::addGuideData()
{
    SoundController::sharedSound()->playEffects("world_march");
    ValueArray* marches = ValueArray::create();
    // The uuids become 1, 2 and 3, by which isTutorialMarch knows these marches again. Started 10
    // seconds ago and due in 5, each first appears two thirds of the way home.
    for (const Point& side : {Point(-4, -4), Point(-1, 4), Point(4, -1)})
        marches->add(homecoming(marches->count() + 1, selfCityPoint + side + scatter(2), -10000, 5000));
    initMarchInfo(marches, -1);
}

void WorldController::addTestData()
{
    constexpr int mostAtOnce = 10;
    constexpr int mostInAll = 1000;
    // Kept between calls, so uuids go on rising. After a hundred calls the limit is reached, and
    // further calls pass on an empty array.
    static int next = 1;

    ValueArray* marches = ValueArray::create();
    while (next <= mostInAll && marches->count() < mostAtOnce)
        marches->add(homecoming(next++, selfCityPoint + Point(40, 40) - scatter(79), 0, 300000));
    initMarchInfo(marches, -1);
}
