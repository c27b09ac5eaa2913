/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/AllianceApplyHandleNumPush.h"

#include "engine/base/Log.h"

void AllianceApplyHandleNumPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
