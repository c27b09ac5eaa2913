/*
 * Throws a burning rock across the world map. Each attack method calls aim to record the flight
 * and put the rock at its start, then runs one sequence of actions on it: a wait, the flight and
 * the removal, with rubble before the removal for throws at a tile. Meanwhile the scheduler calls
 * update, which turns the rock along its path and stops the calls once the flight is over.
 */
#include "scene/world/RockAni.h"

#include "Ext/CCMathUtils.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Scheduler.h"
#include "scene/world/WorldMapView.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr int trebuchetHit = 4;

BatchTagType rubbleOf(int hitKind)
{
    // A kind without a case of its own, 1 included, gets the first sort of rubble.
    switch (hitKind)
    {
    case 2:
        return BatchTagType::CityCollapse2;
    case 3:
        return BatchTagType::CityCollapse3;
    case trebuchetHit:
        return BatchTagType::DirectionalCollapse;
    default:
        return BatchTagType::CityCollapse1;
    }
}
} // namespace

RockAni* RockAni::create(Node* parent)
{
    if (!parent)
        return nullptr;
    RockAni* rock = autoreleased(new RockAni);
    rock->init(parent);
    return rock;
}

void RockAni::init(Node* parent)
{
    m_rock = Node::create();
    for (int i = 1; i <= 3; i++)
        Flight::addFire(m_rock, "huoqiu_", i);
    parent->addChild(m_rock, Flight::z);
    Scheduler::shared()->scheduleUpdate(this);
}

void RockAni::aim(const Point& from, const Point& to, unsigned tileIndex, int hitKind)
{
    m_flight = {from, to};
    m_tileIndex = tileIndex;
    m_hitKind = hitKind;
    // Without this the first turn would be reckoned from wherever the last position stood before,
    // not from the start of the flight.
    m_lastPosition = from;
    m_rock->setPosition(from);
}

FiniteTimeAction* RockAni::landing()
{
    // The rubble has to come first, since removing the rock also ends the actions that run on it.
    return Sequence::create(ObjectCallback::create(this, &RockAni::addParitcle), RemoveSelf::create());
}

void RockAni::attack(const Point& from, const Point& to, float arrival, unsigned tileIndex, int hitKind,
                     bool waits)
{
    aim(from, to, tileIndex, hitKind);
    const float time = m_flight.lobSecondsAt(250);
    const float scale = hitKind == trebuchetHit ? 1.2f : 0.5f;
    auto* flight = Spawn::create(Flight::swell(m_rock, time, scale), m_flight.lob(time, 160));
    // The wait is what remains of the arrival time after the flight. With an arrival in 3 seconds
    // and a flight of 1.2 the rock waits 1.8; if the flight takes longer than that, it starts at
    // once.
    const float pause = waits ? std::max(arrival - time, 0.f) : 0;
    m_rock->runAction(Sequence::create(DelayTime::create(pause), flight, landing()));
}

void RockAni::attack2(const Point& from, const Point& to, unsigned tileIndex, int hitKind, int style)
{
    aim(from, to, tileIndex, hitKind);
    m_rock->setVisible(false);
    const float distance = std::trunc(from.distance(to));
    // The rock covers 350 units a second within limits: 140 units take 0.4 seconds, while 700
    // would take 2 and are cut to 0.8.
    const float time = std::clamp(distance / 350, 0.2f, 0.8f);
    const float bow = std::trunc(distance / 4);
    FiniteTimeAction* flight = MoveTo::create(time, to);
    // The bow rises by a quarter of the distance. For 700 units the control points lie 175 inward
    // and 175 up from either end.
    if (style == 2 || style == 4)
        flight = BezierTo::create(time, {from + Point(bow, bow), to + Point(-bow, bow), to});
    m_rock->runAction(Sequence::create(
        DelayTime::create(1.5f), VoidCallback::create(this, &RockAni::setSockVisible), flight, landing()));
}

float RockAni::attackSeaMonster(const Point& from, const Point& to, int hitKind, float pause)
{
    // The tile index is a mere filler here: the sequence below leaves out landing, so no rubble is
    // placed.
    aim(from, to, 0, hitKind);
    const float time = m_flight.lobSecondsAt(250);
    auto* flight = Spawn::create(Flight::swell(m_rock, time, 0.2f), m_flight.lob(time, 60));
    m_rock->runAction(Sequence::create(DelayTime::create(pause), flight, RemoveSelf::create()));
    // The pause is not included.
    return time;
}

void RockAni::addParitcle(RefObject*)
{
    WorldMapView* view = WorldMapView::instance();
    if (!view)
        return;
    // Rubble of the same kind from an earlier hit goes first, so repeated hits do not pile up on
    // one tile.
    view->delBatchItem(rubbleOf(m_hitKind), m_tileIndex);
    view->addBatchItem(rubbleOf(m_hitKind), m_tileIndex);
}

void RockAni::update(float /*seconds*/)
{
    // The direction comes from the step since the last frame, so the old position may be
    // overwritten only after this.
    m_rock->setRotation(180 - CCMathUtils::getAngle(m_lastPosition, m_rock->getPosition()));
    m_lastPosition = m_rock->getPosition();
    if (Flight::isOver(m_rock))
        Scheduler::shared()->unscheduleUpdate(this);
}
