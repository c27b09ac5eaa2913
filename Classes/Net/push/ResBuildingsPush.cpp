/*
 * Passes the push's params to FunBuildController to refresh the resource times; without params
 * nothing happens.
 */
#include "Net/push/ResBuildingsPush.h"

#include "Net/push/PushBase.h"
#include "controller/FunBuildController.h"

void ResBuildingsPush::handleResponse(ValueDict* message)
{
    if (ValueDict* params = PushBase::paramsOf(message))
        FunBuildController::getInstance()->refreshResTime(params);
}
