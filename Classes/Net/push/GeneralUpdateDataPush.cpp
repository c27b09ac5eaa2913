/*
 * Does no update from the message; it only runs PENDING().
 */
#include "Net/push/GeneralUpdateDataPush.h"

#include "engine/base/Log.h"

void GeneralUpdateDataPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
