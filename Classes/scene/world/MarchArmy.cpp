#include "scene/world/MarchArmy.h"

unsigned MarchArmy::getStartIndex(const MarchInfo& march)
{
    return march.stateType == MarchState::staying ? march.endPointIndex : march.startPointIndex;
}

unsigned MarchArmy::getEndIndex(const MarchInfo& march)
{
    return march.stateType == MarchState::staying ? march.startPointIndex : march.endPointIndex;
}

const MarchInfo::Soldiers& MarchArmy::getMap(const MarchInfo& march)
{
    return march.displayState == MarchDisplay::startBattle ? march.soldiers : march.leaderSoldiers;
}
