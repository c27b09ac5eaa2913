/*
 * Leaves the message unread; PENDING() is the handler's whole body.
 */
#include "Net/push/AllianceStaminaHelpOnePush.h"

#include "engine/base/Log.h"

void AllianceStaminaHelpOnePush::handleRecieve(ValueDict* /*message*/)
{
    PENDING();
}
