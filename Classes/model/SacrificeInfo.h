/*
 * Declares the prayer state that `parse` fills and the three questions about it; the fields are
 * public, so views can read yields and prices directly.
 */
#pragma once

#include "engine/base/RefObject.h"

class ValueDict;

/** How often the player has prayed, and what a prayer gives and costs. */
class SacrificeInfo : public RefObject
{
public:
    virtual bool init();
    void parse(ValueDict* data);
    void setPrayCountFromItem(int count);
    /* Looks at the day's maximum only; prayers from items do not raise it. */
    bool canPray();
    bool canFreePray();
    int getLeftFreeCount();
    int serverTime = 0;
    int woodYield = 0;
    int foodYield = 0;
    int ironYield = 0;
    int stoneYield = 0;
    int silverYield = 0;
    int woodGold = 0;
    int foodGold = 0;
    int ironGold = 0;
    int stoneGold = 0;
    int silverGold = 0;
    int isFirstFree = 0;
    bool isReady = true;
    bool silverLocked = false;
    /* Set it through `setPrayCountFromItem`, which turns negative counts into 0. */
    int itemPrayCount = 0;
    int prayCountFree = 0;
    int prayCountMax = 0;
    int prayCount = 0;
};
