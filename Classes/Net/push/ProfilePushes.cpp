#include "Net/push/ProfilePushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void CustomPicPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void EmailConfirmPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.bs", EmailConfirmPush::handleResponse},
    {"push.picVer.update", CustomPicPush::handleResponse},
};
