/*
 * Handles two replies about the alliance's territory in lambdas given to `takeReply`. The number
 * of tiles and the state of the tax are stored in the player's alliance record before the notice
 * goes out.
 */
#include "Net/command/TerritoryCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/AllianceManager.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"

AllianceTerritoryTaxRwdCmd::AllianceTerritoryTaxRwdCmd() : CommandBase("alliance.tile.info.get") {}

bool AllianceTerritoryTaxRwdCmd::handleRecieve(ValueDict* reply)
{
    return takeReply(
        reply,
        [](ValueDict* params)
        {
            AllianceInfo& alliance = GlobalData::shared()->playerInfo.allianceInfo;
            params->read("tiles_num", alliance.selfTileNum);
            // An "award" of 0 means that the tax is still to be taken and gives 1; an "award" of 1
            // gives 0. Its presence is tested first, so that a missing one can't pass for 0.
            alliance.hasTaxReward = params->has("award") && params->getInt("award") == 0 ? 1 : 0;
            post(AllianceManager::helpNumChange);
        },
        errorHint);
}

AllianceTilesGetAllCmd::AllianceTilesGetAllCmd() : CommandBase("alliance.tiles.getall") {}

bool AllianceTilesGetAllCmd::handleRecieve(ValueDict* reply)
{
    return takeReply(
        reply,
        [](ValueDict* params)
        {
            // A "datas" that is there but is no array ends the work without a notice, while a
            // reply with no "datas" at all still posts the refresh.
            if (params->has("datas") && !params->getArray("datas"))
                return;
            if (params->has("datas"))
                PENDING(); // the alliance keeps no zones yet
            post(AllianceManager::zonesRefresh);
        },
        errorHint);
}
