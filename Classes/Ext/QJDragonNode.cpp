/*
 * Picks and plays a march's dragon and places it behind the march's head. init works out the
 * offset once from the route and the column's length; countAndSetPos adds it to the head's place,
 * and spread takes most of it back before attacking. setSpineState chooses the animation by state
 * and direction and loads the files.
 */
#include "Ext/QJDragonNode.h"

#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/MarchArmy.h"
#include "scene/world/WorldMapView.h"

#include <cmath>

static constexpr Point acrossFourTiles{0, 64}; // to the middle of what covers them

QJDragonNode* QJDragonNode::create(MarchInfo& march)
{
    auto* dragon = new QJDragonNode(march);
    // Comes before init, so that a dragon whose init fails is still released.
    dragon->autorelease();
    return dragon->init() ? dragon : nullptr;
}

bool QJDragonNode::init()
{
    if (!QJMarchSkeletonNode::init())
        return false;
    const WorldMapView* view = WorldMapView::instance();
    // Without a map the dragon is still made, but its offset is not worked out.
    if (!view || !view->m_map)
        return true;
    const auto placeOf = [&](unsigned index) {
        return view->m_map->getViewPointByTilePoint(WorldController::getPointByIndex(index),
                                                    m_march->serverId);
    };
    const Point target = placeOf(MarchArmy::getEndIndex(*m_march)) + acrossFourTiles;
    Point start = placeOf(MarchArmy::getStartIndex(*m_march));
    if (WorldController::getInstance()->isFourGrid(m_march->targetType))
        start += acrossFourTiles;
    const Point way = start - target;
    // With way (300, 400) and a troopLength of 100 the factor is 50 / 500, so the offset is (30,
    // 40). Equal places give no direction and would divide by zero.
    if (const float length = std::hypot(way.x, way.y); length > 0)
        setOffPoint(way * (m_march->troopLength * 0.5f / length));
    return true;
}

std::string QJDragonNode::getJsonPath() const
{
    return WorldController::getInstance()->dragonDynamicResUrl(*m_march, "json");
}

std::string QJDragonNode::getAtlasPath() const
{
    return WorldController::getInstance()->dragonDynamicResUrl(*m_march, "atlas");
}

bool QJDragonNode::isSkeExit() const
{
    return WorldController::getInstance()->dragonDynamicIsExit(*m_march, "json");
}

bool QJDragonNode::isSkeTextureExit() const
{
    return WorldController::getInstance()->dragonDynamicIsExit(*m_march, "atlas");
}

QJSkeletonAnimation* QJDragonNode::setSpineState(int state, int direction, bool loop, CallAction* callback,
                                                 int loopCount)
{
    m_state = state;
    m_direction = direction;
    // Another state keeps the last animation name.
    if (state == SpineState::attack)
        m_animationName = "gj_" + SpineDirection::suffix(direction);
    else if (state == SpineState::death)
        m_animationName = "sw";
    else if (state == SpineState::idle)
        m_animationName = "dj_" + SpineDirection::suffix(direction);
    if (findAnimation(getJsonPath(), getAtlasPath()))
    {
        play(m_animationName, loop, 1, callback, loopCount);
        // Each call that finds its files fades the dragon in again from nothing, over three
        // seconds.
        runFadeIn(m_animation);
    }
    return m_animation;
}

void QJDragonNode::runFadeIn(Node* node)
{
    node->asColored()->setOpacity(0);
    node->runAction(FadeIn::create(3));
}

void QJDragonNode::attack()
{
    setSpineState(SpineState::attack, m_direction, true, nullptr, 1);
}

void QJDragonNode::spread()
{
    // An offset of (30, 40) moves the dragon by (-24, -32), leaving a fifth of the gap; attack
    // follows when the move is over.
    runAction(Sequence::create(MoveBy::create(0.22f, getOffPoint() * -0.8f),
                               VoidCallback::create(this, &QJDragonNode::attack)));
}

void QJDragonNode::countAndSetPos(const Point& marchHead)
{
    setPosition(marchHead + getOffPoint());
}
