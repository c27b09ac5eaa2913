#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <string>

class ValueDict;

/** An event of the event list. */
class ActivityEventObj : public RefObject
{
public:
    static ActivityEventObj* create();
    virtual bool init() { return true; }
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
    std::string descDia;
    std::string desc_info;
    std::string activityid;
    std::string Advertise_pic;
    std::string exchange;
    std::string story;
    std::string num;
    int popup = -1;
    /** 1 general, 2 special, 3 monster siege, 4 alliance boss, 6 exchange, 7 cross-server war, 8 dragon. */
    int type = 0;
    int sort = 0;

private:
    CCSafeObject<ValueArray> m_reward;
};
