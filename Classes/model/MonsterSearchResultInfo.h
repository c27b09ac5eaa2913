#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueDict.h"

#include <string>

/** One thing that has happened to an exploring army. The world's controller and the mail's fill it. */
class MonsterSearchResultInfo : public RefObject
{
public:
    enum Kind
    {
        fight = 0,
        itemFound = 1,
        soldiersLost = 2,
        resourcesFound = 3
    };

    static MonsterSearchResultInfo* create()
    {
        return createWith<MonsterSearchResultInfo>(&MonsterSearchResultInfo::init);
    }
    virtual bool init() { return true; }

    int t = fight;
    int time = 0;
    int fr = 0; // how the fight went
    int exp = 0;
    CCSafeObject<ValueDict> dead; // counts by soldier id
    std::string itemId;
    std::string npcId;
    std::string fid;     // the fight's report
    std::string text;    // as the player reads it
    std::string resType; // joined by "|", as the next
    std::string resValue;
};
