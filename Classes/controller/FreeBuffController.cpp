#include "controller/FreeBuffController.h"

#include "engine/base/Log.h"

FreeBuffController* FreeBuffController::getInstance()
{
    static auto* instance = new FreeBuffController();
    return instance;
}

bool FreeBuffController::init()
{
    PENDING();
    return true;
}

bool FreeBuffController::getShowFreeBuff()
{
    PENDING();
    return false;
}
