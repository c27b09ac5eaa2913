#include "model/MailMonsterInfo.h"

#include "engine/base/Log.h"

MailMonsterInfo* MailMonsterInfo::create()
{
    PENDING();
    return createWith<MailMonsterInfo>(&Node::init);
}

void MailMonsterInfo::parse(ValueDict* /*data*/)
{
    PENDING();
}

MailMonsterCellInfo* MailMonsterCellInfo::create()
{
    PENDING();
    return createWith<MailMonsterCellInfo>(&Node::init);
}

void MailMonsterCellInfo::parse(ValueDict* /*mail*/)
{
    PENDING();
}
