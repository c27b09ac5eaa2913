#include "model/DenseFogInfo.h"

#include "engine/base/Log.h"
#include "engine/node/Node.h"

DenseFogInfo* DenseFogInfo::create()
{
    PENDING();
    return createWith<DenseFogInfo>(&DenseFogInfo::init);
}

bool DenseFogInfo::init()
{
    PENDING();
    return true;
}

void DenseFogInfo::parse(ValueDict* /*data*/)
{
    PENDING();
}

ValueArray* DenseFogInfo::getNormalReward()
{
    PENDING();
    return nullptr;
}

void DenseFogInfo::setNormalReward(ValueArray* /*reward*/)
{
    PENDING();
}

MailClearDenseCellFogInfo* MailClearDenseCellFogInfo::create()
{
    PENDING();
    return createWith<MailClearDenseCellFogInfo>(&Node::init);
}

void MailClearDenseCellFogInfo::parse(ValueDict* /*mail*/)
{
    PENDING();
}

void MailClearDenseCellFogInfo::addOneInfo(DenseFogInfo* /*entry*/)
{
    PENDING();
}

ValueArray* MailClearDenseCellFogInfo::getFogList()
{
    PENDING();
    return nullptr;
}

void MailClearDenseCellFogInfo::setFogList(ValueArray* /*list*/)
{
    PENDING();
}
