/*
 * Writes an age as whole days, hours or minutes, rounded down.
 */
#include "view/shapes/TimeAgo.h"

#include "controller/LocalController.h"

#include <algorithm>

std::string timeAgo(int seconds)
{
    constexpr int minute = 60;
    constexpr int hour = 60 * minute;
    constexpr int day = 24 * hour;
    const auto ago = [](int count, const char* unit)
    { return std::to_string(count) + localText(unit) + " " + localText("105593"); };
    if (seconds >= day)
        return ago(seconds / day, "105592");
    if (seconds >= hour)
        return ago(seconds / hour, "105591");
    // 30 / 60 is 0 and -120 / 60 is -2; both are raised to 1.
    return ago(std::max(seconds / minute, 1), "105590");
}
