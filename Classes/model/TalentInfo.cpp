#include "model/TalentInfo.h"

#include "Ext/CCCommonUtils.h"
#include "controller/TalentController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "model/FunBuildInfo.h"

TalentInfo::TalentInfo(ValueDict* row)
    : id(row->getInt("id")), maxLevel(row->getInt("levelmax")), effect(row->getInt("effect")),
      open(row->getText("open")), relation(row->getText("relation"))
{
    std::vector<std::string> site = CCCommonUtils::splitString(row->getText("site"), ",");
    site.resize(2);
    siteX = wholeOf(site[0]);
    siteY = wholeOf(site[1]);
    for (const std::string& value : CCCommonUtils::splitString(row->getText("value"), ";"))
        values.push_back(wholeOf(value));
}

bool TalentInfo::isLock() const
{
    for (const auto& [talentId, needed] : readPairs(open))
    {
        const TalentInfo* talent = TalentController::getInstance()->getInfoById(talentId);
        if ((talent ? talent->level : 0) < needed)
            return false;
    }
    return true;
}
