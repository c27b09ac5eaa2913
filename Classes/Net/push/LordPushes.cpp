#include "Net/push/LordPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void GeneralPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void GeneralUpdateDataPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void EnergyPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void TavernPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"lord.recover.energy", EnergyPush::handleResponse},
    {"tavern.push", TavernPush::handleResponse},
    {"genInfo.push", GeneralPush::handleResponse},
    {"army.up", GeneralUpdateDataPush::handleResponse},
};
