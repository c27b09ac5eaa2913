/*
 * Claims and looks up quest rewards, and takes in what a new level of the lord brings. Replies are
 * spread over the controllers that own the data: rewards are credited first, then the quest
 * records are updated, then sounds or notices follow. Some commands hand the whole answer,
 * refusals included, to QuestController, and others act only on a success. Failures of the quest
 * and stage requests are turned into notices by a fail callback set in the constructor, so the
 * senders need not set their own.
 */
#include "Net/command/QuestCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/command/FailureNotice.h"
#include "controller/GCMRewardController.h"
#include "controller/LocalController.h"
#include "controller/QuestController.h"
#include "controller/QueueController.h"
#include "controller/RewardController.h"
#include "controller/SocialController.h"
#include "controller/SoundController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/ArmyInfo.h"
#include "model/GeneralInfo.h"
#include "model/GlobalData.h"

// Quests

QuestRewardCommand::QuestRewardCommand(const std::string& id, bool /*fromHud*/)
    : CommandBase("task.reward.get"), m_id(id)
{
    putParam("id", id);
    setFailCallback(postWhenFailed(QuestController::questRewardFailed));
    LOG_INFO("claiming quest %s", id.c_str());
}

// The base goes first, as it leads to take on a success. The flag that marks a claim under way is
// cleared afterwards, for a refusal too, so that the next quest can be claimed.
void QuestRewardCommand::takeAnswer(ValueDict* params)
{
    LOG_INFO("reply for quest %s", m_id.c_str());
    CommandBase::takeAnswer(params);
    QuestController::getInstance()->resetGettingRewardFlag();
}

// Wraps a single record in an array, the form in which updateTask is given its quests.
static ValueArray* asTaskList(RefObject* task)
{
    ValueArray* list = ValueArray::create();
    list->add(CCCommonUtils::castDict(task));
    return list;
}

void QuestRewardCommand::take(ValueDict* params)
{
    QuestController* quests = QuestController::getInstance();
    ValueArray* rewards = params->getArray("reward");
    // The type in the table is text, so the number of the enum is turned into text to compare.
    // Quests across servers have their own reward controller and do not add to m_taskCompleteNum.
    if (CCCommonUtils::getPropById(m_id, "type") == std::to_string(QuestInfo::crossServer))
    {
        GCMRewardController::getInstance()->retReward2(rewards, true);
    }
    else
    {
        // Asked before updateTask is given the quest's new record below.
        if (quests->isOpen(m_id)) // else it has counted already
            ++quests->m_taskCompleteNum;
        RewardController::getInstance()->retReward(rewards, true);
    }
    quests->updateTask(asTaskList(params->get("task")));
    // A reply can bring a second quest record under this key; it is applied after the first.
    if (params->has("ckfTask"))
        quests->updateTask(asTaskList(params->get("ckfTask")));
    quests->getRewardSuccessHandle(m_id);
    SoundController::sharedSound()->playEffects("city_complete");
}

QuestStageRDCommand::QuestStageRDCommand() : CommandBase("quest.stage.rd")
{
    setFailCallback(postWhenFailed(QuestController::questStageFailed));
}

void QuestStageRDCommand::takeAnswer(ValueDict* params)
{
    QuestController::getInstance()->endGetStateRd(params);
}

GetRdCommand::GetRdCommand(int rewardId) : CommandBase("get.rd.info")
{
    putParam("rewardId", rewardId);
    setFailCallback(postWhenFailed(QuestController::questStageFailed));
}

void GetRdCommand::takeAnswer(ValueDict* params)
{
    QuestController::getInstance()->endGetRewardById(params);
}

FSTaskCommand::FSTaskCommand(int platform) : CommandBase("praise.receive")
{
    putParam("platforom", platform);
}

// Takes the place of the base handling: the presence of "errorCode" alone decides which callback
// gets the params, and nothing is shown here.
void FSTaskCommand::takeAnswer(ValueDict* params)
{
    if (params->has("errorCode"))
        callFail(NetResult::createWithFail(params));
    else
        callSuccess(NetResult::createWithSuccess(params));
}

