#include "Net/command/TrialCommands.h"

#include "controller/ActivityController.h"

void TrialCommand::take(ValueDict* params)
{
    (ActivityController::getInstance()->*m_ending)(params);
}

TrialStartCmd::TrialStartCmd(int type)
    : TrialCommand("trial.start", &ActivityController::endStartTrialCmd), m_type(type)
{
    putParam("type", type);
}

void TrialStartCmd::take(ValueDict* params)
{
    params->set("type", std::to_string(m_type));
    TrialCommand::take(params);
}

TrialBuyCmd::TrialBuyCmd() : TrialCommand("trial.buy", &ActivityController::endTrialBuyCmd) {}

TrialRwdCmd::TrialRwdCmd() : TrialCommand("trial.reward", &ActivityController::endTrialRwdCmd) {}

TrialFinishCmd::TrialFinishCmd() : TrialCommand("trial.finish", &ActivityController::endTrialFinishCmd) {}

TrialAtkCmd::TrialAtkCmd(ValueDict* attack) : CommandBase("trial.atk", {.error = ignored})
{
    putParam("gold", attack->getBool("gold"));
    putParam("ids", attack->getText("ids"));
}

void TrialAtkCmd::take(ValueDict* params)
{
    ActivityController::getInstance()->endAtkCmd(params);
}

void TrialAtkCmd::handleNoReply()
{
    ActivityController::getInstance()->m_atkSending = false;
    CommandBase::handleNoReply();
}
