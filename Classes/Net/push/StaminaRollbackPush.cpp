/*
 * Leaves the message of "push.stamina.rollback" unread; the handler runs only PENDING().
 */
#include "Net/push/StaminaRollbackPush.h"

#include "engine/base/Log.h"

void StaminaRollbackPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
