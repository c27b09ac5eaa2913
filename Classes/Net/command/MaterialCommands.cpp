#include "Net/command/MaterialCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/ToolController.h"

/** Several of one material may be ordered, however slow the line is. */
ToolCreateCommand::ToolCreateCommand(int itemId) : CommandBase("create.tool")
{
    putParam("itemId", std::to_string(itemId));
}

void ToolCreateCommand::takeAnswer(ValueDict* params)
{
    ToolController::getInstance()->retMakeTool(params);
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

void ToolHavestCommand::takeAnswer(ValueDict* params)
{
    ToolController::getInstance()->retGetMakeTool(params);
}

ToolQueueAddCommand::ToolQueueAddCommand(int num) : CommandBase("tool.queue.buy")
{
    putParam("num", num);
}

void ToolQueueAddCommand::takeAnswer(ValueDict* params)
{
    ToolController::getInstance()->endAddMakeToolQueue(params);
}

/** Goes out `alone`: those behind move up, and have other numbers then. */
ToolQueueCancelCommand::ToolQueueCancelCommand(int index) : CommandBase("rm.tool")
{
    putParam("index", index);
}

void ToolQueueCancelCommand::takeAnswer(ValueDict* params)
{
    ToolController::getInstance()->endCancelMakeTool(params);
}
