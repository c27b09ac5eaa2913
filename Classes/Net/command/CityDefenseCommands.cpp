#include "Net/command/CityDefenseCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/TroopsController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"

AddDefenseCommand::AddDefenseCommand() : CommandBase("world.user.rcd") {}

bool AddDefenseCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(reply, errorHint);
}

BuyCityDefCommand::BuyCityDefCommand() : CommandBase("buy.citydef") {}

bool BuyCityDefCommand::handleRecieve(ValueDict* reply)
{
    return reply->getDict("params") && takeReply(reply,
                                                 [](ValueDict* params)
                                                 {
                                                     if (params->read("remainGold", player().gold))
                                                         post(ResourceInfo::resourcesUpdate);
                                                 });
}

TroopsCommand::TroopsCommand(const std::string& key, const std::string& defenders, int autoType)
    : CommandBase(key)
{
    for (const std::string& defender : CCCommonUtils::splitString(defenders, "|"))
    {
        const std::vector<std::string> fields = CCCommonUtils::splitString(defender, ":");
        if (fields.size() >= 2)
            putParam(fields[0], wholeOf(fields[1]));
    }
    if (autoType >= 0)
        putParam("autoType", autoType);
}

bool TroopsCommand::handleRecieve(ValueDict* reply)
{
    const std::string key = reply->getText("cmd");
    if (key == "wall.defence")
        TroopsController::getInstance()->retSaveDefence(paramsOf(reply));
    return key == "wall.defence" || key == "wall.prepare";
}

TroopsAutoCommand::TroopsAutoCommand(int autoType) : CommandBase("wall.auto.def")
{
    putParam("autoType", autoType);
}

bool TroopsAutoCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    TroopsController::getInstance()->retSaveAutoDefence(paramsOf(reply));
    return true;
}

CityDefenceCommand::CityDefenceCommand() : CommandBase("general.def.ch") {}

bool CityDefenceCommand::handleRecieve(ValueDict* reply)
{
    return checkCmd(reply) && reply->getDict("params") && takeReply(reply, noNotice);
}
