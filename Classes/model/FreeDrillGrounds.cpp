/*
 * Compares the opened grounds with an effect's value: at 2, a second is free, a third isn't.
 */
#include "model/FreeDrillGrounds.h"

#include "Ext/CCCommonUtils.h"

bool FreeDrillGrounds::isNextFree()
{
    constexpr int freeGrounds = 55; // an effect
    return static_cast<float>(used) < CCCommonUtils::getEffectValueByNum(freeGrounds);
}
