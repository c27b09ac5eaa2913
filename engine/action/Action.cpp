/*
 * Supplies the default stepping and reversal of instant and interval actions, turning the time of
 * frames into the share that `update` receives.
 */
#include "engine/action/Action.h"

#include "engine/action/IntervalActions.h"

FiniteTimeAction* FiniteTimeAction::reverse() const
{
    return DelayTime::create(getDuration());
}

void ActionInstant::step(float /*seconds*/)
{
    update(1);
}

FiniteTimeAction* ActionInstant::reverse() const
{
    auto* same = static_cast<FiniteTimeAction*>(copy());
    return same ? autoreleased(same) : FiniteTimeAction::reverse();
}

bool ActionInterval::initWithDuration(float duration)
{
    setDuration(duration);
    return true;
}

void ActionInterval::startWithTarget(Node* target)
{
    FiniteTimeAction::startWithTarget(target);
    m_elapsed = -1;
}

void ActionInterval::step(float seconds)
{
    m_elapsed = m_elapsed < 0 ? 0 : m_elapsed + seconds;
    // With a duration of 0 the first step is already done: `update` gets 1 and nothing is divided
    // by 0.
    update(isDone() ? 1 : static_cast<float>(m_elapsed / getDuration()));
}

ActionInterval* ActionInterval::reverse() const
{
    return DelayTime::create(getDuration());
}
