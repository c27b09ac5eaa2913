/*
 * Builds a talent from its table row, and checks its prerequisites against the levels that the
 * other talents have at the time of the call.
 */
#include "model/TalentInfo.h"

#include "Ext/NumberLists.h"
#include "controller/TalentController.h"
#include "engine/base/ValueDict.h"

TalentInfo::TalentInfo(ValueDict* row)
    : id(row->getInt("id")), maxLevel(row->getInt("levelmax")), effect(row->getInt("effect")),
      open(row->getText("open")), relation(row->getText("relation"))
{
    std::vector<int> site = numbersOf(row->getText("site"), ",");
    // Fills up with zeros, so that a missing coordinate reads as 0.
    site.resize(2);
    siteX = site[0];
    siteY = site[1];
    values = numbersOf(row->getText("value"));
}

bool TalentInfo::isLock() const
{
    for (const auto& [talentId, needed] : pairsOf(open))
    {
        const TalentInfo* talent = TalentController::getInstance()->getInfoById(talentId);
        // A talent that the controller doesn't know counts as level 0.
        if ((talent ? talent->level : 0) < needed)
            return false;
    }
    return true;
}
