/*
 * Gathers the rewards in a list of its own, which stays empty for null.
 */
#include "model/TimeExInfo.h"

TimeExInfo::TimeExInfo(ValueArray* rewards, int ofLevel) : level(ofLevel), reward(ValueArray::create())
{
    if (rewards)
        reward->addAll(rewards);
}
