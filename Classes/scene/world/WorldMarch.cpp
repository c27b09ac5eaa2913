#include "scene/world/WorldMarch.h"

#include "engine/base/Log.h"

void WorldMarch::armyDelete()
{
    PENDING();
}
