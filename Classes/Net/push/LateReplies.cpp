/*
 * Takes replies that arrive as pushes after their request was given up, and routes them by command
 * to the controller in charge. Item commands go to ToolController or CommodityController as a
 * command and its parameters, and are dropped without parameters. City and queue commands hand
 * over the whole message, so those controllers unwrap it themselves.
 */
#include "Net/push/LateReplies.h"

#include "Net/push/PushBase.h"
#include "controller/CommodityController.h"
#include "controller/FunBuildController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"

// One handler serves many item commands; the "cmd" text passed along lets the controller tell them
// apart.
void LateItemReply::handleResponse(ValueDict* message)
{
    if (ValueDict* params = PushBase::paramsOf(message))
        ToolController::getInstance()->takeLateReply(message->getText("cmd"), params);
}

void LateItemReply::handleCommodity(ValueDict* message)
{
    if (ValueDict* params = PushBase::paramsOf(message))
        CommodityController::getInstance()->takeLateReply(message->getText("cmd"), params);
}

namespace
{
// No check for parameters is made here: a reply without them still reaches the controller.
void cityReplyIsLate(ValueDict* message)
{
    FunBuildController::getInstance()->takeLateReply(message);
}

/** The game had given up waiting for it. */
void queueReplyIsLate(ValueDict* message)
{
    QueueController::getInstance()->takeLateReply(message);
}

// The keys are the names of the commands themselves, not of "push." messages. Only the two
// "mysterious." commands go to CommodityController; "hot.item.buy" and its kin stay with
// ToolController. A command not listed here gets no late handling from this table.
const PushRoutes routes = {
    {"item.use", LateItemReply::handleResponse},
    {"item.buy", LateItemReply::handleResponse},
    {"hot.item.buy", LateItemReply::handleResponse},
    {"crystal.buy", LateItemReply::handleResponse},
    {"hot.item.v2.buy", LateItemReply::handleResponse},
    {"hot.item.refresh", LateItemReply::handleResponse},
    {"item.compose", LateItemReply::handleResponse},
    {"mysterious.buy.item", LateItemReply::handleCommodity},
    {"mysterious.banish", LateItemReply::handleCommodity},
    {"create.tool", LateItemReply::handleResponse},
    {"havest.tool", LateItemReply::handleResponse},
    {"rm.tool", LateItemReply::handleResponse},
    {"tool.queue.buy", LateItemReply::handleResponse},
    {"build.create", cityReplyIsLate},
    {"build.upgrade", cityReplyIsLate},
    {"build.destroy", cityReplyIsLate},
    {"build.collect", cityReplyIsLate},
    {"build.move", cityReplyIsLate},
    {"build.set_lock_state", cityReplyIsLate},
    {"building.click", cityReplyIsLate},
    {"building.addOutPut", cityReplyIsLate},
    {"res.building.click", cityReplyIsLate},
    {"tile.open", cityReplyIsLate},
    {"status.remove", cityReplyIsLate},
    {"queue.open", queueReplyIsLate},
    {"queue.ccd", queueReplyIsLate},
    {"queue.finish", queueReplyIsLate},
    {"queue.cancel", queueReplyIsLate},
    {"queue.rent", queueReplyIsLate},
    {"queue.tool", queueReplyIsLate},
};
} // namespace
