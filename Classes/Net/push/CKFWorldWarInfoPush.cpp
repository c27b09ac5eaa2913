/*
 * Reads no field of the message; PENDING() is its only statement.
 */
#include "Net/push/CKFWorldWarInfoPush.h"

#include "engine/base/Log.h"

void CKFWorldWarInfoPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
