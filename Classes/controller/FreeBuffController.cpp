/*
 * Keeps one shared count of the seconds left of the free buff, which is reported as shown while
 * above zero.
 */
#include "controller/FreeBuffController.h"

#include "Ext/OnlyOne.h"

static OnlyOne<FreeBuffController> instance;

FreeBuffController* FreeBuffController::getInstance()
{
    return instance.get([] { return new FreeBuffController; });
}

void FreeBuffController::purgeData()
{
    instance.end();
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
