#include "Net/push/WorldTilePushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void ExplorePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldAddGhost::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldAddItemPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldProtectUpdatePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldResourceProtectUpdatePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldRefreshPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldRelicUpdatePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldRelicFinishPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldTowerPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"world.refresh", WorldRefreshPush::handleResponse},
    {"push.world.relic.reset.time", WorldRelicUpdatePush::handleResponse},
    {"push.world.relic.finish", WorldRelicFinishPush::handleResponse},
    {"push.world.tower", WorldTowerPush::handleResponse},
    {"push.world.explore", ExplorePush::handleResponse},
    {"push.world.get", WorldProtectUpdatePush::handleResponse},
    {"push.world.resource.prt", WorldResourceProtectUpdatePush::handleResponse},
    {"push.world.use", WorldAddItemPush::handleResponse},
    {"push.add.whitewalker", WorldAddGhost::handleResponse},
};
