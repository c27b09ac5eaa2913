#include "model/ScienceItemInfo.h"

#include "engine/base/Log.h"

ScienceItemInfo::ScienceItemInfo(ValueDict* /*row*/)
{
    PENDING();
}

void ScienceItemInfo::initItemInfo(ValueDict* /*state*/)
{
    PENDING();
}

std::string ScienceItemInfo::getName()
{
    PENDING();
    return {};
}

std::string ScienceItemInfo::getDescription()
{
    PENDING();
    return {};
}

int ScienceItemInfo::getCondition()
{
    PENDING();
    return 0;
}

bool ScienceItemInfo::CanResearch()
{
    PENDING();
    return false;
}
