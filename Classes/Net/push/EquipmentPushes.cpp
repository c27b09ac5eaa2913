#include "Net/push/EquipmentPushes.h"

#include "Net/push/PushBase.h"
#include "controller/EquipmentController.h"
#include "engine/base/ValueDict.h"

void EquipScrollPush::handleResponse(ValueDict* message)
{
    if (const ValueDict* params = PushBase::paramsOf(message))
        EquipmentController::getInstance()->insertScrollInfo(params->getText("msg"));
}

static const PushRoutes routes = {
    {"push.ep.bc", EquipScrollPush::handleResponse},
};
