#include "Net/push/SeaMonsterPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void SeaMonsterInfoPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void SeaMonsterHpPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void SeaMonsterRewardPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.AllianceKraken.info", SeaMonsterInfoPush::handleResponse},
    {"push.hp.sync", SeaMonsterHpPush::handleResponse},
    {"push.kraken.reward", SeaMonsterRewardPush::handleResponse},
};
