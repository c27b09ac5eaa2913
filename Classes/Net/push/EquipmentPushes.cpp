/*
 * Passes the text of a "push.ep.bc" push to EquipmentController.
 */
#include "Net/push/PushBase.h"
#include "controller/EquipmentController.h"
#include "engine/base/ValueDict.h"

namespace
{
struct EquipScrollPush
{
    static void handleResponse(ValueDict* message)
    {
        // Only the "msg" text is handed on; without parameters nothing is inserted.
        if (const ValueDict* params = PushBase::paramsOf(message))
            EquipmentController::getInstance()->insertScrollInfo(params->getText("msg"));
    }
};

const PushRoutes routes = {
    {"push.ep.bc", EquipScrollPush::handleResponse},
};
} // namespace
