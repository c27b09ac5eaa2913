#include "Net/command/MaterialCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/ToolController.h"

/** Several of one material may be ordered, however slow the line is. */
ToolCreateCommand::ToolCreateCommand(int itemId) : CommandBase("create.tool")
{
    putParam("itemId", std::to_string(itemId));
}

bool ToolCreateCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ToolController::getInstance()->retMakeTool(paramsOf(reply));
    return true;
}

/** Ends the workshop's wait. */
void ToolCreateCommand::handleNoReply()
{
    CommandBase::handleNoReply();
    post(ToolController::makeToolEnd);
}

/** Goes out `once`: renewed data may still show the job that is being collected. */
ToolHavestCommand::ToolHavestCommand(const std::string& queueUuid) : CommandBase("havest.tool")
{
    putParam("quuid", queueUuid);
    putParam("index", 0);
}

bool ToolHavestCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ToolController::getInstance()->retGetMakeTool(paramsOf(reply));
    return true;
}

ToolQueueAddCommand::ToolQueueAddCommand(int num) : CommandBase("tool.queue.buy")
{
    putParam("num", num);
}

bool ToolQueueAddCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ToolController::getInstance()->endAddMakeToolQueue(paramsOf(reply));
    return true;
}

/** Goes out `alone`: those behind move up, and have other numbers then. */
ToolQueueCancelCommand::ToolQueueCancelCommand(int index) : CommandBase("rm.tool")
{
    putParam("index", index);
}

bool ToolQueueCancelCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ToolController::getInstance()->endCancelMakeTool(paramsOf(reply));
    return true;
}
