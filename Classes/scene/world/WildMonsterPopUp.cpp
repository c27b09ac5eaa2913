#include "scene/world/WildMonsterPopUp.h"

#include "engine/base/Log.h"

WildMonsterPopUp* WildMonsterPopUp::create(WorldCityInfo& /*tile*/)
{
    PENDING();
    return nullptr;
}
