#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

class ValueDict;

/** What a day of the port's sign-in gives. */
class DailyRwdInfo : public RefObject
{
public:
    DailyRwdInfo() = default;
    explicit DailyRwdInfo(ValueDict* entry);

    int day = 0;
    int showDay = 0;
    int multiple = 0;
    int vipMultiple = 0;
    CCSafeObject<ValueArray> reward;
    CCSafeObject<ValueArray> vipReward;
};
