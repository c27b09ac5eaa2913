#pragma once

#include <limits>

/** The drill grounds that research lets the player open without gold. */
struct FreeDrillGrounds
{
    /** So many he has opened; none is free until the server tells it. */
    static constexpr int untold = std::numeric_limits<int>::max();
    static inline int used = untold;

    static bool isNextFree();
};
