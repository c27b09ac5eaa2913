#include "Net/command/SeaMonsterCommands.h"

#include "controller/SeaMonsterController.h"

SeaMonsterApplyCommand::SeaMonsterApplyCommand(const std::string& monsterUid) : CommandBase("al.kraken.apply")
{
    putParam("uuid", monsterUid);
}

bool SeaMonsterApplyCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    const std::string uid = params->getText("uuid");
    if (!params->getText("errorCode").empty() || uid.empty())
    {
        callFail(NetResult::createWithFail(params));
        return true;
    }
    SeaMonsterController::getInstance()->applySeaMonster(uid);
    callSuccess(NetResult::createWithSuccess(params));
    return true;
}

bool SeaMonsterOpenPanelCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(
        reply,
        [](ValueDict* params)
        {
            if (ValueArray* list = params->getArray("list"))
                SeaMonsterController::getInstance()->initSeaMonsterInfo(list);
        },
        noNotice);
}

bool SeaMonsterRewardCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(
        reply, [](ValueDict* params) { SeaMonsterController::getInstance()->gerReward(params); }, noNotice);
}

bool SeaMonsterOneInfoCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(
        reply, [](ValueDict* params) { SeaMonsterController::getInstance()->initSeaMonsterOneInfo(params); },
        noNotice);
}
