#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A row of a ranking of what the members have given to the alliance's research. */
class AllianceDonateInfo : public RefObject
{
public:
    static AllianceDonateInfo* create();
    /** `time` is the ranking's refresh, in the server's seconds. */
    void update(ValueDict* entry, double time);

    std::string name;
    std::string uid;
    int donation = 0;
    int alliance_honor = 0;
    int x = 0;
    int y = 0;
    int rank = 0;
    std::string pic;
    int picVer = 0;
    double refreshTime = 0; // in world seconds
};
