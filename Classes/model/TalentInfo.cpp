#include "model/TalentInfo.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/NumberLists.h"
#include "controller/TalentController.h"
#include "engine/base/ValueDict.h"

TalentInfo::TalentInfo(ValueDict* row)
    : id(row->getInt("id")), maxLevel(row->getInt("levelmax")), effect(row->getInt("effect")),
      open(row->getText("open")), relation(row->getText("relation"))
{
    std::vector<int> site = numbersOf(row->getText("site"), ",");
    site.resize(2);
    siteX = site[0];
    siteY = site[1];
    values = numbersOf(row->getText("value"));
}

bool TalentInfo::isLock() const
{
    for (const std::string& entry : CCCommonUtils::splitString(open, "|"))
    {
        std::vector<int> need = numbersOf(entry);
        need.resize(2); // without a level any will do
        const TalentInfo* talent = TalentController::getInstance()->getInfoById(need[0]);
        if ((talent ? talent->level : 0) < need[1])
            return false;
    }
    return true;
}
