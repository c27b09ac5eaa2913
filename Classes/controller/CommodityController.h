#pragma once

#include "engine/base/RefObject.h"

class ValueDict;

/** The mysterious merchant. */
class CommodityController : public RefObject
{
public:
    static CommodityController* getInstance();
    /** Mode 1 answers a tap on the stall; the others refresh it. */
    void initCommodity(int mode, ValueDict* state);
};
