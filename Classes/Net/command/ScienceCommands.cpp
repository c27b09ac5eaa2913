/*
 * Sends the orders for research and for alliance donations. Apart from the first load, which fills
 * `ScienceInfo` itself, the commands give `ScienceCommand` a method of `ScienceController`, and
 * its `takeAnswer` calls that method with the reply, even a refusal. Two alliance commands go on
 * after this call, one to show an error and the other to show the contribution gained. When no
 * reply comes, these two also bring back the row's button or ask for the offers again.
 */
#include "Net/command/ScienceCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "controller/LocalController.h"
#include "controller/ScienceController.h"
#include "model/GlobalData.h"

ScienceDataInitCommand::ScienceDataInitCommand() : CommandBase("science.data.init") {}

void ScienceDataInitCommand::takeAnswer(ValueDict* params)
{
    ScienceInfo& tree = GlobalData::shared()->scienceInfo;
    // Runs before the states are read, and even if the reply has no "science" list; in that case
    // no notice goes out.
    tree.initSelf();
    if (ValueArray* states = params->getArray("science"))
    {
        tree.initScienceState(states);
        post(ScienceController::dataRefresh);
    }
    ScienceController::getInstance()->initAllianceScienceData(params->getArray("allianceScience"));
}

void ScienceCommand::takeAnswer(ValueDict* params)
{
    (ScienceController::getInstance()->*m_take)(params);
}

// The player's research

ScienceResearchCommand::ScienceResearchCommand(int scienceId, int gold)
    : ScienceCommand("science.research", &ScienceController::retResearchScience)
{
    // The player's research sends its id as text, 7 as "7", while the alliance's commands below
    // send a number.
    putParam("itemId", std::to_string(scienceId));
    putParam("gold", gold);
}

ScienceDirectlyCommand::ScienceDirectlyCommand(int scienceId)
    : ScienceCommand("science.directly", &ScienceController::retDirResearchScience)
{
    putParam("itemId", std::to_string(scienceId));
}

ScienceResearchFinishCommand::ScienceResearchFinishCommand(int scienceId, const std::string& queueUuid)
    : ScienceCommand("science.upgrade", &ScienceController::retFinishScience)
{
    putParam("itemId", std::to_string(scienceId));
    putParam("uuid", queueUuid);
}

// The alliance's

AllScienceResearchCommand::AllScienceResearchCommand(int scienceId)
    : ScienceCommand("al.science.research", &ScienceController::endResearchAccSc)
{
    putParam("scienceId", scienceId);
}

void AllScienceResearchCommand::takeAnswer(ValueDict* params)
{
    // The controller takes the refusal in before the player is told of the error.
    ScienceCommand::takeAnswer(params);
    const std::string error = params->getText("errorCode");
    if (!error.empty())
        showError(error);
}

/** Its row has put the button away, and shows it again. */
void AllScienceResearchCommand::handleNoReply()
{
    // The id comes from the request's own parameters, as there is no reply to read it from.
    post(ScienceController::alliancePush, getData()->getInt("scienceId"));
    ScienceCommand::handleNoReply();
}

AllScienceDonateCommand::AllScienceDonateCommand(int scienceId, int option)
    : ScienceCommand("al.science.donate", &ScienceController::endDonate)
{
    putParam("scienceId", scienceId);
    putParam("option", option);
    // Option 1 takes the low amount, 2 the middle one and any other value the high one. A science
    // that the controller doesn't find leaves the contribution at 0.
    if (const AllianceScienceInfo* science = ScienceController::getInstance()->findAllianceScience(scienceId))
        m_contribution = option == 1   ? science->lowContribute
                         : option == 2 ? science->midContribute
                                       : science->highContribute;
}

void AllScienceDonateCommand::takeAnswer(ValueDict* params)
{
    ScienceCommand::takeAnswer(params);
    if (!params->getText("errorCode").empty())
        return;
    // The amount was kept before sending, so it still fits the accepted offer after the controller
    // has taken the reply. With 20 promised, both places in the text get "20".
    const std::string gain = std::to_string(m_contribution);
    CCCommonUtils::flyHint("Contribution_icon.png", "", localText("115808", {gain, gain}), 3,
                           getData()->getInt("option") == 1 ? 100 : 250);
}

void AllScienceDonateCommand::handleNoReply()
{
    // It may have been taken, and then there are other offers.
    ScienceController::getInstance()->startDonateRefresh(getData()->getInt("scienceId"));
    CommandBase::handleNoReply();
}

AllScienceDonateRefreshCommand::AllScienceDonateRefreshCommand(int scienceId)
    : ScienceCommand("al.science.fresh", &ScienceController::endDonateRefresh)
{
    putParam("scienceId", scienceId);
}

/** Goes out `alone`: one wait is paid for once. */
AllScienceDonateCDCommand::AllScienceDonateCDCommand()
    : ScienceCommand("al.science.donate.cd", &ScienceController::endCDDonate)
{
}
