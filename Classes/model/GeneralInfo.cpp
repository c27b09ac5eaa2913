#include "model/GeneralInfo.h"

#include "engine/base/Log.h"
#include "model/GeneralSkillInfo.h"

GeneralInfo::GeneralInfo() = default;
GeneralInfo::GeneralInfo(const GeneralInfo& other) = default;
GeneralInfo& GeneralInfo::operator=(const GeneralInfo& other) = default;
GeneralInfo::~GeneralInfo() = default;

GeneralInfo::GeneralInfo(ValueDict* /*data*/)
{
    PENDING();
}

void GeneralInfo::setXMLGeneralInfo(const std::string& /*generalId*/)
{
    PENDING();
}

void GeneralInfo::updateGeneralData(ValueDict* /*data*/, bool /*unused*/)
{
    PENDING();
}

void GeneralInfo::parseCDTime(ValueDict* /*data*/)
{
    PENDING();
}

GeneralSkillInfo* GeneralInfo::getSkill(const std::string& /*treeId*/, const std::string& /*skillId*/)
{
    PENDING();
    return nullptr;
}

bool GeneralInfo::checkHaveStudy(const std::string& /*skillId*/)
{
    PENDING();
    return false;
}

std::string GeneralInfo::getAbilityBySkillId(const std::string& /*skillId*/)
{
    PENDING();
    return {};
}

int GeneralInfo::getUsePoint(const std::string& /*treeId*/)
{
    PENDING();
    return 0;
}

std::string GeneralInfo::getName()
{
    PENDING();
    return {};
}

std::string GeneralInfo::getDesc()
{
    PENDING();
    return {};
}

std::string GeneralInfo::getCostName(int /*kind*/)
{
    PENDING();
    return {};
}

int GeneralInfo::getAbilityIndex(const std::string& /*treeId*/)
{
    PENDING();
    return 0;
}
