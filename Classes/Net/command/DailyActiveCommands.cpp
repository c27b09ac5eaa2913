/*
 * Fetches the daily tasks, claims their boxes and keeps the box display in step with the server.
 * Results go to the shared `DailyActiveController`, and views learn of them through notifications.
 * A claim refreshes the boxes whether it is granted, refused or left unanswered.
 */
#include "Net/command/DailyActiveCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/command/FailureNotice.h"
#include "controller/AllianceManager.h"
#include "controller/DailyActiveController.h"
#include "controller/GCMRewardController.h"
#include "model/GlobalData.h"

#include <algorithm>

DailyAcitveInitCmd::DailyAcitveInitCmd() : CommandBase("daily.quest.ls")
{
    setFailCallback(postWhenFailed(DailyActiveController::dailyQuestInit)); // the window shows what is known
}

void DailyAcitveInitCmd::take(ValueDict* params)
{
    DailyActiveController::shared()->init(params);
}

DailyActiveRewardCmd::DailyActiveRewardCmd() : CommandBase("daily.quest.reward") {}

void DailyActiveRewardCmd::take(ValueDict* params)
{
    // The award may be missing; the claim is still booked as done.
    if (params->has("award"))
        GCMRewardController::getInstance()->retReward2(params->getArray("award"), true);
    DailyActiveController::shared()->updateCurReward();
    DailyActiveController::shared()->updateBoxInfo();
    int& waiting = player().allianceInfo.allianceActiveRewardNum;
    // `waiting` refers to the player's own counter, so this changes it before listeners are told.
    // The counter goes from 3 to 2, and from 0 stays at 0.
    waiting = std::max(waiting - 1, 0);
    post(AllianceManager::helpNumChange);
}

void DailyActiveRewardCmd::takeAnswer(ValueDict* params)
{
    DailyActiveController::shared()->updateBoxInfo(); // the box only looked claimed while the request ran
    CommandBase::takeAnswer(params);
}

void DailyActiveRewardCmd::handleNoReply()
{
    // No answer means `takeAnswer` does not run, so the box has to be reset here as well.
    DailyActiveController::shared()->updateBoxInfo();
    CommandBase::handleNoReply();
}

DailyActiveFirstCmd::DailyActiveFirstCmd() : CommandBase("questReward.first") {}

void DailyActiveFirstCmd::take(ValueDict* /*params*/)
{
    DailyActiveController::shared()->updateBoxInfo();
    post(DailyActiveController::dailyQuestBoxInit);
}
