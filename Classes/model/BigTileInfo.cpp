#include "model/BigTileInfo.h"

#include "engine/base/Log.h"

BigTileInfo::BigTileInfo()
{
    PENDING();
}

BigTileInfo::BigTileInfo(ValueDict* /*row*/)
{
    PENDING();
}
