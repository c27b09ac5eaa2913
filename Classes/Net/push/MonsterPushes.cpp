#include "Net/push/MonsterPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void MonsterAttackPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.monster.attack", MonsterAttackPush::handleResponse},
};
