#pragma once

#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"

#include <vector>

/** The dictionaries of a list from the server, in order; whatever else it holds is passed over. */
inline std::vector<ValueDict*> recordsOf(const ValueArray* list)
{
    std::vector<ValueDict*> records;
    if (!list)
        return records;
    for (RefObject* entry : *list)
        if (auto* record = dynamic_cast<ValueDict*>(entry))
            records.push_back(record);
    return records;
}
