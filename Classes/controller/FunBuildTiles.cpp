#include "controller/FunBuildController.h"

#include "engine/base/Log.h"

// The positions and zones of the city, and how they are opened.

void FunBuildController::initOpenTile(const std::string& /*zones*/)
{
    PENDING();
}

bool FunBuildController::startOpenTile(int /*zone*/, int /*resourceGold*/, int /*gold*/)
{
    PENDING();
    return false;
}

void FunBuildController::endOpenTile(ValueDict* /*params*/)
{
    PENDING();
}

void FunBuildController::testOpenTile(int /*zone*/)
{
    PENDING();
}

bool FunBuildController::bigTileOpen(int /*position*/)
{
    PENDING();
    return false;
}

void FunBuildController::initUnlockTileNumLimit()
{
    PENDING();
}

bool FunBuildController::isTileInnerCity(int /*zone*/)
{
    PENDING();
    return false;
}

bool FunBuildController::isNumLimitTile(int /*zone*/)
{
    PENDING();
    return false;
}

bool FunBuildController::allInnerCityNumLimitTileUnlock()
{
    PENDING();
    return false;
}

bool FunBuildController::canUnlockInnerCityTile(int /*zone*/)
{
    PENDING();
    return false;
}

int FunBuildController::recommandUnLockTile()
{
    PENDING();
    return -1;
}

int FunBuildController::getDelayOpenTileID()
{
    PENDING();
    return 0;
}

void FunBuildController::setDelayOpenTileID(int /*zone*/)
{
    PENDING();
}

void FunBuildController::startDelayOpenTile()
{
    PENDING();
}

void FunBuildController::delayOpenTile(float /*seconds*/)
{
    PENDING();
}

void FunBuildController::delayAddAllianceShip(float /*seconds*/)
{
    PENDING();
}
