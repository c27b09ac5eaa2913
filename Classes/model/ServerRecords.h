#pragma once

#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"

/** Calls with each record of a list that may be missing; what is no record is skipped. */
template <class Take>
void forEachRecord(const ValueDict* data, const char* key, Take take)
{
    if (const ValueArray* list = data->getArray(key))
        for (RefObject* entry : *list)
            if (auto* record = dynamic_cast<ValueDict*>(entry))
                take(record);
}
