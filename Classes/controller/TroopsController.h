#pragma once

#include "engine/base/RefObject.h"

class ValueDict;

/** The choice of troops for marches and for the wall. */
class TroopsController : public RefObject
{
public:
    static TroopsController* getInstance();
    static void purgeData();
    void initDefenceData(ValueDict* data);
    void pushDefenceData(ValueDict* data);
    bool isFullHero();
    int getCurCanLoadNums();
    int maxSelected = 1; // heroes of a march
    int autoType = 0;    // 1 while the wall defends by itself
    int minSpeed = 0;
};
