#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <string>
#include <vector>

class ValueDict;

/** One level of an exchange event: goods that are traded for a reward. */
class ActExc2Info
{
public:
    ActExc2Info() = default;
    explicit ActExc2Info(const ValueDict* level) { update(level); }
    /** Changes only what the dictionary names. */
    void update(const ValueDict* level);

    int type = 0;                     // what the server calls the level
    int multiple = 0;                 // of the reward's amount
    std::vector<std::string> costIds; // an item once for each unit that it costs
    CCSafeObject<ValueArray> reward;
    std::vector<std::string> rewardIds; // all items that the level may come to offer
};

/** The goods of an exchange event, and what it costs to draw its offers anew. */
class Act2RefrshInfo
{
public:
    /** Changes only what the dictionary names, and the stamp. */
    void update(const ValueDict* event);

    std::vector<std::string> exchangeIds;
    int refreshCount = 0; // used today
    int freeNum = 0;
    int refreshCost = 0;  // in gold
    int refreshStamp = 0; // of the last update, in server seconds
};
