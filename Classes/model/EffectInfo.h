#pragma once

#include "engine/base/Geometry.h"

#include <string>

class ValueDict;

/** What plays beside a soldier while he attacks. */
class EffectInfo
{
public:
    explicit EffectInfo(ValueDict* item);
    /** Reads "12,-8". */
    static Point getPos(const std::string& text);
    /** Where it plays for a soldier who faces that way, scaled; at his feet for a way that has no place. */
    Point getOffset(const std::string& direction, bool flip) const;

    std::string effect_attack; // the names of its frames: "%s" is the direction, "%d" the number
    float scale = 0;
    Point offsetL;
    Point offsetR;
    Point offsetT;
    Point offsetB;
    Point offsetTR;
    Point offsetTL;
    Point offsetBR;
    Point offsetBL;
};
