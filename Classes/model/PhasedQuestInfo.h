#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** A phase of the quests that follow the castle's level. */
class PhasedQuestInfo : public RefObject
{
public:
    enum State
    {
        waiting = 0,
        reached = 1, // the castle has its level, and the building is still lacking
        done = 2
    };

    static PhasedQuestInfo* create();
    virtual bool init();
    void parse(ValueDict* attributes);

    std::string id;
    std::string next;
    std::string titles[3]; // text ids for a phase that waits, is reached, is done
    std::string descriptions[3];
    std::string hint;
    int requireLevel = 0;
    int targetType = 0;
    int targetPos = 0;
    std::string btnIcon;
    std::string pic;
    std::string icons[3];
    int state = waiting;
};
