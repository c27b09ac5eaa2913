/*
 * Sends the requests about the city's wall, fire and defenders. Some differ from `CommandBase`
 * only in the manner given beside the key, which decides the error notice and the callbacks. The
 * two troop commands take their replies themselves and hand the params to `TroopsController`.
 */
#include "Net/command/CityDefenseCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/TroopsController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"

AddDefenseCommand::AddDefenseCommand() : CommandBase("world.user.rcd", hinted) {}

BuyCityDefCommand::BuyCityDefCommand()
    : CommandBase("buy.citydef",
                  {.error = textDialog, .failure = withError, .success = withParams, .needsParams = true})
{
}

void BuyCityDefCommand::take(ValueDict* params)
{
    if (params->read("remainGold", player().gold))
        post(ResourceInfo::resourcesUpdate);
}

TroopsCommand::TroopsCommand(const std::string& key, const std::string& defenders, int autoType)
    : CommandBase(key)
{
    // "12:0|15:0" puts the parameters "12" and "15", each with the value 0. A piece without a
    // second field is skipped.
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
    // Either key is accepted, whichever one this command was sent with, but only "wall.defence"
    // reaches the controller. No callback runs here.
    const std::string key = reply->getText("cmd");
    if (key == "wall.defence")
        TroopsController::getInstance()->retSaveDefence(paramsOf(reply));
    return key == "wall.defence" || key == "wall.prepare";
}

TroopsAutoCommand::TroopsAutoCommand(int autoType) : CommandBase("wall.auto.def")
{
    putParam("autoType", autoType);
}

void TroopsAutoCommand::takeAnswer(ValueDict* params)
{
    // This replaces the base version, so refusals reach the controller too, and neither `refuse`
    // nor a callback runs.
    TroopsController::getInstance()->retSaveAutoDefence(params);
}

CityDefenceCommand::CityDefenceCommand()
    : CommandBase("general.def.ch", {.failure = withError, .success = withParams, .needsParams = true})
{
}
