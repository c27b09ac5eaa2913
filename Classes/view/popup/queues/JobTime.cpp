/*
 * Turns the start and end of a queue's job into seconds left and in total, and these into a
 * fraction.
 */
#include "view/popup/queues/JobTime.h"

#include "Ext/Everyday.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"

#include <algorithm>

JobTime JobTime::of(QueueInfo& job)
{
    const int now = worldTime();
    if (job.startTime == 0)
        job.startTime = now;
    if (job.updateTime <= 0)
        return {};
    return {std::max(static_cast<int>(job.updateTime - now), 0),
            std::max(static_cast<int>(job.updateTime - job.startTime), 1)};
}

float JobTime::done() const
{
    // 30 seconds left of 120 give 0.75.
    return 1 - std::min(static_cast<float>(left) / static_cast<float>(total), 1.f);
}
