#include "Bench.h"

#include "engine/director/Scheduler.h"

#include <vector>

namespace
{

class Building : public RefObject
{
public:
    void onTick(float) { ++ticks; }

    int ticks = 0;
};

} // namespace

// A grown city has some thousand countdowns, all of which tick on the second.
BENCH("10,000 timers due in one frame", 4)
{
    std::vector<Building> city(10000);
    for (Building& building : city)
        Scheduler::shared()->schedule(&Building::onTick, &building, 1);
    measure([] { Scheduler::shared()->tick(1); });
    for (Building& building : city)
        Scheduler::shared()->unscheduleAll(&building);
}
