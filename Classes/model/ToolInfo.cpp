#include "model/ToolInfo.h"

#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"

ToolInfo::ToolInfo()
{
    PENDING();
}

ToolInfo::ToolInfo(ValueDict* /*row*/)
{
    PENDING();
}

void ToolInfo::SetInfoFromServer(ValueDict* /*data*/, bool /*isInit*/)
{
    PENDING();
}

int ToolInfo::getCNT()
{
    PENDING();
    return 0;
}

void ToolInfo::setCNT(int /*count*/)
{
    PENDING();
}

std::string ToolInfo::getPara() const
{
    PENDING();
    return {};
}

std::string ToolInfo::getVersion() const
{
    PENDING();
    return {};
}

std::string ToolInfo::getName()
{
    PENDING();
    return {};
}

std::string ToolInfo::getActId()
{
    PENDING();
    return {};
}

ValueDict* ToolInfo::toDic()
{
    PENDING();
    return ValueDict::create();
}

ToolRewardInfo::ToolRewardInfo()
{
    PENDING();
}

ToolRewardInfo::ToolRewardInfo(ValueDict* /*row*/)
{
    PENDING();
}

MerchantToolInfo::MerchantToolInfo()
{
    PENDING();
}

MerchantToolInfo::MerchantToolInfo(ValueDict* /*data*/)
{
    PENDING();
}

void MerchantToolInfo::SetInfoFromServer(ValueDict* /*data*/)
{
    PENDING();
}
