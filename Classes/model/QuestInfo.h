#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <string>

class ValueDict;

/** A quest, as the local table and the server tell it. */
class QuestInfo : public RefObject
{
public:
    enum State
    {
        inProgress = 0,
        complete = 1 // its reward waits; a claimed quest has no state of its own
    };
    enum Type
    {
        building = 0, // of the prepared quests
        mainLine = 1,
        sideList = 2,
        crossServer = 3
    };
    /** Where the quest leads the player, and so what `go` is. */
    enum GoType
    {
        toPosition = 1, // a slot, a locked zone or a building key
        toUpgrade = 2,  // a building type
        toMonster = 3,
        toSpecialBuilding = 4,
        toUpgradeInCity = 5 // a building type, too
    };

    static QuestInfo* create();
    virtual bool init();
    /** From a row of the quest table. */
    void parse(ValueDict* attributes);
    /** Takes the keys that are there, and empties the task's list of rewards. */
    void parseServerDic(ValueDict* task);
    /** At its place in `reward`, which must be there. */
    void addReward(ValueDict* entry);

    std::string id;
    int state = inProgress;
    CCSafeObject<ValueArray> reward; // experience first, power next; none before the server sends it
    int recommend = 0;               // what prepared quests are sorted by
    std::string name;
    std::string description;
    std::string target;
    std::string guide; // the tutorial step that starts when the quest is complete
    std::string icon1;
    std::string icon2;
    std::string rewardshow;
    int type = 0;
    int type1 = 0;
    int groupNo = 0;
    int stepNo = 0;
    int order = 0; // on the main line; never recommended without one
    int order1 = 0;
    int order2 = 0;    // on the side list
    int typeCount = 0; // quests of its type in the table
    int num = 0;       // what is reached of `para2`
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
