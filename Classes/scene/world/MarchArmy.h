#pragma once

#include "engine/base/RefObject.h"

class MarchInfo;

/** Draws a march as rows of soldiers. The tiles that a march walks between, as it stands now. */
class MarchArmy : public RefObject
{
public:
    static unsigned getStartIndex(const MarchInfo& march);
    static unsigned getEndIndex(const MarchInfo& march);
};
