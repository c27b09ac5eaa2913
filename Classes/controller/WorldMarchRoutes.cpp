/*
 * Works out march durations in milliseconds, and where march lines meet the centre zone or their
 * target on screen. A route is split where it crosses the border of the centre zone; each leg is
 * timed by distance, pace and zone factor, and the legs are added up. Server settings, the
 * player's effects and the zone held at the target all feed into the pace. The line methods work
 * in view points and need the world map on screen; without it they return a plain fallback.
 */
#include "controller/WorldController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCMathUtils.h"
#include "controller/TroopsController.h"
#include "model/ArmyInfo.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/MarchArmy.h"
#include "scene/world/WorldMapView.h"

#include <algorithm>
#include <climits>
#include <cmath>

// How long marches take and where their lines run. The server reckons the times in the same way: which values
// are floats and where they are cut to whole numbers is part of the rule.

namespace
{
/** Places among the server's factors of the march time. */
enum Factor
{
    distanceExponent = 0,
    troopCoefficient = 1,
    tradeCoefficient = 3,
    centreZoneFactor = 4
};

constexpr float monsterSpeedFactor = 2.5f;
/** From the main tile of a 2 x 2 object to its middle. */
constexpr Point toMiddleOfFour = {0, 64};

float effect(int number)
{
    return CCCommonUtils::getEffectValueByNum(number);
}

double gain(int number)
{
    // An effect is a percentage: 25 becomes the divisor 1.25.
    return effect(number) / 100.0 + 1.0;
}

double setting(Factor which)
{
    return GlobalData::shared()->worldConfig.marchTimeFactors[which];
}

/** Troops without any speed take as long as can be. */
int toWhole(double time)
{
    // A pace of zero makes the time infinite or not a number. Both fail this test and so become
    // INT_MAX; casting them to int would be undefined.
    return std::abs(time) < INT_MAX ? static_cast<int>(time) : INT_MAX;
}

double zoneEffect(const WorldCityInfo* tile, int forHolder, int againstOthers)
{
    if (!tile || !tile->holdZoneInfo.isHolded())
        return 0;
    // A zone held by the player speeds things up, one held by others slows them down. An effect of
    // 20 becomes 0.2 or -0.2, and an unknown or unheld tile gives 0.
    return (tile->holdZoneInfo.isSelfHolded() ? effect(forHolder) : -effect(againstOthers)) / 100;
}

/** Tiles a unit of time, with all that hastens or slows the chosen troops. */
float getPace(bool isHunt, float zoneGain)
{
    int speed = TroopsController::getInstance()->minSpeed;
    // With no speed set for the chosen troops, the slowest soldier of the army map stands in.
    if (speed == 0)
        speed = WorldController::getMinSpeed();
    float percent = effect(EffectId::marchSpeed);
    if (isHunt)
    {
        percent += effect(EffectId::monsterSpeed);
        // Cut to a whole number before the percentages apply: a speed of 7 becomes 17, not 17.5.
        speed = static_cast<int>(static_cast<float>(speed) * monsterSpeedFactor);
    }
    // zoneGain is already a fraction, while percent still has to be divided. The lower bound of 0
    // keeps heavy slowdowns from giving a negative time; toWhole then turns the zero pace into
    // INT_MAX.
    const double multiplier = std::max(percent / 100.0 + 1.0 + zoneGain, 0.0);
    return static_cast<float>(speed) * static_cast<float>(multiplier);
}

bool isOnZoneBorder(const Point& tile)
{
    const Point away = tile - WorldController::centreTile;
    // The larger of the two axis distances decides, which makes the border a square ring one tile
    // wide.
    return std::max(std::abs(away.x), std::abs(away.y)) == WorldController::centreZoneSide / 2;
}

/** Up to two tiles at which the line enters and leaves the centre zone; the target itself is none of them. */
std::vector<Point> findBorderTiles(Point from, Point to)
{
    // Steep lines have their axes swapped, so the loop always steps along the longer axis and
    // skips no row or column.
    const bool isSteep = std::abs(to.x - from.x) < std::abs(to.y - from.y);
    const auto turned = [isSteep](const Point& point) { return isSteep ? Point(point.y, point.x) : point; };
    from = turned(from);
    to = turned(to);
    const auto length = static_cast<int>(to.x - from.x);
    std::vector<Point> found;
    // Starts on the first tile and stops before the target. When both ends are the same tile the
    // loop doesn't run, which also avoids dividing by zero below.
    for (int i = 0; i != length && found.size() < 2; i += length > 0 ? 1 : -1)
    {
        const auto along = static_cast<float>(i);
        const float rise = (from.y - to.y) / (from.x - to.x) * along;
        // Swapping twice restores the axes, so turned also leads back to map coordinates. From (0,
        // 0) to (4, 2), the step at 3 has a rise of 1.5 and gives tile (3, 1).
        const Point tile = turned({from.x + along, std::trunc(rise + from.y)});
        // A line may touch the border on two tiles side by side; the second of these is not taken
        // for the place where it leaves.
        if (isOnZoneBorder(tile) && (found.empty() || tile.distance(found.front()) > 1))
            found.push_back(tile);
    }
    return found;
}

DynamicTiledMap* mapOnScreen()
{
    const WorldMapView* view = WorldMapView::instance();
    return view ? view->m_map : nullptr;
}

Point viewPointOf(DynamicTiledMap& map, unsigned index)
{
    return map.getViewPointByTilePoint(WorldController::getPointByIndex(index));
}

/** The edges of a diamond, each a little longer, so that no line slips through a corner. */
std::vector<Point> outlineAround(const Point& centre, float halfSide)
{
    const float x = WorldController::tileSize.width * halfSide + 1;
    const float y = WorldController::tileSize.height * halfSide + 1;
    // Each two consecutive points are the ends of one edge, so the order must stay. A halfSide of
    // 1 gives a diamond two tiles across.
    std::vector<Point> ends = {{-1, y}, {x, -1}, {x, 1}, {-1, -y}, {1, -y}, {-x, 1}, {-x, -1}, {1, y}};
    for (Point& end : ends)
        end += centre;
    return ends;
}
} // namespace

