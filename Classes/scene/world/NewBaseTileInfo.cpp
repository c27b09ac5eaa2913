#include "scene/world/NewBaseTileInfo.h"

#include "engine/base/Log.h"

void NewBaseTileInfo::closeThis()
{
    PENDING();
}

void NewBaseTileInfo::closeImmediately()
{
    PENDING();
}

void NewBaseTileInfo::resetPos(const Point& /*position*/)
{
    PENDING();
}

unsigned NewBaseTileInfo::getTileIndex() const
{
    PENDING();
    return 0;
}
