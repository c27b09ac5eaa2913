/*
 * Reads nothing from the message and does no more than call PENDING.
 */
#include "Net/push/LostAlliancetilePush.h"

#include "engine/base/Log.h"

void LostAlliancetilePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
