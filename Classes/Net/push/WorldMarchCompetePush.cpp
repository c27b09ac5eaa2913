/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WorldMarchCompetePush.h"

#include "engine/base/Log.h"

void WorldMarchCompetePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
