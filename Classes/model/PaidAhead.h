#pragma once

#include "model/ResourceInfo.h"

#include <algorithm>
#include <map>

/** What orders take from the player before the server hears of them. */
struct PaidAhead
{
    ResourceInfo resources;
    std::map<int, int> items; // counts by id
};

/**
 * While the answer to an order is handled: the price of later orders, which still wait for their own answers.
 * Otherwise nothing.
 */
inline PaidAhead& paidSince()
{
    static PaidAhead sums;
    return sums;
}

/** What a total in an answer amounts to by now: the server hadn't heard of the later orders yet. */
inline int asOfNow(int ResourceInfo::*resource, int total)
{
    const int paid = paidSince().resources.*resource;
    return paid == 0 ? total : std::max(total - paid, 0);
}

/** The same for an item's count. */
inline int asOfNow(int itemId, int count)
{
    const auto used = paidSince().items.find(itemId);
    return used == paidSince().items.end() ? count : std::max(count - used->second, 0);
}