// Times

double WorldController::getMarchTime(const MarchInfo& march)
{
    // Timed as an ordinary march whatever its marchType. The two flags may start as false because
    // the target's tile, if known, sets them.
    return getMarchTime(march.startPointIndex, march.endPointIndex, march.targetType,
                        MarchMethodType::ordinary, false, false);
}

double WorldController::getMarchTime(int from, int to, WorldCityType targetKind, MarchMethodType method,
                                     bool targetIsFourGrid, bool targetIsThrone)
{
    // A known tile can only raise the flags, never lower them; for an unknown tile the caller's
    // flags stand. Part of a larger object is replaced by its main tile, from which tilesOf
    // measures.
    if (const WorldCityInfo* target = findTile(to))
    {
        if (target->parentCityIndex > 0)
        {
            to = target->parentCityIndex;
            targetIsFourGrid = true;
        }
        if (target->cityType == WorldCityType::throne)
            targetIsThrone = true;
    }
    const Point start = getPointByIndex(from);
    const Point end = getPointByIndex(to);
    std::vector<Point> route = findBorderTiles(start, end);
    route.insert(route.begin(), start);
    route.push_back(end);

    double total = 0;
    // A line right through the zone has four points and three legs, with only the middle one in
    // the zone. The exponent is applied to each leg by itself, and each is cut to whole
    // milliseconds, so timing the route in one piece would give another result.
    for (size_t i = 1; i < route.size(); i++)
    {
        const bool leavesCity = i == 1;
        const bool isLast = i + 1 == route.size();
        // Only the first leg starts from a 2 x 2 city and only the last one ends at the target's
        // full shape; border tiles count as single tiles.
        const double distance = getDistance(route[i - 1], route[i], leavesCity, isLast && targetIsFourGrid,
                                            isLast && targetIsThrone);
        // The middle of the leg decides, since its ends may lie on the border, which counts as
        // inside.
        const bool isInZone = isInCentreZone((route[i - 1] + route[i]) / 2);
        const float factor = isInZone ? static_cast<float>(setting(centreZoneFactor)) : 1;
        total += getMarchTime(from, to, distance, targetKind, method, factor);
    }
    return total;
}

double WorldController::getMarchTime(int /*from*/, int to, double distance, WorldCityType targetKind,
                                     MarchMethodType method, float factor)
{
    const double way = std::pow(distance, setting(distanceExponent));
    double seconds = 0;
    // These depend on trade speed alone: neither troop speed nor a held zone changes them.
    if (method == MarchMethodType::trade || method == MarchMethodType::warehouse)
        seconds = way * setting(tradeCoefficient) / gain(EffectId::tradeSpeed);
    else
    {
        const bool isHunt = targetKind == WorldCityType::monster || method == MarchMethodType::clearFog;
        const auto zoneGain = static_cast<float>(getHoldZoneMarchEffByTargetIndex(to));
        seconds = way * setting(troopCoefficient) / getPace(isHunt, zoneGain);
        if (method == MarchMethodType::joinRally)
            seconds /= gain(EffectId::rallySpeed);
        else if (method == MarchMethodType::reinforce)
            seconds /= gain(EffectId::reinforceSpeed);
    }
    // With an exponent of 1, a coefficient of 2 and a pace of 4, 10 tiles take 5 seconds, so 5000,
    // or 10000 with a zone factor of 2.
    return toWhole(seconds * 1000.0 * factor);
}

