#include "model/ArmyInfo.h"

#include "engine/base/Log.h"

ArmyInfo::ArmyInfo()
{
    PENDING();
}

ArmyInfo::ArmyInfo(ValueDict* /*data*/)
{
    PENDING();
}

void ArmyInfo::setArmyInfo(ValueDict* /*data*/)
{
    PENDING();
}

void ArmyInfo::setFinishiTime(ValueDict* /*data*/)
{
    PENDING();
}

void ArmyInfo::setEndTime(double /*time*/, bool /*silent*/)
{
    PENDING();
}

std::string ArmyInfo::getRealItemId()
{
    PENDING();
    return {};
}

std::string ArmyInfo::getName()
{
    PENDING();
    return {};
}

std::string ArmyInfo::getIcon()
{
    PENDING();
    return {};
}

std::string ArmyInfo::getBodyIcon()
{
    PENDING();
    return {};
}

std::string ArmyInfo::getHeadIcon()
{
    PENDING();
    return {};
}

std::string ArmyInfo::getDesc()
{
    PENDING();
    return {};
}

std::string ArmyInfo::getAttrIcon(int /*index*/)
{
    PENDING();
    return {};
}

void ArmyInfo::getAttrDesc(int /*index*/, std::vector<std::string>& /*texts*/)
{
    PENDING();
}
