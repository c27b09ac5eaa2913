/*
 * Flies a ball of fire with a ribbon trail along a curve between two points. An empty head node
 * does the moving, and update copies its position to the trail and, one step later, to the fire.
 * create puts the nodes in place and starts the updates, but the ball moves only once attack is
 * called.
 */
#include "scene/world/MotionStreak.h"

#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Scheduler.h"

MotionStreak* MotionStreak::create(Node* parent, const Point& from, const Point& to)
{
    if (!parent)
        return nullptr;
    MotionStreak* ball = autoreleased(new MotionStreak);
    // Has to be set before init, which places the nodes at its start.
    ball->m_flight = {from, to};
    ball->init(parent);
    return ball;
}

void MotionStreak::init(Node* parent)
{
    m_lastPosition = m_flight.start;
    m_head = Node::create();
    m_fire = Node::create();
    for (Node* node : {m_head, m_fire})
    {
        node->setPosition(m_flight.start);
        parent->addChild(node, 0);
    }
    m_trail = RibbonTrail::create(0.8f, 50, 26, {255, 255, 255}, "tuowei.png");
    // The ribbon may be missing; the ball then flies without it.
    if (m_trail)
    {
        m_trail->setPosition(m_flight.start);
        parent->addChild(m_trail, Flight::z);
    }
    Scheduler::shared()->scheduleUpdate(this);
}

void MotionStreak::attack(float pause)
{
    m_head->runAction(getAction(pause));
    addParticle();
    update(0);
}

FiniteTimeAction* MotionStreak::getAction(float pause)
{
    const BezierPoints curve = {m_flight.start, m_flight.start + m_flight.bend(160), m_flight.end};
    // After the pause the flight takes 0.75 seconds. The fire goes first and the head removes
    // itself last, as it is the node that runs this sequence.
    return Sequence::create(DelayTime::create(pause), BezierTo::create(0.75f, curve),
                            VoidCallback::create(this, &MotionStreak::rmParticle), RemoveSelf::create());
}

void MotionStreak::addParticle()
{
    for (int i = 1; i <= 3; i++)
        Flight::addFire(m_fire, "jineng_", i);
}

void MotionStreak::rmParticle()
{
    m_fire->removeFromParent();
}

void MotionStreak::update(float /*seconds*/)
{
    // The fire takes the old position before it is renewed, so it follows one step behind: with
    // the head moved from A to B, the trail is at B and the fire at A.
    m_fire->setPosition(m_lastPosition);
    m_lastPosition = m_head->getPosition();
    if (m_trail)
        m_trail->setPosition(m_lastPosition);
    if (Flight::isOver(m_head))
        Scheduler::shared()->unscheduleUpdate(this);
}
