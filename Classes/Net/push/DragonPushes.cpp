/*
 * Routes the dragon pushes to TrainDragonController, handing over the whole message.
 */
#include "Net/push/PushBase.h"
#include "controller/TrainDragonController.h"

namespace
{
// The kind is a template argument so that each instance fits the table's plain handler signature:
// "push.dragon.levelup" arrives as 2.
template <int kind>
void dragons(ValueDict* message)
{
    TrainDragonController::getInstance()->handleResponse(message, kind);
}

void dragonFirstUsed(ValueDict* message)
{
    TrainDragonController::getInstance()->startFirstUseDragonGuide(message);
}

const PushRoutes routes = {
    {"push.dragon.create", dragons<0>},        {"push.dragon.dead", dragons<1>},
    {"push.dragon.levelup", dragons<2>},       {"push.dragon.refresh", dragons<3>},
    {"push.dragon.firstuse", dragonFirstUsed},
};
} // namespace
