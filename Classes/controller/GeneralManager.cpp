#include "controller/GeneralManager.h"

#include "engine/base/Log.h"

GeneralManager* GeneralManager::getInstance()
{
    static auto* instance = new GeneralManager();
    return instance;
}

void GeneralManager::addGeneral(ValueDict* /*data*/)
{
    PENDING();
}

void GeneralManager::addGeneral(GeneralInfo& /*info*/)
{
    PENDING();
}

int GeneralManager::getTotalOpenGeneralPosition()
{
    PENDING();
    return 0;
}

int GeneralManager::getGeneralAbilityNum()
{
    PENDING();
    return 0;
}

int GeneralManager::getTotalOpenedAbility(GeneralInfo& /*info*/)
{
    PENDING();
    return 0;
}

int GeneralManager::getNextAbilityOpenLevel(GeneralInfo& /*info*/)
{
    PENDING();
    return 0;
}

int GeneralManager::getCanUseSkillPoint(const std::string& /*treeId*/, const std::string& /*skillId*/)
{
    PENDING();
    return 0;
}

GeneralSkillInfo* GeneralManager::getGeneralSkillInfo(const std::string& /*treeId*/,
                                                      const std::string& /*skillId*/)
{
    PENDING();
    return nullptr;
}

void GeneralManager::resetGeneralSkillEffectValue()
{
    PENDING();
}

float GeneralManager::getValueByEffect(int /*effect*/)
{
    PENDING();
    return 0;
}
