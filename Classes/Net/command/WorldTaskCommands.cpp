#include "Net/command/WorldTaskCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/PopupViewController.h"
#include "controller/WorldTaskController.h"
#include "engine/base/BoxedValue.h"
#include "engine/files/UserDefaults.h"
#include "view/popup/world/WorldTaskPopView.h"

static void tellViews(const char* notice, RefObject* object = BoxedBool::create(true))
{
    post(notice, object);
    post(WorldTaskController::freeTaskChange);
}

bool WorldTaskCommand::handleRecieve(ValueDict* reply)
{
    ValueDict* params = checkCmd(reply) ? reply->getDict("params") : nullptr;
    if (!params)
        return false;
    WorldTaskController::getInstance()->getDataFromSever(params);
    announce(!params->has("errorCode"));
    return true;
}

/** The panel waits until it hears one of the notices. */
void WorldTaskCommand::handleNoReply()
{
    announce(false);
    CommandBase::handleNoReply();
}

WorldTaskList::WorldTaskList() : WorldTaskCommand("world_task.ls") {}

void WorldTaskList::announce(bool /*succeeded*/)
{
    if (UserDefaults::shared()->getBool(panelOpenedKey))
    {
        UserDefaults::shared()->setBool(panelOpenedKey, false);
        auto* panel =
            dynamic_cast<WorldTaskPopView*>(PopupViewController::getInstance()->getCurrentPopupView());
        if (panel && WorldTaskController::getInstance()->getCanRwdWorldTask() > 0)
        {
            panel->setRightTabData();
            return;
        }
    }
    tellViews(WorldTaskController::refresh);
}

WorldTaskAccept::WorldTaskAccept(const std::string& uuid, int gold) : WorldTaskCommand("world_task.accept")
{
    putParam("uuid", uuid);
    putParam("gold", gold);
}

void WorldTaskAccept::announce(bool succeeded)
{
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

WorldTaskGetReward::WorldTaskGetReward(const std::string& uuid) : WorldTaskCommand("world_task.get_reward")
{
    putParam("uuid", uuid);
}

void WorldTaskGetReward::announce(bool /*succeeded*/)
{
    tellViews(WorldTaskController::rewarded);
}

WorldTaskRefresh::WorldTaskRefresh(int gold) : WorldTaskCommand("world_task.refresh")
{
    putParam("gold", gold);
}

void WorldTaskRefresh::announce(bool /*succeeded*/)
{
    tellViews(WorldTaskController::refresh, nullptr);
}
