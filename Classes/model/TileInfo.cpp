#include "model/TileInfo.h"

#include "engine/base/Log.h"

TileInfo::TileInfo()
{
    PENDING();
}

TileInfo::TileInfo(ValueDict* /*row*/)
{
    PENDING();
}
