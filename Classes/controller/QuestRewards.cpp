/*
 * Sends the claims for quest and stage rewards and takes in what comes back. A quest's claim
 * raises m_isGettingReward, which a timer lowers after longestClaim; success takes the quest out
 * of the open ones. The two pairs of startGet and endGet methods fill m_rewardInfos, the lists of
 * rewards by reward id. startGetRewardById has to come before its reply, because it notes the id
 * under which the reply is filed. The replies change the records first and post their notice last,
 * so that listeners read the new state.
 */
#include "controller/QuestController.h"

#include "AppLibHelper.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Net/command/QuestCommands.h"
#include "controller/GCMRewardController.h"
#include "controller/GameController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Scheduler.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
constexpr const char* tutorialQuest = "2100101"; // who claims it has finished the tutorial
constexpr const char* claimingStep = "3076900";  // of the tutorial: it points at the display's quest line
constexpr const char* lastShareKey = "facebookShareDataTime";
constexpr float longestClaim = 5; // seconds after which another may be made without a reply

/** As often as the server's rule allows, and only with the player's permission. */
void shareFinishedQuest()
{
    if (!FBUtilies::fbIsLogin())
        return;
    GlobalData* global = GlobalData::shared();
    const auto found = global->facebookShareConfigs.find("finish_quest");
    if (found == global->facebookShareConfigs.end() || !found->second)
        return;
    const ValueDict* rule = found->second;
    UserDefaults* saved = UserDefaults::shared();
    const double last = realOf(saved->getText(lastShareKey));
    // With a last share at 1000 and a Limit of 600 the earliest is 1600, and the next share goes
    // out from 1601 on. A last time of 0 sets no wait.
    const double earliest = last > 0 ? last + rule->getDouble("Limit") : last;
    const int now = serverTime();
    if (rule->getInt("ON") != 1 || now <= earliest || !FBUtilies::fbHasGranted(rule->getText("permissions")))
        return;

    // Saved before the texts are looked at, so the wait starts anew also when the rule names no
    // action and nothing is posted.
    saved->setText(lastShareKey, std::to_string(now));
    saved->flush();
    const std::string action = rule->getText("action");
    const std::string objectType = rule->getText("object_type");
    const std::string object = rule->getText("object");
    if (action.empty() || objectType.empty() || object.empty())
        return;
    FBUtilies::fbPostAction(action, objectType, object);
    const std::string ref = rule->getText("ref");
    GameController::callQMApi("action=publish_feed" + (ref.empty() ? "" : "." + ref));
}

/** Tells the player when it was, and the quest window, which waits. */
bool wasRefused(const ValueDict* params)
{
    // The presence of the key alone marks a refusal. Callers must stop then and leave their
    // records as they were.
    if (!params->has("errorCode"))
        return false;
    hint(params->getText("errorCode"));
    post(QuestController::questStageFailed);
    return true;
}
} // namespace

// A quest's reward

void QuestController::getReward(const std::string& id, bool fromHud)
{
    m_isGettingReward = true;
    auto* command = new QuestRewardCommand(id, fromHud);
    // The step is sent along only when the claim comes from the display while the tutorial points
    // there.
    if (fromHud && GuideController::share()->getCurGuideID() == claimingStep)
        command->putParam("guideStep", claimingStep);
    command->sendAndRelease();
    // The earlier timer is taken off first, so that the time counts from the latest claim.
    Scheduler::shared()->unschedule(&QuestController::resetGettingRewardFlag, this);
    Scheduler::shared()->schedule(&QuestController::resetGettingRewardFlag, this, longestClaim, 0);
    shareFinishedQuest();
}

void QuestController::resetGettingRewardFlag(float /*unused*/)
{
    Scheduler::shared()->unschedule(&QuestController::resetGettingRewardFlag, this);
    m_isGettingReward = false;
}

// The quest leaves the open ones but stays in m_allQuests. An id that is in none of the maps
// changes nothing, yet the notice is still posted.
void QuestController::getRewardSuccessHandle(const std::string& id)
{
    if (m_allQuests.contains(id))
    {
        if (id == tutorialQuest)
        {
            // With a popup open the tutorial's display is left alone.
            if (PopupViewController::getInstance()->getCurrViewCount() == 0)
                UIComponent::getInstance()->CheckGuideUIShow();
            AppLibHelper::sendAdjustTrack("tutorial_over");
            AppLibHelper::triggerEventCompletedTutorial();
        }
        m_currentQuests.erase(id);
    }
    m_ckfTasks.erase(id);
    postQuestStateChangeNotification();
}

// Stages

void QuestController::startGetStageRd()
{
    (new QuestStageRDCommand())->sendAndRelease();
}

void QuestController::endGetStateRd(ValueDict* params)
{
    if (wasRefused(params))
        return;
    m_taskCompleteId = params->getInt("taskCompleteId");
    // Read after the stage has been set, since nextRdInfo belongs to the new one: if that stage's
    // row names reward "500", the list is filed under 500.
    const std::string rewardId = rowOf(m_taskCompleteId)->getText("reward");
    m_rewardInfos[wholeOf(rewardId)] = params->getArray("nextRdInfo");
    GCMRewardController::getInstance()->retReward2(params->getArray("reward"), true);
    post(questStageUpdate);
}

void QuestController::startGetRewardById(int rewardId)
{
    // Room for one id: a second request before the first reply replaces it.
    m_pendingRewardId = rewardId;
    (new GetRdCommand(rewardId))->sendAndRelease();
}

void QuestController::endGetRewardById(ValueDict* params)
{
    if (wasRefused(params))
        return;
    // Zero means that no list is asked for, so a late second reply is not filed under a wrong id.
    // The notice goes out either way.
    if (params->has("reward") && m_pendingRewardId != 0)
    {
        m_rewardInfos[m_pendingRewardId] = params->getArray("reward");
        m_pendingRewardId = 0;
    }
    post(rewardInfoReceived);
}
