/*
 * Gives the device's time until stopAt is called, then two held times that pass moves together.
 * The wall clock and the steady clock are held apart, since only the first has a date.
 */
#include "engine/base/Clock.h"

#include <atomic>
#include <chrono>
#include <cmath>

namespace
{
std::atomic<bool> stopped{false};
std::atomic<double> heldTime{0};
std::atomic<double> heldRunning{0};

template <class DeviceClock>
double secondsOf()
{
    return std::chrono::duration<double>(DeviceClock::now().time_since_epoch()).count();
}
} // namespace

double Clock::now()
{
    return stopped ? heldTime.load() : secondsOf<std::chrono::system_clock>();
}

long long Clock::milliseconds()
{
    // Rounded: 0.1 s more of a held time must not read 99 ms.
    return std::llround(now() * 1000);
}

double Clock::running()
{
    return stopped ? heldRunning.load() : secondsOf<std::chrono::steady_clock>();
}

void Clock::stopAt(double secondsSince1970)
{
    // Taken before stopped is set, so running goes on from the steady clock's reading; a clock
    // already stopped keeps its held one.
    heldRunning = running();
    heldTime = secondsSince1970;
    stopped = true;
}

void Clock::pass(double seconds)
{
    heldTime = heldTime + seconds;
    heldRunning = heldRunning + seconds;
}

void Clock::start()
{
    stopped = false;
}
