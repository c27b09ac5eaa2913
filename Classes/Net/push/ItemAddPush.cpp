/*
 * Hands the parameters of an item push to ToolController::pushAddTool, if there are any.
 */
#include "Net/push/ItemAddPush.h"

#include "Net/push/PushBase.h"
#include "controller/ToolController.h"

void ItemAddPush::handleResponse(ValueDict* message)
{
    if (ValueDict* params = PushBase::paramsOf(message))
        ToolController::getInstance()->pushAddTool(params);
}
