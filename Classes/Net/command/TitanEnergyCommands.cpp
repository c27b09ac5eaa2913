/*
 * Sends and collects the energy presents of friends and passes the results to the friends
 * controller, the titans model or the listeners of a notice. The presents still waiting arrive
 * both when they are asked for and after some were taken, and the same notice serves both.
 */
#include "Net/command/TitanEnergyCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/FriendsController.h"
#include "engine/base/ValueArray.h"
#include "view/titans/QBTitansModel.h"

KillTitanSendEnergyCmd::KillTitanSendEnergyCmd(const std::string& uids) : CommandBase("killTitan.send.energy")
{
    putParam("uids", uids);
}

bool KillTitanSendEnergyCmd::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    // A reply without params is still taken as this command's own; the friends' states just stay
    // as they are.
    if (ValueDict* params = reply->getDict("params"))
        FriendsController::getInstance()->updateFriendSendEnergyState(params);
    return true;
}

void KillTitanGetEnergyListCommand::take(ValueDict* params)
{
    if (ValueArray* presents = params->getArray("arr"))
        post(energyPresents, presents);
}

KillTitangetEnergyCmd::KillTitangetEnergyCmd(const std::string& uuids) : CommandBase("killTitan.award.energy")
{
    putParam("uuids", uuids);
}

void KillTitangetEnergyCmd::takeAnswer(ValueDict* params)
{
    const ValueDict* left = params->getDict("list");
    // Here the presents lie one level deeper, as "arr" within "list". If either is missing, no
    // notice goes out.
    if (ValueArray* presents = left ? left->getArray("arr") : nullptr)
        post(energyPresents, presents);
    if (params->has("energy"))
    {
        // The reply's "energy" is a gain, not a total: 20 on top of 35 makes 55. Without a player
        // record it is not added, but the refresh is posted all the same.
        if (QBTitansPlayerVO* player = QBTitansModel::shared()->getPlayerVO())
            player->energy += params->getInt("energy");
        post(QBTitansModel::refreshEnergy);
    }
}

void KillTitanInviteFBFriendAward::takeAnswer(ValueDict* params)
{
    // A reply that doesn't mention "canInvite" leaves the earlier answer standing.
    if (params->has("canInvite"))
        FriendsController::getInstance()->canInvite = params->getInt("canInvite") != 0;
}
