/*
 * Calls PENDING and makes no use of the message it is given.
 */
#include "Net/push/MineHelpPush.h"

#include "engine/base/Log.h"

void MineHelpPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
