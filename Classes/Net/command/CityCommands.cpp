/*
 * Takes the replies about city zombies, alliance help and alliance territory. The zombie request
 * only claims its reply; the others give `takeReply` a function for the params and the notice for
 * an error. The help and tax functions write to the shared player info in `GlobalData` first and
 * post afterwards, so that listeners find the new values already stored.
 */
#include "Net/command/CityCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/AllianceManager.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "model/GlobalData.h"

namespace
{
/** Requests of others that the player has not answered yet. */
int countOpenRequests(const ValueArray* requests, const std::string& player)
{
    int count = 0;
    // A null list counts as 0. Of three requests, one sent by the player, one with the player in
    // its "record" and one with neither, only the last counts, so the result is 1.
    for (int i = 0; requests && i < requests->count(); ++i)
    {
        const auto* request = dynamic_cast<ValueDict*>(requests->get(i));
        if (!request || request->getText("senderId") == player)
            continue;
        // Without a "record" nobody has helped yet, so the request stays open.
        const ValueArray* helpers = request->getArray("record");
        bool isAnswered = false;
        for (int j = 0; helpers && j < helpers->count(); ++j)
            isAnswered = isAnswered || helpers->getText(j) == player;
        count += isAnswered ? 0 : 1;
    }
    return count;
}
} // namespace

ZombiePushCommand::ZombiePushCommand(const std::string& zombieId) : CommandBase("get.zombie")
{
    if (!zombieId.empty())
        putParam("zombieId", zombieId);
}

bool ZombiePushCommand::handleRecieve(ValueDict* reply)
{
    // The reply is claimed by its key alone: its params are not read, and no callback runs from
    // here.
    return checkCmd(reply);
}

StaminaAllianceHelpShowCommand::StaminaAllianceHelpShowCommand() : CommandBase("al.stamina.showhelp") {}

bool StaminaAllianceHelpShowCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(
        reply,
        [](ValueDict* params)
        {
            PlayerInfo& player = GlobalData::shared()->playerInfo;
            player.allianceInfo.helpcount = countOpenRequests(params->getArray("helps"), player.uid);
            post(AllianceManager::helpNumChange);
            // The second notice hands on the whole params, and goes out only while the player is
            // in an alliance.
            if (player.isInAlliance())
                post("msg_stamina_alliance_help", params);
        },
        noNotice);
}

AllianceTerritoryTaxRwdCmd::AllianceTerritoryTaxRwdCmd() : CommandBase("alliance.tile.info.get") {}

bool AllianceTerritoryTaxRwdCmd::handleRecieve(ValueDict* reply)
{
    return takeReply(
        reply,
        [](ValueDict* params)
        {
            AllianceInfo& alliance = GlobalData::shared()->playerInfo.allianceInfo;
            params->read("tiles_num", alliance.selfTileNum);
            // An "award" of 0 gives 1 and an "award" of 1 gives 0. A missing "award" also gives 0,
            // which is why `has` is asked first.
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
            // "datas" that is present but not an array ends here without a notice; a reply with no
            // "datas" at all still posts the refresh.
            if (params->has("datas") && !params->getArray("datas"))
                return;
            if (params->has("datas"))
                PENDING(); // the alliance keeps no zones yet
            post(AllianceManager::zonesRefresh);
        },
        errorHint);
}
