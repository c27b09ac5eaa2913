/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/AchievementPush.h"

#include "engine/base/Log.h"

void AchievementPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
