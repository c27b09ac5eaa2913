#include "model/SacrificeInfo.h"

#include "engine/base/Log.h"

bool SacrificeInfo::init()
{
    PENDING();
    return true;
}

void SacrificeInfo::parse(ValueDict* /*data*/)
{
    PENDING();
}

void SacrificeInfo::setPrayCountFromItem(int /*count*/)
{
    PENDING();
}

bool SacrificeInfo::canPray()
{
    PENDING();
    return false;
}

bool SacrificeInfo::canFreePray()
{
    PENDING();
    return false;
}

int SacrificeInfo::getLeftFreeCount()
{
    PENDING();
    return 0;
}
