/*
 * Holds the rewards of the first purchase; the list is unset until `parse` has run.
 */
#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

class ValueDict;

/** What the first purchase gives. */
class FirstPayInfo : public RefObject
{
public:
    virtual bool init() { return true; }
    void parse(ValueDict* data);

    CCSafeObject<ValueArray> firstPayReward;
};
