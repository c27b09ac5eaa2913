#include "controller/WorldController.h"

#include "engine/base/Log.h"

// The player's treasure maps.

void WorldController::initTreasureInfo(const ValueArray* /*list*/)
{
    PENDING();
}

void WorldController::addTreasureInfo(const ValueDict* /*data*/)
{
    PENDING();
}

void WorldController::removeTreasureInfo(const std::string& /*uuid*/)
{
    PENDING();
}

void WorldController::clearTreasureInfo()
{
    PENDING();
}

int WorldController::getTreasureInfoCount() const
{
    PENDING();
    return 0;
}

void WorldController::getTreasureList(int /*colour*/, std::vector<TreasureInfo>& /*list*/) const
{
    PENDING();
}

bool WorldController::inTreasureArea(const Point& /*point*/) const
{
    PENDING();
    return false;
}

void WorldController::sendGetTreasureCMD(int /*itemId*/)
{
    PENDING();
}

void WorldController::speedupTreasureMap(const std::string& /*marchUuid*/)
{
    PENDING();
}
