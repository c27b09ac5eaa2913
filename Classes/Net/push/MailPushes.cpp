#include "Net/push/MailPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void MailPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.mail", MailPush::handleResponse},
};
