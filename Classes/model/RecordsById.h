#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueDict.h"

#include <map>
#include <string>

/** A server's list as new records under their ids; of two with one id the later stays. */
template <class Record>
std::map<std::string, CCSafeObject<Record>>
recordsById(const ValueArray* list, void (Record::*fill)(ValueDict*), std::string Record::*id)
{
    std::map<std::string, CCSafeObject<Record>> records;
    for (ValueDict* entry : recordsOf(list))
    {
        auto* record = new Record();
        (record->*fill)(entry);
        records[record->*id] = record;
        record->release();
    }
    return records;
}
