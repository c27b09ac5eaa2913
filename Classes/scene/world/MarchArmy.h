#pragma once

#include "engine/base/RefObject.h"

class MarchInfo;

/** Draws a march as rows of soldiers. */
class MarchArmy : public RefObject
{
public:
    /** The tiles that a march walks between, as it stands now. */
    static unsigned getStartIndex(const MarchInfo& march);
    static unsigned getEndIndex(const MarchInfo& march);
};
