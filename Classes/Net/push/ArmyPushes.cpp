#include "Net/push/ArmyPushes.h"

#include "Net/push/PushBase.h"
#include "controller/ArmyController.h"
#include "engine/base/Log.h"

void ArmyInfoPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void ArmyFoodPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void ArmyOpenPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void FortOpenPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void DefencePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void HospitalReceivePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

namespace
{
void soldiersHurried(ValueDict* message)
{
    ArmyController::getInstance()->getSoldierWhenServerPush(message);
}

const PushRoutes routes = {
    {"army.food", ArmyFoodPush::handleResponse},
    {"defence.push", DefencePush::handleResponse},
    {"hospital.receive", HospitalReceivePush::handleResponse},
    {"army.open", ArmyOpenPush::handleResponse},
    {"fort.open", FortOpenPush::handleResponse},
    {"army.info", ArmyInfoPush::handleResponse},
    {"push.speed.army", soldiersHurried},
};
} // namespace
