#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A work queue. Times are world seconds, those of a march milliseconds of the world map's clock. */
class QueueInfo : public RefObject
{
public:
    /** What a queue works on. Marches are shown under further kinds, from 16 on. */
    enum Type
    {
        building = 0,
        infantry = 1,
        traps = 2,
        healing = 3,
        unused = 4,
        march = 5,
        research = 6,
        cavalry = 8,
        archers = 9,
        chariots = 10,
        forging = 11,
        materials = 12,
        valleyBuilding = 13,
        dragonEgg = 14,
        dragonBirth = 15
    };

    QueueInfo() = default;
    /** From the server; a building's work goes to the controller of the buildings, too. */
    explicit QueueInfo(ValueDict* entry);
    /** Now, on the clock that this queue runs by. */
    double getTime();
    /** The other's job in place of its own; the rental stays. */
    void takeJob(const QueueInfo& other);
    bool trainsSoldiers() const;
    bool worksOnBuilding() const { return type == building || type == valleyBuilding; }

    int qid = 0;
    int type = 20;
    int itemId = 0;
    bool canHelp = false;
    double endTime = 0;    // of the rental; 0 is for good
    double updateTime = 0; // end of the running job
    double startTime = 0;
    std::string key; // what it works on; empty when idle
    std::string uuid;
    int para = 0;
    std::string allId;
};
