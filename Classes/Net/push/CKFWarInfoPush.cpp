/*
 * Leaves the message alone and does nothing beyond PENDING().
 */
#include "Net/push/CKFWarInfoPush.h"

#include "engine/base/Log.h"

void CKFWarInfoPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
