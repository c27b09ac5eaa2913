/*
 * Calls per-frame updates and timers from one clock, which tick moves on. A target's registrations
 * form a chain found through a map, while two lists keep the order of scheduling. tick collects
 * the due timers, runs the updates by priority, then calls the timers in order of due time.
 * Callbacks may schedule, pause or remove anything: a removed registration merely loses its target
 * and is deleted at the end of a tick, so pointers and indices held during the frame stay valid.
 */
#include "engine/director/Scheduler.h"

#include "engine/base/GLThread.h"
#include "engine/base/Ref.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>
#include <vector>

namespace
{
/** Times are compared in whole microseconds, so that ten times 0.1 s is 1 s. */
using Microseconds = long long;

Microseconds microseconds(double seconds)
{
    // The cap keeps the result at 1e15 or less, which a long long holds with room to spare for
    // sums.
    constexpr double longest = 1e9;
    return seconds > 0 ? std::llround(std::min(seconds, longest) * 1e6) : 0;
}

/** One selector at intervals, or the per-frame update of one target. */
struct Registration
{
    RefObject* target = nullptr;  // null: removed
    Registration* next = nullptr; // of the same target
    TimerHandler handler;         // empty: the per-frame update
    int priority = 0;
    bool retains = false;
    bool paused = false;
    bool delayed = false; // its first call waits for the delay
    // Calls that follow the next one: 2 means three in all.
    unsigned callsLeft = 0;
    Microseconds interval = 0;
    Microseconds base = 0; // when the current interval began
    Microseconds due = 0;
    double lastCall = 0;
    double pausedAt = 0;
};
} // namespace

struct Scheduler::State
{
    // The sum of the ticks' seconds, so it stands still while nobody calls tick.
    double now = 0;
    // The first registration of each target, the rest hang on next; a target without any has no
    // entry.
    std::unordered_map<RefObject*, Registration*> targets;
    // In the order of scheduling; what is removed stays as a gap until the frame is over.
    std::vector<Registration*> updates;
    std::vector<Registration*> timers;
    std::vector<Registration*> updatesOfFrame;
    // Due time and index into timers, so equal times sort in the order of scheduling.
    std::vector<std::pair<Microseconds, size_t>> due;
    bool updatesUnsorted = false;
    bool gaps = false;
    bool ticking = false;

    static State& get() { return *Scheduler::shared()->m_state; }
    static void forget(RefObject* dying) { get().removeAll(dying, false); }
    static const Registrations& marks()
    {
        static const Registrations made(forget);
        return made;
    }

    Registration* find(TimerHandler handler, RefObject* target) const
    {
        const auto found = targets.find(target);
        Registration* one = found == targets.end() ? nullptr : found->second;
        // An empty handler finds the per-frame update, as that is stored without one.
        while (one && one->handler != handler)
            one = one->next;
        return one;
    }

    Registration* add(TimerHandler handler, RefObject* target, bool paused, Holding holding)
    {
        auto* made = new Registration;
        made->target = target;
        made->handler = handler;
        made->paused = paused;
        made->lastCall = made->pausedAt = now;
        made->retains = holding == retaining;
        if (made->retains)
            target->retain();
        Registration*& first = targets[target];
        // Marked with its first registration and unmarked with its last, so that forget runs for a
        // target that dies while still registered.
        if (!first)
            marks().mark(target);
        made->next = first;
        first = made;
        return made;
    }

    /** Its target may end with it. */
    void remove(Registration* gone)
    {
        RefObject* target = gone->target;
        const auto found = targets.find(target);
        if (found->second == gone && !gone->next)
        {
            targets.erase(found);
            marks().unmark(target);
        }
        else
        {
            Registration** link = &found->second;
            while (*link != gone)
                link = &(*link)->next;
            *link = gone->next;
        }
        // Not deleted here, since the running frame may still hold a pointer to it; closeGaps does
        // that.
        gone->target = nullptr;
        gaps = true;
        // Comes last, when map and chain no longer mention the target, as this may destroy it.
        if (gone->retains)
            target->release();
    }

