/*
 * Holds a card's progress, which `canReward` sums up: the card is bought and `times` is below
 * `count`. `buyCard` starts it, `addTime` counts a reward as taken, and `resetCard` makes the next
 * one available.
 */
#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <string>

class ValueDict;

/** A month card and its daily rewards. */
class MonthCardInfo
{
public:
    explicit MonthCardInfo(ValueDict* entry);
    virtual ~MonthCardInfo() = default;
    void setServerInfo(ValueDict* entry);
    virtual std::string getItemId() { return itemId; }
    virtual int getTimes() { return times; }
    virtual bool getAccepted() { return accepted; }
    virtual int getCount() { return count; }
    virtual bool getBuy() { return buy; }
    bool canReward();
    /** Whether today's reward waits. */
    bool isAlreadyReward();
    // Does nothing once the card has run out or before it is bought.
    void resetCard();
    void addTime();
    void buyCard();

    std::string itemId;
    int times = 0;         // rewards taken
    bool accepted = false; // today's was
    int count = 0;
    bool buy = false;
    CCSafeObject<ValueArray> reward;
};
