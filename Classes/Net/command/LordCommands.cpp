#include "Net/command/LordCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/ToolController.h"
#include "model/GlobalData.h"

WinPointsUseCommand::WinPointsUseCommand(const std::string& skillId) : CommandBase("winpoints.use")
{
    putParam("skillId", skillId);
}

bool WinPointsUseCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(reply,
                     [this](ValueDict* params)
                     {
                         params->read("remainPoints", GlobalData::shared()->playerInfo.winPoint);
                         if (const ValueDict* effects = params->getDict("itemEffectObj"))
                             ToolController::getInstance()->takeStatuses(params->getInt("itemId"), effects);
                         callSuccess(NetResult::createWithSuccess(params));
                         CCSafeNotificationCenter::sharedNotificationCenter()->postNotification(
                             winPointChange);
                     });
}
