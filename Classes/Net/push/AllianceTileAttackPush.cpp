/*
 * Runs PENDING() as its single step, whatever the message holds.
 */
#include "Net/push/AllianceTileAttackPush.h"

#include "engine/base/Log.h"

void AllianceTileAttackPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