    void removeAll(RefObject* target, bool release)
    {
        const auto found = targets.find(target);
        if (found == targets.end())
            return;
        int references = 0;
        for (Registration* one = found->second; one; one = one->next)
        {
            // Counted now and released after everything is detached, since the last release may
            // destroy the target. For a dying target, forget passes false and nothing is released.
            references += one->retains;
            one->target = nullptr;
        }
        targets.erase(found);
        marks().unmark(target);
        gaps = true;
        while (release && references-- > 0)
            target->release();
    }

    void pause(Registration* one)
    {
        if (one->paused)
            return;
        one->paused = true;
        one->pausedAt = now;
    }

    void resume(Registration* one)
    {
        if (!one->paused)
            return;
        one->paused = false;
        // Shifting the times by the pause keeps the remaining wait: due at 5, paused at 3 and
        // resumed at 10, a timer becomes due at 12, still 2 seconds away.
        const double pause = now - one->pausedAt;
        one->lastCall += pause;
        one->base += microseconds(pause);
        one->due += microseconds(pause);
    }

    void callUpdates(float seconds)
    {
        if (updatesUnsorted)
        {
            // Lower priorities run first; a stable sort leaves equal ones in the order in which
            // they stood.
            std::stable_sort(updates.begin(), updates.end(),
                             [](const Registration* a, const Registration* b)
                             { return a->priority < b->priority; });
            updatesUnsorted = false;
        }
        // An update may schedule another, which would invalidate a loop over updates itself. The
        // new one starts with the next frame.
        updatesOfFrame = updates;
        for (const Registration* one : updatesOfFrame)
        {
            // An earlier update of this frame may have removed or paused this one.
            if (!one->target || one->paused)
                continue;
            const KeepAlive target(one->target);
            one->target->update(seconds);
        }
    }

    void collectDue(Microseconds time)
    {
        due.clear();
        for (size_t index = 0; index < timers.size(); ++index)
        {
            const Registration* one = timers[index];
            if (one->due <= time && one->target && !one->paused)
                due.emplace_back(one->due, index);
        }
        if (!std::is_sorted(due.begin(), due.end())) // a thousand countdowns mostly are
            std::sort(due.begin(), due.end());
    }

    void call(Registration* timer, Microseconds time)
    {
        RefObject* target = timer->target;
        // Removing the timer below may release the target, which the handler still needs.
        const KeepAlive kept(target);
        const TimerHandler handler = timer->handler;
        // The time really passed since the last call, or since scheduling for the first one, and
        // thus not always the interval.
        const float elapsed = static_cast<float>(now - timer->lastCall);
        timer->lastCall = now;
        timer->delayed = false;
        if (timer->callsLeft == 0)
        {
            // Over before its last call, which may schedule it anew.
            remove(timer);
        }
        else
        {
            if (timer->callsLeft != forever)
                --timer->callsLeft;
            // Calls that a long frame missed are dropped, the rhythm stays.
            const Microseconds late = time - timer->due;
            // With interval 1, due 3 and time 5.5, the timer is 2.5 late: base becomes 5 and the
            // next call is due at 6. Interval 0 is handled apart, as the remainder would divide by
            // zero; such a timer is due again in the next frame.
            const bool missedSome = late >= timer->interval;
            timer->base =
                timer->interval == 0 ? time : timer->due + (missedSome ? late - late % timer->interval : 0);
            timer->due = timer->base + timer->interval;
        }
        handler(target, elapsed);
    }

    void closeGaps()
    {
        if (!gaps)
            return;
        gaps = false;
        for (auto* list : {&updates, &timers})
        {
            std::erase_if(*list,
                          [](Registration* one)
                          {
                              if (one->target)
                                  return false;
                              delete one;
                              return true;
                          });
        }
    }
};

Scheduler::Scheduler() : m_state(new State) {}

Scheduler::~Scheduler()
{
    delete m_state;
}

Scheduler* Scheduler::shared()
{
    static auto* made = new Scheduler;
    return made;
}

