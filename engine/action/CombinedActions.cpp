/*
 * Builds actions out of other actions and passes start, progress, stop and waiting on to them. A
 * parent receives its progress as a share of its whole duration, turns it into time or rounds, and
 * gives each part a share of its own. Parts that fall due get `update(1)` and then `stop()`; what
 * is still running at the end is stopped by the parent's `stop()`. The flags for started and
 * finished parts keep these calls paired, so `startWithTarget()` has to come before any update.
 * `RepeatForever` differs: it steps its round by seconds and restarts it.
 */
#include "engine/action/CombinedActions.h"

#include "engine/action/ActionManager.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"

#include <algorithm>

namespace
{
// An entry of another type becomes null here and is dropped by `toParts()`. A null array gives an
// empty list, hence an action without parts.
std::vector<FiniteTimeAction*> fromArray(const ValueArray* actions)
{
    std::vector<FiniteTimeAction*> list;
    if (!actions)
        return list;
    for (RefObject* object : *actions)
        list.push_back(dynamic_cast<FiniteTimeAction*>(object));
    return list;
}

std::vector<ActionPart> toParts(const std::vector<FiniteTimeAction*>& actions)
{
    std::vector<ActionPart> parts;
    parts.reserve(actions.size());
    for (FiniteTimeAction* action : actions)
    {
        if (action)
            parts.emplace_back(action);
    }
    return parts;
}

// Reverses each part but keeps their order; `Sequence::reverse()` turns the order round itself.
std::vector<FiniteTimeAction*> reversed(const std::vector<ActionPart>& parts)
{
    std::vector<FiniteTimeAction*> list;
    for (const ActionPart& part : parts)
        list.push_back(part->reverse());
    return list;
}

/** Nothing new begins for an action that has just been stopped from within. */
bool isStopped()
{
    return ActionManager::shared()->isCurrentRemoved();
}

/** A slow frame may hold many rounds of an endless action, but not endlessly many. */
constexpr int maxRoundsPerFrame = 100;
} // namespace

ActionPart::ActionPart(FiniteTimeAction* action) : m_action(action ? action : DelayTime::create(0)) {}

// `copy()` hands over a new object, which `adopt` takes without a further reference.
ActionPart::ActionPart(const ActionPart& other)
    : m_action(adopt(static_cast<FiniteTimeAction*>(other->copy())))
{
    if (m_action)
        return;
    LOG_WARN("an action that cannot be copied stands still in the copy");
    m_action = makeRef<DelayTime>(other->getDuration());
}

Sequence* Sequence::create(const std::vector<FiniteTimeAction*>& actions)
{
    return autoreleased(new Sequence(actions));
}

Sequence* Sequence::create(const ValueArray* actions)
{
    return create(fromArray(actions));
}

Sequence::Sequence(const std::vector<FiniteTimeAction*>& actions) : m_actions(toParts(actions))
{
    // Summed in double, so that many short parts do not pile up rounding errors.
    double duration = 0;
    for (const ActionPart& action : m_actions)
        duration += action->getDuration();
    setDuration(static_cast<float>(duration));
}

void Sequence::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    m_begin = 0;
    m_index = 0;
    m_started = false;
}

// Finishes all parts that are due, then updates the one in progress. With parts of 1 and 3
// seconds, a share of 0.5 is second 2: the first part is finished, `m_begin` becomes 1 and the
// second part gets (2 - 1) / 3, about 0.33.
void Sequence::update(float share)
{
    const double time = static_cast<double>(share) * getDuration();
    while (m_index < m_actions.size())
    {
        FiniteTimeAction* const action = m_actions[m_index].get();
        const double length = action->getDuration();
        // At the full share every remaining part is due, even if the summed lengths differ from
        // the duration by rounding.
        const bool isDue = share >= 1 || hasReached(time, m_begin + length);
        if (!m_started)
        {
            // After a stop from within, parts that are already due are still carried out, but one
            // that would go on into later frames is not begun.
            if (!isDue && isStopped())
                return;
            m_started = true;
            action->startWithTarget(getTarget());
        }
        if (!isDue)
        {
            // An easing can send the share back before `m_begin`. Finished parts are not reopened;
            // the current one just stays at its start.
            action->update(static_cast<float>(std::max(0.0, (time - m_begin) / length)));
            return;
        }
        action->update(1);
        action->stop();
        m_begin += length;
        ++m_index;
        m_started = false;
    }
}

void Sequence::stop()
{
    // After the last part `m_index` is past the end, but `m_started` is false then, so the index
    // is not used.
    if (m_started)
        m_actions[m_index]->stop();
    m_started = false;
    ActionInterval::stop();
}

ActionInterval* Sequence::reverse() const
{
    auto list = reversed(m_actions);
    std::reverse(list.begin(), list.end());
    return create(list);
}

void Sequence::setWaiting(bool waiting)
{
    for (const ActionPart& action : m_actions)
        action->setWaiting(waiting);
}

Spawn* Spawn::create(const std::vector<FiniteTimeAction*>& actions)
{
    return autoreleased(new Spawn(actions));
}

