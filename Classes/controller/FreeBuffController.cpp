#include "controller/FreeBuffController.h"

FreeBuffController* FreeBuffController::getInstance()
{
    static FreeBuffController* instance = nullptr;
    if (!instance)
    {
        instance = new FreeBuffController;
        instance->init();
    }
    return instance;
}

bool FreeBuffController::init()
{
    m_freeBuffTime = 0;
    return true;
}

bool FreeBuffController::getShowFreeBuff()
{
    return m_freeBuffTime > 0;
}
