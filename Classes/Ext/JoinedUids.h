#pragma once

#include "Ext/Joined.h"
#include "engine/base/ValueDict.h"

/** Those of a room's members, as the native window takes them. */
inline std::string joinUids(const ValueArray* members)
{
    std::vector<std::string> uids;
    for (const ValueDict* member : recordsOf(members))
        if (const std::string uid = member->getText("uid"); !uid.empty())
            uids.push_back(uid);
    return joined(uids, "_");
}
