/*
 * Throws a sea monster's rock as an invisible node that carries the path while its fires copy its
 * position every frame. After a pause and the flight comes the explosion at the target, and 0.6
 * seconds later the node and its fires are removed.
 */
#include "scene/world/RockSeaMonsterAni.h"

#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/particle/ParticleSystem.h"

RockSeaMonsterAni* RockSeaMonsterAni::create(Node* parent, int kind)
{
    if (!parent)
        return nullptr;
    RockSeaMonsterAni* rock = autoreleased(new RockSeaMonsterAni);
    rock->init(parent, kind);
    return rock;
}

void RockSeaMonsterAni::init(Node* parent, int kind)
{
    int number = 1;
    // The parent holds the fires, and one of them can vanish before the rock does. The weak
    // references then turn null, hence the checks before each use.
    for (WeakNode& fire : m_fires)
        fire = Flight::addFire(parent, kind == 2 ? "jineng_" : "huoqiu1_", number++);
    parent->addChild(this, 0);
    scheduleUpdate();
}

float RockSeaMonsterAni::attack(const Point& from, const Point& to, float pause, float fireScale)
{
    m_flight = {from, to};
    setPosition(from);
    for (const WeakNode& fire : m_fires)
    {
        if (!fire)
            continue;
        fire->setPosition(from);
        fire->setScale(0.8f * fireScale);
    }
    const float time = m_flight.lobSecondsAt(50);
    runAction(Sequence::create(DelayTime::create(pause), m_flight.lob(time, 60),
                               VoidCallback::create(this, &RockSeaMonsterAni::baozha),
                               DelayTime::create(0.6f),
                               VoidCallback::create(this, &RockSeaMonsterAni::removeRockNode)));
    // Neither the pause before the flight nor the 0.6 seconds after it is counted.
    return time;
}

void RockSeaMonsterAni::update(float /*seconds*/)
{
    // Once the first fire is gone, the others are no longer moved either.
    if (!m_fires.front())
        return;
    for (const WeakNode& fire : m_fires)
        if (fire)
            fire->setPosition(getPosition());
}

void RockSeaMonsterAni::baozha()
{
    if (!getParent())
        return;
    for (int i = 1; i <= 5; i++)
        if (ParticleSystem* burst = Flight::addFire(getParent(), "baodian_", i, 0))
        {
            burst->setPosition(m_flight.end);
            // Nothing here keeps hold of the bursts, so they have to remove themselves when they
            // have burnt out.
            burst->setAutoRemoveOnFinish(true);
        }
}

void RockSeaMonsterAni::removeRockNode()
{
    // The fires are siblings of this node, not children, so removing the node alone would leave
    // them burning on the map.
    for (const WeakNode& fire : m_fires)
        if (fire)
            fire->removeFromParent();
    removeFromParent();
}
