#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <string>

class ValueDict;

/** A quest, as the local table and the server tell it. */
class QuestInfo : public RefObject
{
public:
    static QuestInfo* create();
    virtual bool init() { return true; }
    void parse(ValueDict* attributes);
    void parseServerDic(ValueDict* task);

    std::string id;
    int state = 0;                   // 0 in progress, 1 complete with its reward waiting
    CCSafeObject<ValueArray> reward; // experience first, power next; none before the server sends it
    int recommend = 0;
    std::string name;
    std::string description;
    std::string target;
    std::string guide; // the tutorial step that starts when the quest is complete
    std::string icon1;
    std::string icon2;
    std::string rewardshow;
    int type = 0; // 1 main line, 2 side list, 3 cross-server
    int type1 = 0;
    int groupNo = 0;
    int stepNo = 0;
    int order = 0; // on the main line; never recommended without one
    int order1 = 0;
    int order2 = 0; // on the side list
    int typeCount = 0;
    int num = 0;
    int para2 = 0;
    int currPhase = 0;
    int maxPhase = 0;
    bool finishShown = false;
    int go = 0;
    int goLevel = 0;
    int gotype = 0;
    int profile = 0; // 1 and 2 highlight it on the display, 2 with the hand
    int lastRewardType = 0;
    int buildId = 0;
};
