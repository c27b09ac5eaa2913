/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/AchieveCompletePush.h"

#include "engine/base/Log.h"

void AchieveCompletePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
