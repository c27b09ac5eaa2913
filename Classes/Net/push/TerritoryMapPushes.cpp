#include "Net/push/TerritoryMapPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"

void WorldAllianceAreaPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldAllianceAreaCancelPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldAllianceRefreshPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WolrdSuperMinePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WolrdSuperMineCancelPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WolrdTowerBuildPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WolrdTowerBuildCancelPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WolrdBannerBuildPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WolrdBannerBuildCancelPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WolrdBannerBuildCrachPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WolrdWareHousePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WolrdWareHouseCancelPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldWareHouseStorePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldWareHouseRetrievePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void WorldWareHouseTakeBackPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void SuccessAlliancetileHoldPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void SuccessAlliancetilePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void LostAlliancetilePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AllianceTileAttackPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.territory.create", WorldAllianceAreaPush::handleResponse},
    {"push.territory.cancel", WorldAllianceAreaCancelPush::handleResponse},
    {"push.territory.resource.create", WolrdSuperMinePush::handleResponse},
    {"push.territory.resource.cancel", WolrdSuperMineCancelPush::handleResponse},
    {"push.territory.turret.create", WolrdTowerBuildPush::handleResponse, &GlobalData::territoryTowerOn},
    {"push.territory.turret.cancel", WolrdTowerBuildCancelPush::handleResponse,
     &GlobalData::territoryTowerOn},
    {"push.territory.flag.create", WolrdBannerBuildPush::handleResponse, &GlobalData::territoryBannerOn},
    {"push.territory.flag.cancel", WolrdBannerBuildCancelPush::handleResponse,
     &GlobalData::territoryBannerOn},
    {"push.territory.flag.crash", WolrdBannerBuildCrachPush::handleResponse, &GlobalData::territoryBannerOn},
    {"push.territory.warehouse.create", WolrdWareHousePush::handleResponse},
    {"push.territory.warehouse.cancel", WolrdWareHouseCancelPush::handleResponse},
    {"push.warehouse.takeback", WorldWareHouseTakeBackPush::handleResponse},
    {"push.warehouse.store", WorldWareHouseStorePush::handleResponse},
    {"push.warehouse.retrieve", WorldWareHouseRetrievePush::handleResponse},
    {"push.world.al.flush", WorldAllianceRefreshPush::handleResponse},
    {"success.alliancetile.hold.push", SuccessAlliancetileHoldPush::handleResponse},
    {"success.alliancetile.push", SuccessAlliancetilePush::handleResponse},
    {"lost.alliancetile.push", LostAlliancetilePush::handleResponse},
    {"alliance.tile.attack.push", AllianceTileAttackPush::handleResponse},
};
