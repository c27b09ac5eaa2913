#include "Net/push/WorldMovePushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void WorldTeleportPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldCrashPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.world.mv", WorldTeleportPush::handleResponse},
    {"push.world.user.crash", WorldCrashPush::handleResponse},
};
