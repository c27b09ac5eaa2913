#include "controller/FreeBuffController.h"

static FreeBuffController* instance = nullptr;

FreeBuffController* FreeBuffController::getInstance()
{
    if (!instance)
    {
        instance = new FreeBuffController;
        instance->init();
    }
    return instance;
}

void FreeBuffController::purgeData()
{
    if (instance)
        instance->release();
    instance = nullptr;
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
