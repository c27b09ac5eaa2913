#include "Ext/CCShake.h"

#include "engine/node/Node.h"

#include <cstdlib>

namespace
{
/** From -strength up to, but not including, strength. */
float jitter(float strength)
{
    const double share = lrand48() / 2147483648.0;
    return static_cast<float>(strength * (2 * share - 1));
}
} // namespace

CCShake* CCShake::create(float duration, float strength)
{
    return createWithStrength(duration, strength, strength);
}

CCShake* CCShake::createWithStrength(float duration, float strengthX, float strengthY)
{
    return createWith<CCShake>(&CCShake::initWithDuration, duration, strengthX, strengthY);
}

bool CCShake::initWithDuration(float duration, float strengthX, float strengthY)
{
    m_strengthX = strengthX;
    m_strengthY = strengthY;
    return ActionInterval::initWithDuration(duration);
}

void CCShake::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    m_start = target->getPosition();
}

void CCShake::update(float share)
{
    const float x = jitter(m_strengthX);
    const float y = jitter(m_strengthY);
    getTarget()->setPosition(m_start + Point(x, y) * share);
}

void CCShake::stop()
{
    getTarget()->setPosition(m_start);
    ActionInterval::stop();
}
