#include "Net/push/EquipmentPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void EquipScrollPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.ep.bc", EquipScrollPush::handleResponse},
};
