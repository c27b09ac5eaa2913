/*
 * Passes the replies for cargo, online time and sign-in rewards to PortActController, which holds
 * the state behind them. Commands that override takeAnswer hand over refusals as well, while those
 * with take leave refusals to the base. Where a reply can fail to come, handleNoReply runs the
 * base handling first and then posts an end notice, so that whoever waits for the result is
 * released.
 */
#include "Net/command/PortCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/AllianceManager.h"
#include "controller/PortActController.h"

void TimeRwdCommand::takeAnswer(ValueDict* params)
{
    PortActController::getInstance()->endTimeRwd(params);
}

void TimeRwdCommand::handleNoReply()
{
    CommandBase::handleNoReply();
    // The notice carries an empty dictionary, not a null object.
    post(PortActController::cargoRewardEnd, ValueDict::create());
}

void TimeExchangeInitCommand::take(ValueDict* params)
{
    // The kind is not sent to the server; it goes from the sender to the controller unchanged.
    PortActController::getInstance()->endGetExchangeData(params, m_kind);
}

TimeExchangeCommand::TimeExchangeCommand(int minutes, int secondsOnline) : CommandBase("online.reward")
{
    putParam("online", minutes);
    putParam("time", secondsOnline);
}

void TimeExchangeCommand::takeAnswer(ValueDict* params)
{
    PortActController::getInstance()->endExchange(params);
}

void TimeExchangeCommand::handleNoReply()
{
    CommandBase::handleNoReply();
    post(PortActController::timeExchange);
}

void DailyRewardInitCommand::take(ValueDict* params)
{
    PortActController::getInstance()->endGetDailyRwdData(params);
}

DailyRewardCheckInCommand::DailyRewardCheckInCommand(bool vip, int num, int newNum, int oldNum)
    : CommandBase("signIn.reward"), m_vip(vip)
{
    putParam("vip", vip ? 1 : 0);
    putParam("num", num);
    putParam("newNum", newNum);
    putParam("oldNum", oldNum);
}

void DailyRewardCheckInCommand::takeAnswer(ValueDict* params)
{
    // The reply does not have to say which reward was taken: m_vip, kept from the request, tells
    // the controller.
    PortActController::getInstance()->endGetCheckInRwd(params, m_vip);
    post(AllianceManager::helpNumChange);
}

void DailyRewardCheckInCommand::handleNoReply()
{
    CommandBase::handleNoReply();
    // Without a reply it is unknown whether the server has booked the reward, so the flag is set
    // before the end of the check-in is announced.
    PortActController::getInstance()->m_dayChanged = true; // he may have it
    PortActController::getInstance()->postCheckInEnd(m_vip);
}

void NewPlayerRewardCommand::takeAnswer(ValueDict* params)
{
    PortActController::getInstance()->endGetNewPlayerRD(params);
}

void NewPlayerRewardCommand::handleNoReply()
{
    CommandBase::handleNoReply();
    post(PortActController::newPlayerRewardFailed);
}
