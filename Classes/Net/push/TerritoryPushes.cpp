#include "Net/push/TerritoryPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"

void TerritoryInformationPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void TerritoryResourcePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void TerritoryTowerPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void TerritoryBannerPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void TerritoryWarehousePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.territory.update", TerritoryInformationPush::handleResponse},
    {"push.territory.resource.update", TerritoryResourcePush::handleResponse},
    {"push.territory.turret.update", TerritoryTowerPush::handleResponse, &GlobalData::territoryTowerOn},
    {"push.territory.flag.update", TerritoryBannerPush::handleResponse, &GlobalData::territoryBannerOn},
    {"push.territory.warehouse.update", TerritoryWarehousePush::handleResponse},
};
