/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/AllianceApplyNumPush.h"

#include "engine/base/Log.h"

void AllianceApplyNumPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
