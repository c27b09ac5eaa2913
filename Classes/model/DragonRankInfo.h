#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A step of the dragon battle's ladder. */
class DragonRankInfo : public RefObject
{
public:
    DragonRankInfo() = default;
    explicit DragonRankInfo(const ValueDict* row);

    int id = 0;
    int min_A = 0; // the points from which and up to which an alliance stands on it
    int max_A = 0;
    int rank = 0;
    int level = 0; // within the rank
    std::string icon;
};
