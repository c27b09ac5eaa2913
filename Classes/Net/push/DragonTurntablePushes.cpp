/*
 * Routes "mydragon.op.data" to DragonTurntableController through the generic PushBase::to handler.
 */
#include "Net/push/PushBase.h"
#include "controller/DragonTurntableController.h"

static const PushRoutes routes = {
    {"mydragon.op.data", PushBase::to<DragonTurntableController>},
};
