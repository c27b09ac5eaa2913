#include "Net/push/CrossServerPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void CKFWarInfoPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void CKFWorldWarInfoPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void CKFWarWinEndPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void PushLeaveCrossServiceActivity::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.leave.ckf", PushLeaveCrossServiceActivity::handleResponse},
    {"push.win.streak", CKFWorldWarInfoPush::handleResponse},
    {"push.streak.all", CKFWarInfoPush::handleResponse},
    {"shut.down.streak", CKFWarWinEndPush::handleResponse},
};