int WorldController::getWalkTime(float distance)
{
    const int speed = TroopsController::getInstance()->minSpeed;
    if (speed == 0)
        return 0;
    // The lower bound keeps an effect of -100 or less from causing a division by zero or a
    // negative time.
    const double multiplier = std::max((effect(EffectId::marchSpeed) + 100.0) / 100, 0.001);
    return toWhole(distance * setting(distanceExponent) / speed / multiplier);
}

int WorldController::getMinSpeed()
{
    int least = 0;
    // Here 0 means that nothing has been found yet, so an empty army map returns 0.
    for (const auto& [id, soldier] : GlobalData::shared()->armyMap)
        if (least == 0 || soldier.speed < least)
            least = soldier.speed;
    return least;
}

double WorldController::getHoldZoneMarchEffByTargetIndex(int index)
{
    return zoneEffect(findTile(index), EffectId::ownZoneSpeed, EffectId::otherZoneSlowdown);
}

double WorldController::getHoldZoneResEffByTargetIndex(int index)
{
    return zoneEffect(findTile(index), EffectId::ownZoneYield, EffectId::otherZoneLoss);
}

// Lines

std::vector<Point> WorldController::getCrossPointAtRelicGround(const Point& start, const Point& end)
{
    std::vector<Point> route = {start, end};
    DynamicTiledMap* map = mapOnScreen();
    if (!map)
        return route;
    const std::vector<Point> outline =
        outlineAround(map->getViewPointByTilePoint(centreTile), centreZoneSide * 0.5f);
    const std::vector<Point> crossings = CCCommonUtils::getCrossPoints(outline, start, end);
    route.insert(route.end(), crossings.rbegin(), crossings.rend());
    // The start has distance 0 and comes first, even before a crossing at the same place, because
    // the sort is stable.
    std::ranges::stable_sort(route, {}, [&start](const Point& point) { return point.distance(start); });
    return route;
}

Point WorldController::getCrossPointAtCity(const MarchInfo& march, float scale)
{
    DynamicTiledMap* map = mapOnScreen();
    if (!map)
        return {-1, -1};
    // The indexes of a returning march are swapped, as turnHome does, so its home is the end
    // point.
    const bool isReturning = march.stateType == MarchState::returning;
    const Point home =
        viewPointOf(*map, isReturning ? march.endPointIndex : march.startPointIndex) + toMiddleOfFour;
    Point target = viewPointOf(*map, isReturning ? march.startPointIndex : march.endPointIndex);
    // A monster camp is met at its main tile.
    if (isFourGrid(march.targetType) && march.targetType != WorldCityType::monsterCamp)
        target += toMiddleOfFour;
    // A scale of zero or less asks for the default, which is twice as large for the throne.
    if (scale <= 0)
        scale = march.targetType == WorldCityType::throne ? 2 : 1;
    return CCCommonUtils::getCrossPoint(outlineAround(target, scale), home, target);
}

int WorldController::getArmyDirectionByInfo(const MarchInfo& march)
{
    DynamicTiledMap* map = mapOnScreen();
    if (!map)
        return 0;
    const bool isLarge = isFourGrid(march.targetType);
    const bool isReturning = march.stateType == MarchState::returning;
    Point start = viewPointOf(*map, MarchArmy::getStartIndex(march));
    Point end = viewPointOf(*map, MarchArmy::getEndIndex(march));
    // The player's own city is the start of a march going out and the end of one returning, and
    // needs the shift to its middle; a large target needs it at the other end.
    if (!isReturning || isLarge)
        start += toMiddleOfFour;
    if (isReturning || (isLarge && march.stateType == MarchState::outbound))
        end += toMiddleOfFour;

    constexpr int lastDegrees[] = {22, 68, 112, 158, 202, 248, 292, 337}; // of each direction
    // Adding 360 before the remainder brings negative angles into 0 to 359.
    const int degrees = (static_cast<int>(CCMathUtils::getAngle(end, start)) + 360) % 360;
    // Finds the first limit not below the angle: 22 gives direction 0, 23 gives 1 and 330 gives 7.
    // From 338 on there is no such limit, and the remainder below turns 8 back into 0.
    const auto direction = std::ranges::lower_bound(lastDegrees, degrees) - std::begin(lastDegrees);
    return static_cast<int>(direction % std::ssize(lastDegrees));
}
