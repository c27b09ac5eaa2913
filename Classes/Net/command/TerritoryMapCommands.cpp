/*
 * Sends orders to place or remove alliance buildings on a map tile and sorts the replies. Those
 * built on `TerritoryBuildingCommand` treat an "errorCode" as a refusal and hand other replies to
 * `take`, which the fortress and banner orders use to settle the gold. Cancelling a fortress reads
 * its reply by itself, since the tile comes under another key, "pointId". The count of contested
 * zones has nothing to do with a tile and is shared by reply and push.
 */
#include "Net/command/TerritoryMapCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/command/StaminaCommands.h"

void TerritoryBuildingCommand::takeAnswer(ValueDict* params)
{
    // The error is looked for before `take`, so an override of `take` can count on a reply without
    // an "errorCode".
    if (params->has("errorCode"))
        failWithHint(params);
    else
        take(params);
}

WorldAllianceAreaCreateCommand::WorldAllianceAreaCreateCommand(unsigned point, const std::string& uid)
    : TerritoryBuildingCommand("territory.create", point)
{
    putParam("uid", uid);
}

void WorldAllianceAreaCreateCommand::take(ValueDict* params)
{
    // Only the gold that is left is settled here; the building has to wait for the push.
    takeGold(params, "remainGold");
}

WorldAllianceAreaCancelCommand::WorldAllianceAreaCancelCommand(unsigned point, const std::string& uid)
    : TileCommand("territory.cancel", point)
{
    putParam("uid", uid);
}

// The result tells whether the reply was taken as this command's own, which matters when several
// cancellations wait at once. A success calls neither callback.
bool WorldAllianceAreaCancelCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    // An order for tile 500 takes a success that names 500 and returns false for one that names
    // 501. An order with the index 0 takes it whatever tile it names.
    if (!params->has("errorCode"))
        return namesTile(params, "pointId") || getIndex() == 0;
    // The fail callback gets the tile that the reply gives under "pointId", not this command's
    // index.
    failWithHint(params, "pointId");
    return true;
}

WorldTowerCreateCommand::WorldTowerCreateCommand(unsigned point, const std::string& uid)
    : TerritoryBuildingCommand("territory.turret.create", point)
{
    putParam("uid", uid);
}

// The uid comes before the point here, as in the cancellations of mines, warehouses and banners;
// the fortress one takes the point first.
WorldTowerCancelCommand::WorldTowerCancelCommand(const std::string& uid, unsigned point)
    : TerritoryBuildingCommand("territory.turret.cancel", point)
{
    putParam("uid", uid);
}

WorldTerritoryResCreateCommand::WorldTerritoryResCreateCommand(unsigned point, WorldResourceType resourceType)
    : TerritoryBuildingCommand("territory.resource.create", point)
{
    // The enum travels as its number, so renumbering `WorldResourceType` would change what the
    // server is asked for.
    putParam("resType", static_cast<int>(resourceType));
}

WorldTerritoryResCancelCommand::WorldTerritoryResCancelCommand(const std::string& uid, unsigned point,
                                                               WorldResourceType resourceType)
    : TerritoryBuildingCommand("territory.resource.cancel", point)
{
    putParam("uid", uid);
    putParam("resType", static_cast<int>(resourceType));
}

WorldTerritoryWarehouseCreateCommand::WorldTerritoryWarehouseCreateCommand(unsigned point)
    : TerritoryBuildingCommand("territory.warehouse.create", point)
{
}

WorldTerritoryWarehouseCancelCommand::WorldTerritoryWarehouseCancelCommand(const std::string& uid,
                                                                           unsigned point)
    : TerritoryBuildingCommand("territory.warehouse.cancel", point)
{
    putParam("uid", uid);
}

WorldTerritoryBannerCreateCommand::WorldTerritoryBannerCreateCommand(unsigned point, const std::string& flag)
    : TerritoryBuildingCommand("territory.flag.create", point)
{
    putParam("flag", flag);
}

void WorldTerritoryBannerCreateCommand::take(ValueDict* params)
{
    takeGold(params, "remainGold");
}

WorldTerritoryBannerCancelCommand::WorldTerritoryBannerCancelCommand(const std::string& uid, unsigned point)
    : TerritoryBuildingCommand("territory.flag.cancel", point)
{
    putParam("uid", uid);
}

AllianceTileAttackCmd::AllianceTileAttackCmd() : CommandBase("alliance.tile.attack") {}

void AllianceTileAttackCmd::takeAnswer(ValueDict* params)
{
    takeCount(params);
}

void AllianceTileAttackCmd::takeCount(ValueDict* params)
{
    // An "errorCode" that is present but empty counts as a success here, whereas
    // `TerritoryBuildingCommand` goes by its presence alone.
    if (const std::string error = params->getText("errorCode"); !error.empty())
    {
        showError(error);
        return;
    }
    player().allianceInfo.holdingZoneNum = params->getInt("num");
    // The number is stored for everybody, but the notice is for members. It is the same one that
    // carries the stamina requests, so its listeners get these params as well.
    if (player().isInAlliance())
        post(StaminaAllianceHelpShowCommand::helpList, params);
}
