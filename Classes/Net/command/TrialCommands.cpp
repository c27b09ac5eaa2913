#include "Net/command/TrialCommands.h"

#include "controller/ActivityController.h"

bool TrialCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    complete(params);
    (ActivityController::getInstance()->*m_ending)(params);
    return true;
}

TrialStartCmd::TrialStartCmd(int type)
    : TrialCommand("trial.start", &ActivityController::endStartTrialCmd), m_type(type)
{
    putParam("type", type);
}

void TrialStartCmd::complete(ValueDict* params)
{
    params->set("type", std::to_string(m_type));
}

TrialBuyCmd::TrialBuyCmd() : TrialCommand("trial.buy", &ActivityController::endTrialBuyCmd) {}

TrialRwdCmd::TrialRwdCmd() : TrialCommand("trial.reward", &ActivityController::endTrialRwdCmd) {}

TrialFinishCmd::TrialFinishCmd() : TrialCommand("trial.finish", &ActivityController::endTrialFinishCmd) {}

TrialAtkCmd::TrialAtkCmd(ValueDict* attack) : CommandBase("trial.atk")
{
    putParam("gold", attack->getBool("gold"));
    putParam("ids", attack->getText("ids"));
}

bool TrialAtkCmd::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ActivityController::getInstance()->endAtkCmd(paramsOf(reply));
    return true;
}

void TrialAtkCmd::handleNoReply()
{
    ActivityController::getInstance()->m_atkSending = false;
    CommandBase::handleNoReply();
}
