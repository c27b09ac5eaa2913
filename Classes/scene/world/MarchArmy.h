#pragma once

#include "engine/base/RefObject.h"
#include "model/MarchInfo.h"

/** Draws a march as rows of soldiers. */
class MarchArmy : public RefObject
{
public:
    /** The tiles that a march is drawn between: one that stays at its target faces home. */
    static unsigned getStartIndex(const MarchInfo& march);
    static unsigned getEndIndex(const MarchInfo& march);
    /** The soldiers that are drawn: all of them for a battle, else the leader's. */
    static const MarchInfo::Soldiers& getMap(const MarchInfo& march);
};
