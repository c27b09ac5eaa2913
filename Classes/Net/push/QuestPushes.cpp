#include "Net/push/QuestPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void QuestDataPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void PushCKFTaskComplete::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AchievementPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void AchieveCompletePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void DailyActivePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"task.push", QuestDataPush::handleResponse},
    {"achieve.push", AchievementPush::handleResponse},
    {"push.task.complete", QuestDataPush::handleResponse},
    {"push.task.new", QuestDataPush::handleResponse},
    {"push.achieve.complete", AchieveCompletePush::handleResponse},
    {"push.daily.quest", DailyActivePush::handleResponse},
    {"push.ckf.task.complete", PushCKFTaskComplete::handleResponse},
};
