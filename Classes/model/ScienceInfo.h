/*
 * Holds the researches by id, and remembers whether the table and at least one matching server
 * state were read.
 */
#pragma once

#include "engine/base/RefObject.h"
#include "model/ScienceItemInfo.h"

#include <map>

class ValueArray;

/** The player's research tree. */
class ScienceInfo : public RefObject
{
public:
    void initSelf();
    void initScienceState(ValueArray* list);

    bool tableLoaded = false;
    bool stateReceived = false;
    int researchingItemId = -1;
    std::map<int, ScienceItemInfo> itemMap;
};
