#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <string>

class ValueDict;

/** A reward box of the day. */
class DailyActiveBoxInfo : public RefObject
{
public:
    enum State
    {
        closed = 0,
        claimable = 1,
        claimed = 2
    };

    void initData(ValueDict* box) { updateData(box); }
    void initData(const std::string& id);
    /** Takes the keys that are there. */
    void updateData(ValueDict* box);

    int state = closed;
    int point = 0;                                        // that it needs
    CCSafeObject<ValueArray> info = ValueArray::create(); // its rewards
};
