#include "scene/world/MarchZombie.h"

#include "engine/base/Log.h"

void MarchZombie::armyDelete()
{
    PENDING();
}
