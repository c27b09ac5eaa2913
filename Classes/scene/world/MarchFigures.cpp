/*
 * Does the reckoning behind the figures of a march: angles become painted directions, tile indexes
 * become routes on the screen, and numbers of dead become figures that fall. It keeps no state and
 * reads the map view and the march at each call. Which tile counts as start or end is decided by
 * MarchArmy; the walked route builds on that, and the formation's route on the walked one. Places
 * for arrows are relative to the halted march.
 */
#include "scene/world/MarchFigures.h"

#include "Ext/CCLoadSprite.h"
#include "controller/GuideController.h"
#include "controller/WorldController.h"
#include "engine/action/Animation.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"
#include "scene/world/Arrow.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/MarchArmy.h"
#include "scene/world/WorldMapView.h"

#include <cmath>
#include <cstdlib>
#include <numbers>
#include <numeric>

namespace MarchFigures
{
bool isTutorialAt(const char* step)
{
    return GuideController::share()->getCurrentId() == step;
}

float randomBelow(int limit)
{
    // Yields whole numbers, 0 to 19 for a limit of 20. The limit must be above 0.
    return static_cast<float>(lrand48() % limit);
}

// Angles

float normalized(float degrees)
{
    // One turn is added before the remainder, so -90 becomes 270 and 450 becomes 90. An angle
    // below -360 would stay negative.
    return std::fmod(degrees + 360, 360.f);
}

Facing facingOf(float degrees)
{
    struct Sector
    {
        float upTo;
        Facing facing;
    };
    // Ordered by upper limit, as the first match wins. The angle points backwards: at 0 the figure
    // is to the right of its goal and so walks west. 135 gives "SW" mirrored, and -45 becomes 315,
    // which passes the whole table and gives "NW".
    static constexpr Sector sectors[] = {{22, {"W", false}},  {68, {"SW", false}}, {112, {"S", false}},
                                         {158, {"SW", true}}, {202, {"W", true}},  {248, {"NW", true}},
                                         {292, {"N", false}}};
    const float angle = normalized(degrees);
    for (const Sector& sector : sectors)
        if (angle <= sector.upTo)
            return sector.facing;
    return {angle < 338 ? "NW" : "W", false};
}

Point rotated(const Point& point, float radians)
{
    const float cos = std::cos(radians);
    const float sin = std::sin(radians);
    // Turns counterclockwise with y upwards, so towards(90, 10) is about (0, 10).
    return {point.x * cos - point.y * sin, point.x * sin + point.y * cos};
}

Point towards(float degrees, float length)
{
    return rotated({length, 0}, degrees / 180 * std::numbers::pi_v<float>);
}

// Places

Point viewPointOf(unsigned index, int kingdomId)
{
    const WorldMapView* view = WorldMapView::instance();
    if (!view || !view->m_map)
        return {};
    return view->m_map->getViewPointByTilePoint(WorldController::getPointByIndex(index), kingdomId);
}

Route walkedRoute(const MarchInfo& march, int kingdomId)
{
    Route route = {viewPointOf(MarchArmy::getStartIndex(march), kingdomId),
                   viewPointOf(MarchArmy::getEndIndex(march), kingdomId)};
    const bool isOutbound = march.stateType == MarchState::outbound;
    // In other states the ends stay on the main tiles; formationRoute() raises the start itself.
    if (!isOutbound && march.stateType != MarchState::returning)
        return route;
    // References let both directions share the shifts below, which change the route in place. Home
    // is shifted regardless of the target's size.
    Point& home = isOutbound ? route.start : route.end;
    Point& target = isOutbound ? route.end : route.start;
    home += toMiddleOfFour;
    if (WorldController::isFourGrid(march.targetType))
        target += toMiddleOfFour;
    return route;
}

Route formationRoute(const MarchInfo& march, int kingdomId)
{
    Route route = walkedRoute(march, kingdomId);
    if (!isOneOf(march.stateType, {MarchState::outbound, MarchState::returning}))
        route.start += toMiddleOfFour;
    return route;
}

// Sprites

Sprite* createHolder(const char* picture)
{
    Sprite* holder = CCLoadSprite::createSprite(picture);
    // An empty rectangle leaves the sprite its texture but nothing to draw.
    holder->setTextureRect({});
    return holder;
}

const char* wordFor(State state)
{
    if (state == State::dying)
        return "die";
    return state == State::attacking ? "attack" : "move";
}

std::vector<std::string> numberedFrames(const std::string& stem, int count, int after)
{
    std::vector<std::string> frames;
    for (int i = 1; i <= count; i++)
        frames.push_back(stem + std::to_string((after + i) % count) + ".png");
    return frames;
}

Animate* animateFrames(const std::vector<std::string>& frames, State state, float frameSeconds)
{
    Animation* animation = Animation::create();
    for (const std::string& frame : frames)
        animation->addSpriteFrame(CCLoadSprite::loadResource(frame));
    animation->setDelayPerUnit(frameSeconds);
    animation->setLoops(state == State::dying ? 1 : INT_MAX);
    return Animate::create(animation);
}

void fadeAway(Node* sprite, float seconds)
{
    // The sprite leaves its parent when the fade ends, so a caller mustn't rely on a bare pointer
    // to it afterwards.
    sprite->runAction(Sequence::create(FadeOut::create(seconds), RemoveSelf::create()));
}

void showOnceOnTheWay(Sprite* soldier, const MarchInfo& march, int kingdomId)
{
    constexpr float gateway = 35 * std::numbers::sqrt2_v<float>;
    const Route route = formationRoute(march, kingdomId);
    const Point place = soldier->getParent()->getPosition() + soldier->getPosition();
    // How far the soldier has come past the gateway, about 49.5 behind the start. On a route of
    // 500, a soldier 560 from the end has -10.5 and stays hidden; at 540 it has 9.5 and fades in;
    // at 500 it has 49.5 and appears at once.
    const float wayOut = route.start.distance(route.end) - (place.distance(route.end) - gateway);
    const bool isFollowed = isTutorialAt(stepFollowingMarch);
    // Nothing is remembered, so the call must be repeated while the soldier is hidden. A later
    // call could start the fade again.
    if (wayOut <= 0 && !isFollowed)
        return;
    const bool fadesIn = wayOut < 20 && !isFollowed;
    soldier->setVisible(true);
    soldier->setOpacity(fadesIn ? 0 : 255);
    if (fadesIn)
        soldier->runAction(FadeIn::create(1.2f));
}

// Battles

std::vector<int> pickFallen(int figures, int troops, int dead)
{
    if (dead <= 0 || troops <= 0)
        return {};
    // The figures' share, rounded down: 100 dead of 400 fell 3 of 12 figures, and 10 dead fell
    // none. The wide type keeps the product from overflowing.
    long long count = static_cast<long long>(dead) * figures / troops;
    if (dead != troops && count == troops)
        count--;
    std::vector<int> all(figures);
    std::iota(all.begin(), all.end(), 0);
    // More dead than troops would give more than there are figures, hence the cap.
    return pickSome(all, static_cast<int>(std::min<long long>(count, figures)));
}

std::vector<int> pickSome(std::vector<int> entries, int count)
{
    while (!entries.empty() && std::ssize(entries) > count)
        entries.erase(entries.begin() + lrand48() % std::ssize(entries));
    return entries;
}

float deathInterval(int figures)
{
    // Six figures die 2 seconds apart, the last within the 14 seconds. The added one also avoids a
    // division by zero without figures.
    return 14.f / static_cast<float>(figures + 1);
}

void shootFromWall(Node* marchNode, const char* picture, const Point& wall)
{
    const Point from = wall + Point(20 - randomBelow(40), -randomBelow(20));
    // Scatters the hits around the march's head, from -99 to 100 across and from -79 to 80 in
    // height.
    const Point to(100 - randomBelow(200), 80 - randomBelow(160));
    if (Arrow* arrow = Arrow::create(marchNode, picture))
        arrow->attack(from, to, 2.1f);
}

Point wallOf(const MarchInfo& march, int kingdomId)
{
    using enum WorldCityType;
    Point wall = viewPointOf(MarchArmy::getStartIndex(march), kingdomId);
    if (isOneOf(march.targetType, {city, trebuchet, fortress, banner}))
        wall += toMiddleOfFour;
    else if (march.targetType == throne)
        wall = WorldController::getCrossPointAtCity(march, 1.1f);
    return wall - WorldController::getCrossPointAtCity(march, -1);
}

void putOutWarFire(unsigned index)
{
    if (WorldMapView* view = WorldMapView::instance())
        view->delBatchItem(BatchTagType::WarFire, index);
}
} // namespace MarchFigures
