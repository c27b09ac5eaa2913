/*
 * Takes the push and runs PENDING(), with the message left unread.
 */
#include "Net/push/ArmyFoodPush.h"

#include "engine/base/Log.h"

void ArmyFoodPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
