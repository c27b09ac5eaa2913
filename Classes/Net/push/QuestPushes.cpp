/*
 * Hands the lists in pushes about tasks, achievements and daily quests to their controllers. The
 * handlers keep no state of their own: they test the message, take a list out of its "params" and
 * pass it on. The table at the end ties the push names to them.
 */
#include "Net/push/PushBase.h"
#include "controller/AchievementController.h"
#include "controller/DailyActiveController.h"
#include "controller/QuestController.h"

namespace
{
// Needs a message, so callers test it for null first. The result can be null when the key is
// missing, as the daily handler expects.
ValueArray* listOf(ValueDict* message, const char* key)
{
    return message->dict("params")->getArray(key);
}

struct QuestDataPush
{
    static void handleResponse(ValueDict* message)
    {
        if (!message)
            return;
        QuestController::getInstance()->updateTask(listOf(message, "task"));
        QuestController::getInstance()->updateCKFTask(listOf(message, "ckfTask"));
    }
};

// Updates the "ckfTask" list alone, where QuestDataPush also takes "task".
struct PushCKFTaskComplete
{
    static void handleResponse(ValueDict* message)
    {
        if (message)
            QuestController::getInstance()->updateCKFTask(listOf(message, "ckfTask"));
    }
};

struct AchievementPush
{
    static void handleResponse(ValueDict* /*message*/)
    {
        // Progress short of the target is not followed: the next list brings it.
    }
};

struct AchieveCompletePush
{
    static void handleResponse(ValueDict* message)
    {
        if (message)
            AchievementController::getInstance()->updateAchievement(listOf(message, "achieve"));
    }
};

struct DailyActivePush
{
    static void handleResponse(ValueDict* message)
    {
        DailyActiveController* daily = DailyActiveController::shared();
        // Any open flag other than 1 drops the push.
        if (!message || daily->getDailyActiveOpenFlag() != 1)
            return;
        const ValueArray* tasks = listOf(message, "quest");
        if (!tasks)
            return;
        for (ValueDict* task : recordsOf(tasks))
            daily->updateItemInfo(task->getText("id"), task, true);
        // Points and boxes are updated once, after the whole list, so they come after the last
        // task's new data.
        daily->updateActivePoint();
        daily->updateBoxInfo();
    }
};

// Three task pushes share one handler, which therefore can't tell a new task from a completed one.
const PushRoutes routes = {
    {"task.push", QuestDataPush::handleResponse},
    {"achieve.push", AchievementPush::handleResponse},
    {"push.task.complete", QuestDataPush::handleResponse},
    {"push.task.new", QuestDataPush::handleResponse},
    {"push.achieve.complete", AchieveCompletePush::handleResponse},
    {"push.daily.quest", DailyActivePush::handleResponse},
    {"push.ckf.task.complete", PushCKFTaskComplete::handleResponse},
};
} // namespace
