#include "model/WorldCityInfo.h"

#include "engine/base/Log.h"

void WorldCityInfo::setInfo(JsonItem* /*tile*/, bool /*isChild*/, int /*serverId*/)
{
    PENDING();
}
