/*
 * Sends the requests about world tasks and tells the views how they ended. A reply is first stored
 * in WorldTaskController, then the subclass's announce chooses the notices, a reply without
 * "errorCode" counting as success. When no reply comes, the base class asks for the task list and
 * lets it carry the notice that the subclass names. The list names none, which ends the chain.
 */
#include "Net/command/WorldTaskCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/PopupViewController.h"
#include "controller/WorldTaskController.h"
#include "engine/base/BoxedValue.h"
#include "engine/files/UserDefaults.h"
#include "view/popup/world/WorldTaskPopView.h"

// The free task notice follows whichever notice is given. The default object is created anew at
// each call that leaves it out.
static void tellViews(const char* notice, RefObject* object = BoxedBool::create(true))
{
    post(notice, object);
    post(WorldTaskController::freeTaskChange);
}

void WorldTaskCommand::takeAnswer(ValueDict* params)
{
    // The tasks are stored before the notices go out, so whoever hears one can already read them.
    // A reply with an error code is stored too.
    WorldTaskController::getInstance()->getDataFromSever(params);
    announce(!params->has("errorCode"));
}

/**
 * The panel waits until it hears one of the notices. That of an order comes with the tasks, which tell
 * whether the server has heard it: to accept or refresh again would cost gold again.
 */
void WorldTaskCommand::handleNoReply()
{
    // A lost accept, for example, sends a list request with the refresh notice. If that is lost as
    // well, its null leads to announce(false), which still posts the notice instead of asking
    // again without end.
    if (const char* notice = noticeAfterLoss())
        (new WorldTaskList(notice))->sendAndRelease();
    else
        announce(false);
    CommandBase::handleNoReply();
}

const char* WorldTaskCommand::noticeAfterLoss() const
{
    return WorldTaskController::refresh;
}

// Only the pointer is kept, so the text of the notice must outlive the request.
WorldTaskList::WorldTaskList(const char* notice)
    : WorldTaskCommand("world_task.ls"), m_notice(notice ? notice : WorldTaskController::refresh)
{
}

void WorldTaskList::announce(bool /*succeeded*/)
{
    if (UserDefaults::shared()->getBool(panelOpenedKey))
    {
        // Cleared before the panel is looked at, so one opening affects one list reply only,
        // whether or not the tab is switched.
        UserDefaults::shared()->setBool(panelOpenedKey, false);
        auto* panel =
            dynamic_cast<WorldTaskPopView*>(PopupViewController::getInstance()->getCurrentPopupView());
        // The cast gives null when another popup, or none, is in front; the usual notices then go
        // out.
        if (panel && WorldTaskController::getInstance()->getCanRwdWorldTask() > 0)
        {
            // The panel is changed directly here, and neither notice is posted.
            panel->setRightTabData();
            return;
        }
    }
    tellViews(m_notice);
}

WorldTaskAccept::WorldTaskAccept(const std::string& uuid, int gold) : WorldTaskCommand("world_task.accept")
{
    putParam("uuid", uuid);
    putParam("gold", gold);
}

void WorldTaskAccept::announce(bool succeeded)
{
    // The accepted notice comes before the refresh, which follows a failure as well.
    if (succeeded)
        post(WorldTaskController::accepted);
    tellViews(WorldTaskController::refresh);
}

WorldTaskGiveUp::WorldTaskGiveUp(const std::string& uuid) : WorldTaskCommand("world_task.giveup")
{
    putParam("uuid", uuid);
}

void WorldTaskGiveUp::announce(bool succeeded)
{
    tellViews(succeeded ? WorldTaskController::givenUp : WorldTaskController::showAccepted);
}

// A lost reply leaves open whether the task was given up, so the fresh list decides what the
// accepted tasks show.
const char* WorldTaskGiveUp::noticeAfterLoss() const
{
    return WorldTaskController::showAccepted;
}

WorldTaskGetReward::WorldTaskGetReward(const std::string& uuid) : WorldTaskCommand("world_task.get_reward")
{
    putParam("uuid", uuid);
}

void WorldTaskGetReward::announce(bool /*succeeded*/)
{
    tellViews(WorldTaskController::rewarded);
}

// Not the rewarded notice: after a lost reply it is not known here whether the reward was given.
const char* WorldTaskGetReward::noticeAfterLoss() const
{
    return WorldTaskController::showAccepted;
}

WorldTaskRefresh::WorldTaskRefresh(int gold) : WorldTaskCommand("world_task.refresh")
{
    putParam("gold", gold);
}

void WorldTaskRefresh::announce(bool /*succeeded*/)
{
    // Null takes the place of the default true, so hearers of refresh must cope with both.
    tellViews(WorldTaskController::refresh, nullptr);
}
