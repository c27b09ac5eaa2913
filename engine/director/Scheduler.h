#pragma once

#include "engine/base/Handler.h"

#include <climits>

/**
 * Calls objects every frame, or member functions at intervals. GL thread only, but `scheduleOnce` may come
 * from any thread.
 *
 * - Repeat count n gives n + 1 calls. The first comes after the delay, or after one interval when there is no
 *   delay; interval 0 means every frame, from the next one on.
 * - Scheduling what is already scheduled keeps the one timer and only changes its interval.
 * - Calls due in one frame run in the order of their due times, equal ones in the order of scheduling.
 * - A registration keeps its target alive unless it is weak. The death of any object ends its registrations.
 * - Timers may be added, changed and removed inside any call; what was removed gets no further call.
 */
class Scheduler : public RefObject
{
public:
    static constexpr unsigned forever = UINT_MAX;
    enum Holding
    {
        retaining,
        weak
    };

    static Scheduler* shared();

    void schedule(TimerHandler handler, RefObject* target, float interval, unsigned repeat = forever,
                  float delay = 0, bool paused = false, Holding holding = retaining);
    /** One call on the next frame, or after the delay; from any thread. */
    void scheduleOnce(TimerHandler handler, RefObject* target, float delay = 0);
    /** `target->update` each frame, lower priority numbers first. */
    void scheduleUpdate(RefObject* target, int priority = 0, bool paused = false,
                        Holding holding = retaining);

    void unschedule(TimerHandler handler, RefObject* target);
    void unscheduleUpdate(RefObject* target);
    void unscheduleAll(RefObject* target);
    bool isScheduled(TimerHandler handler, RefObject* target) const;

    void pauseTarget(RefObject* target);
    void resumeTarget(RefObject* target);
    bool isTargetPaused(RefObject* target) const;
    int countTimers() const;

    /** One frame; called by the director. */
    void tick(float seconds);

private:
    Scheduler();
    ~Scheduler() override;
    struct State;
    State* m_state;
};
