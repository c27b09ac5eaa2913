#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <utility>
#include <vector>

/** A world task. */
class WolrdTaskItemInfo : public RefObject
{
public:
    static WolrdTaskItemInfo* create();
    virtual bool init() { return true; }

    std::string icon;
    int state = 0; // up to 0 offered, 1 runs, 2 completed, 5 failed
    std::string uuid;
    std::string taskId;
    int level = 0;
    int type = 0;
    int needValue = 0;
    int curValue = 0;
    std::string exp;
    std::string wood;
    std::string food;
    std::string stone;
    std::string iron;
    std::string marchId;
    std::vector<std::pair<int, int>> items; // ids and counts
    int targetId = 0;                       // a world tile
    int needArmy = 0;
};
