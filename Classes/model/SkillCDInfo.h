#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** When a lord skill can be used again. */
class SkillCDInfo : public RefObject
{
public:
    static SkillCDInfo* create();
    virtual bool init() { return true; }
    void parse(ValueDict* data);

    std::string uuid;
    std::string ownerId;
    std::string skillId;
    double startTime = 0; // in world seconds, as the next two
    double endTime = 0;   // 0 when it never ran
    int stat = 0;
    double actTime = 0; // until when the skill works
};
