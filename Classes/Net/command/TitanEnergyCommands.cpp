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
    if (ValueDict* params = reply->getDict("params"))
        FriendsController::getInstance()->updateFriendSendEnergyState(params);
    return true;
}

bool KillTitanGetEnergyListCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(
        reply,
        [](ValueDict* params)
        {
            if (ValueArray* presents = params->getArray("arr"))
                post(energyPresents, presents);
        },
        errorHint);
}

KillTitangetEnergyCmd::KillTitangetEnergyCmd(const std::string& uuids) : CommandBase("killTitan.award.energy")
{
    putParam("uuids", uuids);
}

bool KillTitangetEnergyCmd::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    const ValueDict* params = paramsOf(reply);
    const ValueDict* left = params->getDict("list");
    if (ValueArray* presents = left ? left->getArray("arr") : nullptr)
        post(energyPresents, presents);
    if (params->has("energy"))
    {
        if (QBTitansPlayerVO* player = QBTitansModel::shared()->getPlayerVO())
            player->energy += params->getInt("energy");
        post(QBTitansModel::refreshEnergy);
    }
    return true;
}

bool KillTitanInviteFBFriendAward::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    if (const ValueDict* params = paramsOf(reply); params->has("canInvite"))
        FriendsController::getInstance()->canInvite = params->getInt("canInvite") != 0;
    return true;
}
