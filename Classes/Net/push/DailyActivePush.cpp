/*
 * Runs PENDING() for the daily push without reading its message.
 */
#include "Net/push/DailyActivePush.h"

#include "engine/base/Log.h"

void DailyActivePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
