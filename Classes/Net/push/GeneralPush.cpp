/*
 * Passes over the message and runs PENDING() as its response.
 */
#include "Net/push/GeneralPush.h"

#include "engine/base/Log.h"

void GeneralPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
