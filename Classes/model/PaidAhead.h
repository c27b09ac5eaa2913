#pragma once

#include "model/ResourceInfo.h"

/**
 * What orders have taken from the player before the server heard of them, counted since the game began. The
 * totals in a reply to something older don't know of it.
 */
inline ResourceInfo& paidAhead()
{
    static ResourceInfo sums;
    return sums;
}
