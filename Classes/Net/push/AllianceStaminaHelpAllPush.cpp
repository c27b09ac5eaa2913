/*
 * Runs PENDING() for this push and reads nothing from the message.
 */
#include "Net/push/AllianceStaminaHelpAllPush.h"

#include "engine/base/Log.h"

void AllianceStaminaHelpAllPush::handleRecieve(ValueDict* /*message*/)
{
    PENDING();
}
