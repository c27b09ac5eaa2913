/*
 * The handler ignores the message and does no more than invoke PENDING().
 */
#include "Net/push/WorldMarchWinPush.h"

#include "engine/base/Log.h"

void WorldMarchWinPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