void Scheduler::schedule(TimerHandler handler, RefObject* target, float interval, unsigned repeat,
                         float delay, bool paused, Holding holding)
{
    if (!handler || !target)
        return;
    State& state = *m_state;
    if (Registration* known = state.find(handler, target))
    {
        // Scheduling a known timer again changes its interval and ignores the other arguments. The
        // new interval counts from the current base: begun at 10 and changed from 2 to 5, it is
        // due at 15 instead of 12. A delay still running is left to end as planned.
        known->interval = microseconds(interval);
        if (!known->delayed)
            known->due = known->base + known->interval;
        return;
    }
    Registration* timer = state.add(handler, target, paused, holding);
    timer->callsLeft = repeat;
    timer->interval = microseconds(interval);
    timer->base = microseconds(state.now);
    timer->delayed = delay > 0;
    // A delay replaces the first interval: with delay 3 and interval 1 the calls fall 3, 4 and 5
    // seconds from now.
    timer->due = timer->base + (timer->delayed ? microseconds(delay) : timer->interval);
    state.timers.push_back(timer);
}

void Scheduler::scheduleOnce(TimerHandler handler, RefObject* target, float delay)
{
    if (!target)
        return;
    if (GLThread::isCurrent())
    {
        schedule(handler, target, 0, 0, delay);
        return;
    }
    // The posted function holds the target until it runs, and the delay counts from then.
    GLThread::post([this, handler, target = Ref<RefObject>(target), delay]
                   { schedule(handler, target, 0, 0, delay); });
}

void Scheduler::scheduleUpdate(RefObject* target, int priority, bool paused, Holding holding)
{
    if (!target)
        return;
    // For a target that already has its update, just the priority changes; paused and holding are
    // ignored.
    Registration* one = m_state->find(nullptr, target);
    if (!one)
    {
        one = m_state->add(nullptr, target, paused, holding);
        m_state->updates.push_back(one);
    }
    one->priority = priority;
    m_state->updatesUnsorted = true;
}

void Scheduler::unschedule(TimerHandler handler, RefObject* target)
{
    // An empty handler would find the per-frame update and remove that instead.
    if (!handler)
        return;
    if (Registration* one = m_state->find(handler, target))
        m_state->remove(one);
}

void Scheduler::unscheduleUpdate(RefObject* target)
{
    if (Registration* one = m_state->find(nullptr, target))
        m_state->remove(one);
}

void Scheduler::unscheduleAll(RefObject* target)
{
    m_state->removeAll(target, true);
}

bool Scheduler::isScheduled(TimerHandler handler, RefObject* target) const
{
    return handler && m_state->find(handler, target);
}

void Scheduler::pauseTarget(RefObject* target)
{
    const auto found = m_state->targets.find(target);
    // Reaches what is registered now; something scheduled later starts paused only if its caller
    // asks for it.
    for (Registration* one = found == m_state->targets.end() ? nullptr : found->second; one; one = one->next)
        m_state->pause(one);
}

void Scheduler::resumeTarget(RefObject* target)
{
    const auto found = m_state->targets.find(target);
    for (Registration* one = found == m_state->targets.end() ? nullptr : found->second; one; one = one->next)
        m_state->resume(one);
}

bool Scheduler::isTargetPaused(RefObject* target) const
{
    const auto found = m_state->targets.find(target);
    for (const Registration* one = found == m_state->targets.end() ? nullptr : found->second; one;
         one = one->next)
    {
        // One paused registration is enough, even when others of the target run.
        if (one->paused)
            return true;
    }
    return false;
}

int Scheduler::countTimers() const
{
    int count = 0;
    for (const auto& [target, first] : m_state->targets)
    {
        for (const Registration* one = first; one; one = one->next)
            ++count;
    }
    return count;
}

void Scheduler::tick(float seconds)
{
    State& state = *m_state;
    // A callback that ticks again is ignored, as a nested run would overwrite the lists this one
    // is walking through.
    if (state.ticking)
        return;
    state.ticking = true;
    // Negative time does not turn the clock back.
    state.now += std::max(seconds, 0.0f);
    const Microseconds time = microseconds(state.now);
    // Timers that start from here on wait for the next frame.
    state.collectDue(time);
    state.callUpdates(seconds);
    for (const auto& [dueTime, index] : state.due)
    {
        Registration* timer = state.timers[index];
        // Checked again, because updates and earlier timers of this frame may have removed, paused
        // or postponed it.
        if (timer->target && !timer->paused && timer->due <= time)
            state.call(timer, time);
    }
    state.ticking = false;
    state.closeGaps();
}
