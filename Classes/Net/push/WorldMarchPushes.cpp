#include "Net/push/WorldMarchPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void WorldMarchPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldMarchAddPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldMarchCancelPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldMarchCompetePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldMarchDeletePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldMarchSpeedUpPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldTrebuchetAttPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldMarchWinPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldMarchLosePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.world.march", WorldMarchPush::handleResponse},
    {"push.world.march.win", WorldMarchWinPush::handleResponse},
    {"push.world.march.fail", WorldMarchLosePush::handleResponse},
    // The two results of a siege come under each other's names.
    {"push.monster.siege.def.win", WorldMarchLosePush::handleResponse},
    {"push.monster.siege.def.fail", WorldMarchWinPush::handleResponse},
    {"push.world.march.spd", WorldMarchSpeedUpPush::handleResponse},
    {"push.world.march.retreat", WorldMarchCancelPush::handleResponse},
    {"push.world.march.compete", WorldMarchCompetePush::handleResponse},
    {"push.world.march.del", WorldMarchDeletePush::handleResponse},
    {"push.kingdom.trebuchet.att", WorldTrebuchetAttPush::handleResponse},
    {"push.world.march.add", WorldMarchAddPush::handleResponse},
};
