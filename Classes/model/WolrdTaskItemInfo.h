#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <utility>
#include <vector>

class ValueDict;

/** A world task. */
class WolrdTaskItemInfo : public RefObject
{
public:
    enum State
    {
        offered = 0, // or below
        running = 1,
        completed = 2,
        failed = 5
    };

    static WolrdTaskItemInfo* create();
    virtual bool init() { return true; }
    void parse(const ValueDict* data);
    /** Well or badly: it waits to be collected. */
    bool hasEnded() const { return state == completed || state == failed; }

    std::string icon;
    int state = offered;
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
