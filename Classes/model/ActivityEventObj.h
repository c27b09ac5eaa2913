#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <string>

class ValueDict;

/** An event of the event list. */
class ActivityEventObj : public RefObject
{
public:
    enum Type
    {
        general = 1,
        special = 2,
        monsterSiege = 3,
        allianceBoss = 4,
        boardOnly = 5,
        exchangeEvent = 6,
        crossServerWar = 7,
        dragonEvent = 8
    };

    static ActivityEventObj* create();
    virtual bool init() { return true; }
    /** A monster siege also tells the controller's record of it its times. */
    void parse(ValueDict* event);
    /** For the scripted event panels: texts only. */
    ValueDict* toDic();
    virtual ValueArray* getReward() { return m_reward; }
    virtual void setReward(ValueArray* reward) { m_reward = reward; }

    int startTime = 0; // in world seconds, as endTime
    int endTime = 0;
    std::string id;
    std::string name;
    std::string desc;
    std::string descDia; // the id of that text
    std::string desc_info;
    std::string activityid;
    std::string Advertise_pic;
    std::string exchange; // of an exchange event: "0", "1", or "2" with levels that can be drawn anew
    std::string story;
    std::string num;
    int popup = -1; // 0: never advertised in a pop-up
    int type = 0;
    int sort = 0;
    int serverOrder = 0; // its place among the listed events, as they were announced

private:
    CCSafeObject<ValueArray> m_reward;
};
