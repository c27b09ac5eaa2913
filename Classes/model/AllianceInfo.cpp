#include "model/AllianceInfo.h"

#include "engine/base/Log.h"

AllianceInfo::AllianceInfo()
{
    PENDING();
}

void AllianceInfo::updateAllianceInfo(ValueDict* /*data*/)
{
    PENDING();
}

void AllianceInfo::reset()
{
    PENDING();
}

std::string AllianceInfo::getAllianceIcon()
{
    PENDING();
    return {};
}

int AllianceInfo::getSelfAllianceNum()
{
    PENDING();
    return 0;
}
