/*
 * Copies resource amounts from a server dictionary into the members that a table pairs with their
 * keys, then posts one notice. Each amount passes through `asOfNow` first.
 */
#include "model/ResourceInfo.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "engine/base/ValueDict.h"
#include "model/PaidAhead.h"

void ResourceInfo::setResourceData(ValueDict* data)
{
    static constexpr struct
    {
        const char* key;
        int ResourceInfo::*amount;
    } amounts[] = {
        {"silver", &ResourceInfo::silver},         {"food", &ResourceInfo::food},
        {"safeFood", &ResourceInfo::safeFood},     {"wood", &ResourceInfo::wood},
        {"safeWood", &ResourceInfo::safeWood},     {"iron", &ResourceInfo::iron},
        {"safeIron", &ResourceInfo::safeIron},     {"stone", &ResourceInfo::stone},
        {"safeStone", &ResourceInfo::safeStone},   {"chip", &ResourceInfo::chip},
        {"diamond", &ResourceInfo::diamond},       {"dragonFood", &ResourceInfo::dragonFood},
        {"dragonGold", &ResourceInfo::dragonGold},
    };
    // Testing the text tells a missing key from a sent 0: "0" is taken, an empty text keeps the
    // old amount.
    for (const auto& [key, amount] : amounts)
        if (!data->getText(key).empty())
            this->*amount = asOfNow(amount, data->getInt(key));
    // Posted after the loop, so listeners find all amounts updated together.
    post(resourcesUpdate);
}
