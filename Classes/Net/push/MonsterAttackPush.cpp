/*
 * The message goes unused here; the one step taken is PENDING.
 */
#include "Net/push/MonsterAttackPush.h"

#include "engine/base/Log.h"

void MonsterAttackPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
