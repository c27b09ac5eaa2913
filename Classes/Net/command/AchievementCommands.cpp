/*
 * Exchanges achievements and medals with the server and passes the replies to
 * AchievementController, which holds the state that the views read. The full list comes first;
 * claiming a reward then changes single entries of it and brings the next level. Notifications go
 * out after the controller has been updated, so that listeners read the new state. The commands
 * without a reply handler here just send their parameter.
 */
#include "Net/command/AchievementCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/command/FailureNotice.h"
#include "controller/AchievementController.h"
#include "controller/GCMRewardController.h"
#include "controller/RewardController.h"
#include "model/GlobalData.h"

AchieveGetCommand::AchieveGetCommand() : CommandBase("achieve.ls") {}

void AchieveGetCommand::take(ValueDict* params)
{
    AchievementController* achievements = AchievementController::getInstance();
    achievements->m_dataLoaded = true;
    achievements->updateAchievement(params->getArray("list"));
    // A report to Google that was asked for before the list had come is made up for now; it has to
    // follow the update, which supplies the achievements.
    if (achievements->m_googlePostPending)
        achievements->postCompleteAchievementToGoogle();
}

AchieveGetRewardCommand::AchieveGetRewardCommand(const std::string& id)
    : CommandBase("achieve.reward"), m_id(id)
{
    putParam("id", id);
    // Lets the window know of a failure, since take runs only for a successful claim.
    setFailCallback(postWhenFailed(AchievementController::rewardFailed));
}

void AchieveGetRewardCommand::takeAnswer(ValueDict* params)
{
    CommandBase::takeAnswer(params);
    params->read("medal", GlobalData::shared()->medalId); // a refusal may tell it too
}

void AchieveGetRewardCommand::take(ValueDict* params)
{
    if (ValueArray* rewards = params->getArray("reward"))
    {
        // What flies is read first: granting empties the list.
        GCMRewardController* flights = GCMRewardController::getInstance();
        flights->flyToolReward(flights->getFlyArr(rewards));
        CCCommonUtils::flyHint("", "", RewardController::getInstance()->retReward(rewards, true));
    }
    AchievementController* achievements = AchievementController::getInstance();
    // The map is searched by a key derived from the id, and the entry may be absent; the id is
    // recorded as finished even then.
    const auto shown = achievements->m_achievementMap.find(achievements->getKeyByItemId(m_id));
    if (shown != achievements->m_achievementMap.end())
        shown->second.state = AchievementInfo::taken;
    achievements->m_finishedIds[m_id] = 1;
    // The claimed level is marked before the next one is merged in, and the change is posted after
    // both, so no listener sees a half-finished step.
    achievements->updateAchievement(params->getDict("next"), false);
    post(AchievementController::achievementStateChange);
    achievements->updateMyMedalInfo();
}

AchieveFindCmd::AchieveFindCmd() : OneWayCommand("achieve.find") {}

AchieveReceiveCommand::AchieveReceiveCommand(const std::string& id) : CommandBase("achieve.receive")
{
    putParam("id", id);
}

MedalInitCommand::MedalInitCommand() : CommandBase("medal.list") {}

void MedalInitCommand::take(ValueDict* params)
{
    // A reply without the list leaves the medals as they were.
    if (ValueArray* medals = params->getArray("medal"))
        AchievementController::getInstance()->initMedalInfo(medals);
}

MedalSaveCommand::MedalSaveCommand(const std::string& medal) : OneWayCommand("medal.save")
{
    putParam("medal", medal);
}
