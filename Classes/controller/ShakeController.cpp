#include "controller/ShakeController.h"

#include "engine/base/Log.h"

ShakeController* ShakeController::getInstance()
{
    static auto* instance = new ShakeController();
    return instance;
}

void ShakeController::addAccelerometer()
{
    PENDING();
}

void ShakeController::removeAccelerometer()
{
    PENDING();
}

void ShakeController::resetShakeDate()
{
    PENDING();
}
