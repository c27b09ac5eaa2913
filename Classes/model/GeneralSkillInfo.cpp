#include "model/GeneralSkillInfo.h"

#include "engine/base/Log.h"

GeneralSkillInfo* GeneralSkillInfo::create(const std::string& /*skillId*/, int /*level*/,
                                           const std::string& /*ownerUid*/, const std::string& /*treeId*/,
                                           const std::string& /*costItemId*/)
{
    PENDING();
    return nullptr;
}

bool GeneralSkillInfo::init()
{
    PENDING();
    return true;
}
