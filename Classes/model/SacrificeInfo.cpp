/*
 * Takes the state of prayers from the server and answers whether another is possible or free. Free
 * prayers come from two sources, the daily allowance and items, while `prayCountMax` limits the
 * count of the day. `parse` must run first, as the limits start at 0.
 */
#include "model/SacrificeInfo.h"

#include "engine/base/ValueDict.h"
#include "model/ServerDay.h"
#include "model/ServerTime.h"

#include <algorithm>

bool SacrificeInfo::init()
{
    return true;
}

void SacrificeInfo::parse(ValueDict* data)
{
    serverTime = serverTimeIn(data, "ct");
    data->read("prayCount", prayCount);
    // One day is added to the server's time: if that falls on today, the count is from yesterday
    // and starts anew. The 86400.0 makes the sum a double, which an int near its limit could not
    // hold.
    if (isToday(serverTime + 86400.0)) // yesterday's prayers
        prayCount = 0;
    // Without the key the present count is passed back in and so kept.
    setPrayCountFromItem(data->getInt("freeFromItem", itemPrayCount));
    data->read("prayCountFree", prayCountFree);
    data->read("prayCountMax", prayCountMax);

    // Here the server calls stone "silver", and silver "steel".
    data->read("wood", woodYield);
    data->read("food", foodYield);
    data->read("iron", ironYield);
    data->read("silver", stoneYield);
    data->read("steel", silverYield);
    foodGold = data->getInt("goldfood");
    woodGold = data->getInt("goldwood");
    stoneGold = data->getInt("goldsilver");
    ironGold = data->getInt("goldiron");
    silverGold = data->getInt("goldsteel");
    isFirstFree = data->getInt("isFirstFree");
    silverLocked = data->getInt("isSteelOpen") == 0;
    isReady = true;
}

void SacrificeInfo::setPrayCountFromItem(int count)
{
    itemPrayCount = std::max(count, 0);
}

bool SacrificeInfo::canPray()
{
    return prayCount < prayCountMax;
}

bool SacrificeInfo::canFreePray()
{
    return itemPrayCount > 0 || prayCount < prayCountFree;
}

// With 3 free and 5 prayed, `left` is -2: the result is -1 without item prayers, but 2 with two of
// them. Exactly 3 prayed gives 0.
int SacrificeInfo::getLeftFreeCount()
{
    const int left = prayCountFree - prayCount;
    // The player is asked before the first paid prayer only: -1 tells that it lies behind him.
    return left < 0 && itemPrayCount == 0 ? -1 : itemPrayCount + std::max(left, 0);
}
