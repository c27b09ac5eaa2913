#include "Net/push/EnemyPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void EnemyReportPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void BeenAttackedPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.enemy.report", EnemyReportPush::handleResponse},
    {"push.world.injured", BeenAttackedPush::handleResponse},
};
