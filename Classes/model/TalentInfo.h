#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <vector>

class ValueDict;

/** A talent of the lord. These have points of their own, apart from the skills of the trees. */
class TalentInfo : public RefObject
{
public:
    TalentInfo() = default;
    /** From a row of the table "endowment". */
    explicit TalentInfo(ValueDict* row);
    /** Despite its name: true when all prerequisites are met. */
    bool isLock() const;

    int id = 0;
    int level = 0;
    int maxLevel = 0;
    int effect = 0;
    std::string open; // the prerequisites: "id;level|id;level"
    std::string relation;
    int siteX = 0;
    int siteY = 0;
    std::vector<int> values; // by level
};
