#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A work queue. Times are world seconds, those of a march milliseconds of the world map's clock. */
class QueueInfo : public RefObject
{
public:
    QueueInfo();
    explicit QueueInfo(ValueDict* entry);
    /** Now, on the clock that this queue runs by. */
    double getTime();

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
