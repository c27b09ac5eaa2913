/*
 * Passes replies about the alliance's sea monsters to the `SeaMonsterController`. Joining a hunt
 * overrides `takeAnswer`, to tell the player of a failure itself; the other commands override
 * `take`.
 */
#include "Net/command/SeaMonsterCommands.h"

#include "controller/SeaMonsterController.h"

SeaMonsterApplyCommand::SeaMonsterApplyCommand(const std::string& monsterUid) : CommandBase("al.kraken.apply")
{
    putParam("uuid", monsterUid);
}

void SeaMonsterApplyCommand::takeAnswer(ValueDict* params)
{
    const std::string uid = params->getText("uuid");
    // A reply without "uuid" counts as a failure even if it names no error, because the controller
    // is told of the monster by that id.
    if (!params->getText("errorCode").empty() || uid.empty())
    {
        hint("7100273");
        callFail(NetResult::createWithFail(params));
        return;
    }
    SeaMonsterController::getInstance()->applySeaMonster(uid);
    callSuccess(NetResult::createWithSuccess(params));
}

void SeaMonsterOpenPanelCommand::take(ValueDict* params)
{
    // Without a list the controller isn't called.
    if (ValueArray* list = params->getArray("list"))
        SeaMonsterController::getInstance()->initSeaMonsterInfo(list);
}

void SeaMonsterRewardCommand::take(ValueDict* params)
{
    SeaMonsterController::getInstance()->gerReward(params);
}

void SeaMonsterOneInfoCommand::take(ValueDict* params)
{
    SeaMonsterController::getInstance()->initSeaMonsterOneInfo(params);
}
