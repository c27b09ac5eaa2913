/*
 * Sends the trial's requests and passes the replies to ActivityController without looking for an
 * errorCode. Start, buy, reward and finish name their handler as a member pointer, while the
 * attack calls its own.
 */
#include "Net/command/TrialCommands.h"

#include "controller/ActivityController.h"

void TrialCommand::takeAnswer(ValueDict* params)
{
    (ActivityController::getInstance()->*m_ending)(params);
}

TrialStartCmd::TrialStartCmd(int type)
    : TrialCommand("trial.start", &ActivityController::endStartTrialCmd), m_type(type)
{
    putParam("type", type);
}

void TrialStartCmd::takeAnswer(ValueDict* params)
{
    // endStartTrialCmd gets nothing but the params, so the chosen type travels in them as text: 2
    // becomes "2".
    params->set("type", std::to_string(m_type));
    TrialCommand::takeAnswer(params);
}

TrialBuyCmd::TrialBuyCmd() : TrialCommand("trial.buy", &ActivityController::endTrialBuyCmd) {}

TrialRwdCmd::TrialRwdCmd() : TrialCommand("trial.reward", &ActivityController::endTrialRwdCmd) {}

TrialFinishCmd::TrialFinishCmd() : TrialCommand("trial.finish", &ActivityController::endTrialFinishCmd) {}

TrialAtkCmd::TrialAtkCmd(ValueDict* attack) : CommandBase("trial.atk")
{
    putParam("gold", attack->getBool("gold"));
    putParam("ids", attack->getText("ids"));
}

void TrialAtkCmd::takeAnswer(ValueDict* params)
{
    ActivityController::getInstance()->endAtkCmd(params);
}

void TrialAtkCmd::handleNoReply()
{
    // Without a reply endAtkCmd doesn't run, so the flag is cleared here.
    ActivityController::getInstance()->m_atkSending = false;
    CommandBase::handleNoReply();
}
