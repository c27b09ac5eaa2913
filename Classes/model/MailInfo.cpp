#include "model/MailInfo.h"

#include "engine/base/Log.h"

MailInfo* MailInfo::create()
{
    PENDING();
    return createWith<MailInfo>(&Node::init);
}

void MailInfo::parse(ValueDict* /*mail*/)
{
    PENDING();
}

void MailInfo::parseBattleMail(ValueDict* /*report*/)
{
    PENDING();
}
