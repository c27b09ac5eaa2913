/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/AlliacnePushHelpUpdate.h"

#include "engine/base/Log.h"

void AlliacnePushHelpUpdate::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
