#include "scene/world/MarchArmy.h"

#include "engine/base/Log.h"

unsigned MarchArmy::getStartIndex(const MarchInfo& /*march*/)
{
    PENDING();
    return 0;
}

unsigned MarchArmy::getEndIndex(const MarchInfo& /*march*/)
{
    PENDING();
    return 0;
}
