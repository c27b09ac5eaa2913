#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

/** What one level of the time online gives. */
class TimeExInfo : public RefObject
{
public:
    TimeExInfo() = default;
    TimeExInfo(ValueArray* rewards, int ofLevel);

    int level = 0;
    CCSafeObject<ValueArray> reward;
};
