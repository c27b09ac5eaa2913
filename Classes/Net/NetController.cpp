#include "Net/NetController.h"

#include "Net/command/CommandBase.h"
#include "engine/base/Log.h"

NetController::NetController() = default;

NetController* NetController::shared()
{
    static auto* controller = new NetController;
    return controller;
}

void NetController::send(CommandBase*)
{
    PENDING();
}
void NetController::handleRecieve(ValueDict*)
{
    PENDING();
}
bool NetController::checkIsAlreadyInQueue(CheckType, const std::string&, ValueDict*)
{
    PENDING();
    return false;
}
void NetController::cancelForTarget(RefObject*)
{
    PENDING();
}
void NetController::clearRequestQueue()
{
    PENDING();
}
void NetController::clearAllRequest()
{
    PENDING();
}
bool NetController::isProcessing() const
{
    PENDING();
    return false;
}
void NetController::connect()
{
    PENDING();
}
void NetController::disconnect()
{
    PENDING();
}
bool NetController::isConnected()
{
    PENDING();
    return false;
}
bool NetController::isNetWorkOK()
{
    PENDING();
    return false;
}
std::string NetController::getIpByType(int)
{
    PENDING();
    return "";
}
void NetController::checkNetWork(const std::string&)
{
    PENDING();
}
