#include "model/FunBuildInfo.h"

#include "engine/base/Log.h"

FunBuildInfo::FunBuildInfo()
{
    PENDING();
}

FunBuildInfo::FunBuildInfo(ValueDict* /*row*/)
{
    PENDING();
}

FunBuildInfo::FunBuildInfo(const FunBuildInfo* /*other*/)
{
    PENDING();
}

void FunBuildInfo::SetInfoFromXml(ValueDict* /*row*/)
{
    PENDING();
}

void FunBuildInfo::SetInfoFromServer(ValueDict* /*data*/)
{
    PENDING();
}

bool FunBuildInfo::isUnLock()
{
    PENDING();
    return false;
}

bool FunBuildInfo::isUnOpen()
{
    PENDING();
    return false;
}

std::string FunBuildInfo::getInfomationByLv(int /*level*/)
{
    PENDING();
    return {};
}
