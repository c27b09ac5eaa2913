#pragma once

#include "engine/base/ValueArray.h"

#include <algorithm>
#include <vector>

/** The entries in order, in lists of so many at most. Of an empty list there is one, which is empty too. */
inline std::vector<ValueArray*> batchesOf(const ValueArray* all, int size)
{
    std::vector<ValueArray*> batches;
    int next = 0;
    do
    {
        ValueArray* batch = ValueArray::create();
        for (const int end = std::min(next + size, all->count()); next < end; ++next)
            batch->add(all->get(next));
        batches.push_back(batch);
    } while (next < all->count());
    return batches;
}
