#include "controller/TroopsController.h"

#include "engine/base/Log.h"

TroopsController* TroopsController::getInstance()
{
    static auto* instance = new TroopsController();
    return instance;
}

void TroopsController::purgeData()
{
    PENDING();
}

void TroopsController::initDefenceData(ValueDict* /*data*/)
{
    PENDING();
}

void TroopsController::pushDefenceData(ValueDict* /*data*/)
{
    PENDING();
}

bool TroopsController::isFullHero()
{
    PENDING();
    return false;
}

int TroopsController::getCurCanLoadNums()
{
    PENDING();
    return 0;
}
