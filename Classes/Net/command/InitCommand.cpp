/*
 * Fetches the log-in data at the start, gives them to `LogInData`, and then asks for the version
 * of the player's picture. The small commands beside it report the end of the start and a changed
 * device.
 */
#include "Net/command/InitCommand.h"

#include "Ext/Everyday.h"
#include "Net/LogInData.h"
#include "Net/NetController.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"

InitCommand::InitCommand() : CommandBase("login.init") {}

CheckType InitCommand::getCheckType()
{
    return GlobalData::shared()->initFinished ? CheckType::sameKey : CheckType::never;
}

bool InitCommand::handleRecieve(ValueDict* reply)
{
    LOG_INFO("InitCommand::handleRecieve");
    // A reply with an errorCode is turned away before `LogInData` sees it, so the data of before
    // stay and nothing that waits is let go.
    if (!checkCmd(reply) || !paramsOf(reply)->getText("errorCode").empty())
        return false;
    LogInData::shared()->take(paramsOf(reply));
    // What waited for these data goes out, as after an "init".
    NetController::shared()->onLoginFinish(nullptr);
    (new RequestPicVerCommand)->sendAndRelease();
    return true;
}

RequestPicVerCommand::RequestPicVerCommand() : CommandBase("user.request.picVer") {}

void RequestPicVerCommand::takeAnswer(ValueDict* params)
{
    player().picVer = params->getInt("picVer");
    LOG_INFO("RequestPicVerCommand picVer:%d", player().picVer);
}

LogInitEndCmd::LogInitEndCmd() : CommandBase("login.init.end", hinted) {}

PhoneDeviceCommand::PhoneDeviceCommand(const std::string& device) : CommandBase("save.phone.device")
{
    putParam("phoneDevice", device);
}
