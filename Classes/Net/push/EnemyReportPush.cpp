/*
 * Runs PENDING() when called; nothing is taken from the message.
 */
#include "Net/push/EnemyReportPush.h"

#include "engine/base/Log.h"

void EnemyReportPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
