/*
 * Hands the parameters of a removal push to ToolController::pushDelTool, if there are any.
 */
#include "Net/push/ItemDelPush.h"

#include "Net/push/PushBase.h"
#include "controller/ToolController.h"

void ItemDelPush::handleResponse(ValueDict* message)
{
    if (ValueDict* params = PushBase::paramsOf(message))
        ToolController::getInstance()->pushDelTool(params);
}
