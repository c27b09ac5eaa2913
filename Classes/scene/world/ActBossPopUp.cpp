#include "scene/world/ActBossPopUp.h"

#include "engine/base/Log.h"

ActBossPopUp* ActBossPopUp::create(WorldCityInfo& /*tile*/)
{
    PENDING();
    return nullptr;
}
