/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/AlliacnePushHelpNew.h"

#include "engine/base/Log.h"

void AlliacnePushHelpNew::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