UpdateUserTaskId::UpdateUserTaskId(const std::string& taskId) : CommandBase("user.update.taskId")
{
    putParam("taskId", taskId);
}

void UpdateUserTaskId::takeAnswer(ValueDict* params)
{
    // Tracks the quest that the server names in its reply, not the one that was sent.
    QuestController::getInstance()->m_trackedTaskId = params->getText("taskId");
}

QuestSubmitCommand::QuestSubmitCommand(BoxedValue* id) : OneWayCommand("task.submit")
{
    putParam("taskId", id);
}

QuestRewardInfoGetCommand::QuestRewardInfoGetCommand() : CommandBase("task.reward.info", silent) {}

void QuestRewardInfoGetCommand::take(ValueDict* params)
{
    // The reply has no list of its own: each key is a quest id and its value the rewards. Values
    // that are not arrays are skipped.
    for (const ValueDict::Entry& quest : *params)
    {
        if (auto* rewards = dynamic_cast<ValueArray*>(quest.value))
            QuestController::getInstance()->setQuestReward(quest.key, rewards);
    }
    // One notice for the whole batch, after all rewards are stored; an empty reply posts none.
    if (params->count() > 0)
        post(QuestController::questRewardDataBack);
}

PhasedRecordCommand::PhasedRecordCommand(int period, int state) : OneWayCommand("period.target.log")
{
    putParam("period", period);
    putParam("state", state);
}

// The lord's levels

UserLevelCommand::UserLevelCommand() : CommandBase("user.lv") {}

/** A new level may have changed the figures of all that the player has. */
void UserLevelCommand::take(ValueDict* params)
{
    GlobalData* global = GlobalData::shared();
    for (ValueDict* soldiers : params->records("army"))
        global->armyMap[soldiers->getText("id")].setArmyInfo(soldiers);
    for (ValueDict* traps : params->records("fort"))
    {
        // Traps share the ArmyInfo type with soldiers but live in a map of their own.
        ArmyInfo& kind = global->fortMap[traps->getText("id")];
        kind.setArmyInfo(traps);
        // Set after setArmyInfo, so that this value is the one that stays and marks the entry as a
        // trap.
        kind.isArmy = false;
    }
    QueueController::getInstance()->initQueueData(params);
    // Resources and marches are optional in the reply; if they are missing, the present ones stay
    // untouched.
    if (ValueDict* resources = params->getDict("resource"))
        global->resourceInfo.setResourceData(resources);
    for (ValueDict* hero : params->records("userGenerals"))
        global->generalMap[hero->getText("uuid")].updateGeneralData(hero, true);
    QuestController::getInstance()->initQuest(params->getArray("task"));
    if (const ValueArray* marches = params->getArray("worldMarch"))
        WorldController::getInstance()->doWhenBackToGame(marches, false);
    params->read("gold", global->playerInfo.gold);
    SocialController::getInstance()->parse(params->dict("mine"));
}

UserLevelRewardCommand::UserLevelRewardCommand(int level) : CommandBase("levelUp.reward")
{
    putParam("level", level);
}

void UserLevelRewardCommand::take(ValueDict* params)
{
    constexpr int rowOfLevelZero = 100099;
    GlobalData* global = GlobalData::shared();
    // Counts the level just collected and looks at the one after it. From 4 the counter goes to 5
    // and nextLevel is 6; if the lord has reached level 6 and row 100105 has a "level_item", the
    // notice for a further reward is posted. The counter must go up exactly once for each reward,
    // as the next row is derived from it.
    const int nextLevel = ++global->levelUpRewardLevel + 1;
    if (nextLevel <= global->playerInfo.level &&
        !rowOf(rowOfLevelZero + nextLevel)->getText("level_item").empty())
        post(QuestController::levelUpRewardDelay);
    RewardController::getInstance()->retReward(params->getArray("reward"), true);
}
