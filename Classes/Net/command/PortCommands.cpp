#include "Net/command/PortCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/AllianceManager.h"
#include "controller/PortActController.h"

bool TimeRwdCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    PortActController::getInstance()->endTimeRwd(paramsOf(reply));
    return true;
}

void TimeRwdCommand::handleNoReply()
{
    CommandBase::handleNoReply();
    post(PortActController::cargoRewardEnd, ValueDict::create());
}

bool TimeExchangeInitCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(
        reply,
        [this](ValueDict* params) { PortActController::getInstance()->endGetExchangeData(params, m_kind); },
        errorHint);
}

TimeExchangeCommand::TimeExchangeCommand(int minutes, int secondsOnline) : CommandBase("online.reward")
{
    putParam("online", minutes);
    putParam("time", secondsOnline);
}

bool TimeExchangeCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    PortActController::getInstance()->endExchange(paramsOf(reply));
    return true;
}

void TimeExchangeCommand::handleNoReply()
{
    CommandBase::handleNoReply();
    post(PortActController::timeExchange);
}

bool DailyRewardInitCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(
        reply, [](ValueDict* params) { PortActController::getInstance()->endGetDailyRwdData(params); },
        errorHint);
}

DailyRewardCheckInCommand::DailyRewardCheckInCommand(bool vip, int num, int newNum, int oldNum)
    : CommandBase("signIn.reward"), m_vip(vip)
{
    putParam("vip", vip ? 1 : 0);
    putParam("num", num);
    putParam("newNum", newNum);
    putParam("oldNum", oldNum);
}

bool DailyRewardCheckInCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    PortActController::getInstance()->endGetCheckInRwd(paramsOf(reply), m_vip);
    post(AllianceManager::helpNumChange);
    return true;
}

void DailyRewardCheckInCommand::handleNoReply()
{
    CommandBase::handleNoReply();
    PortActController::getInstance()->m_dayChanged = true; // he may have it
    PortActController::getInstance()->postCheckInEnd(m_vip);
}

bool NewPlayerRewardCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    PortActController::getInstance()->endGetNewPlayerRD(paramsOf(reply));
    return true;
}

void NewPlayerRewardCommand::handleNoReply()
{
    CommandBase::handleNoReply();
    post(PortActController::newPlayerRewardFailed);
}
