/*
 * Passes late replies about items to ToolController or CommodityController, along with their
 * command.
 */
#include "Net/push/LateItemReply.h"

#include "Net/push/PushBase.h"
#include "controller/CommodityController.h"
#include "controller/ToolController.h"

void LateItemReply::handleResponse(ValueDict* message)
{
    // "cmd" stands on the message itself, outside the parameters, so the controller needs both to
    // know what was answered.
    if (ValueDict* params = PushBase::paramsOf(message))
        ToolController::getInstance()->takeLateReply(message->getText("cmd"), params);
}

void LateItemReply::handleCommodity(ValueDict* message)
{
    if (ValueDict* params = PushBase::paramsOf(message))
        CommodityController::getInstance()->takeLateReply(message->getText("cmd"), params);
}