Spawn* Spawn::create(const ValueArray* actions)
{
    return create(fromArray(actions));
}

Spawn::Spawn(const std::vector<FiniteTimeAction*>& actions) : m_actions(toParts(actions))
{
    float longest = 0;
    for (const ActionPart& action : m_actions)
        longest = std::max(longest, action->getDuration());
    setDuration(longest);
}

void Spawn::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    m_finished.assign(m_actions.size(), false);
    for (const ActionPart& action : m_actions)
        action->startWithTarget(target);
}

// Each part runs on its own length. With parts of 1 and 2 seconds, a share of 0.75 is second 1.5:
// the first is finished and stopped, the second gets 0.75.
void Spawn::update(float share)
{
    const double time = static_cast<double>(share) * getDuration();
    for (size_t i = 0; i < m_actions.size(); ++i)
    {
        if (m_finished[i])
            continue;
        FiniteTimeAction* const action = m_actions[i].get();
        const float length = action->getDuration();
        // The duration was taken from the longest part, so an exact comparison finds it. Such a
        // part is not marked finished here; `Spawn::stop()` stops it.
        if (length > 0 && length == getDuration())
        {
            action->update(share); // unclamped, so that an easing can overshoot
        }
        else if (length > 0 && !hasReached(time, length))
        {
            action->update(static_cast<float>(time / length));
        }
        else
        {
            // Marked before the update, so that a `stop()` from within does not stop this part as
            // well.
            m_finished[i] = true;
            action->update(1);
            action->stop();
        }
    }
}

void Spawn::stop()
{
    for (size_t i = 0; i < m_actions.size(); ++i)
    {
        if (!m_finished[i])
            m_actions[i]->stop();
    }
    ActionInterval::stop();
}

ActionInterval* Spawn::reverse() const
{
    return create(reversed(m_actions));
}

void Spawn::setWaiting(bool waiting)
{
    for (const ActionPart& action : m_actions)
        action->setWaiting(waiting);
}

Repeat* Repeat::create(FiniteTimeAction* action, unsigned times)
{
    return autoreleased(new Repeat(action, times));
}

Repeat::Repeat(FiniteTimeAction* action, unsigned times) : m_action(action), m_times(times)
{
    setDuration(m_action->getDuration() * static_cast<float>(times));
}

void Repeat::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    m_done = 0;
    m_started = false;
}

// Counts in rounds instead of seconds: 4 times at a share of 0.625 is 2.5 rounds, so two are
// completed and the third gets 0.5. Each round starts the action afresh, which lets it read the
// node's state again.
void Repeat::update(float share)
{
    const double rounds = static_cast<double>(share) * m_times;
    FiniteTimeAction* const action = m_action.get();
    while (m_done < m_times)
    {
        const bool isDue = share >= 1 || hasReached(rounds, m_done + 1.0);
        if (!m_started)
        {
            if (!isDue && isStopped())
                return;
            m_started = true;
            action->startWithTarget(getTarget());
        }
        if (!isDue)
        {
            action->update(static_cast<float>(std::max(0.0, rounds - m_done)));
            return;
        }
        action->update(1);
        action->stop();
        ++m_done;
        m_started = false;
    }
}

void Repeat::stop()
{
    if (m_started)
        m_action->stop();
    m_started = false;
    ActionInterval::stop();
}

ActionInterval* Repeat::reverse() const
{
    return create(m_action->reverse(), m_times);
}

void Repeat::setWaiting(bool waiting)
{
    m_action->setWaiting(waiting);
}

RepeatForever* RepeatForever::create(ActionInterval* action)
{
    return autoreleased(new RepeatForever(action));
}

RepeatForever::RepeatForever(ActionInterval* action) : m_action(action)
{
    setDuration(m_action->getDuration());
}

void RepeatForever::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    action()->startWithTarget(target);
}

void RepeatForever::step(float seconds)
{
    ActionInterval* const round = action();
    round->step(seconds);
    for (int rounds = 0; rounds < maxRoundsPerFrame && round->isDone() && !isStopped(); ++rounds)
    {
        // The time beyond the round's end goes to the next one, so the rhythm does not drift with
        // the frame rate. A round of 1 second that has reached 1.2 passes on 0.2.
        const double over = round->getElapsed() - round->getDuration();
        round->stop();
        round->startWithTarget(getTarget());
        // A round without length would be done again at once and use up all rounds allowed in a
        // frame.
        if (round->getDuration() <= 0)
            return; // one round a frame
        round->step(0);
        if (over > 0 && !isStopped())
            round->step(static_cast<float>(over));
    }
}

// Serves a parent that drives this action by share; `step()` goes to the round directly.
void RepeatForever::update(float share)
{
    action()->update(share);
}

void RepeatForever::stop()
{
    action()->stop();
    ActionInterval::stop();
}

ActionInterval* RepeatForever::reverse() const
{
    return create(action()->reverse());
}

void RepeatForever::setWaiting(bool waiting)
{
    m_action->setWaiting(waiting);
}
