#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <string>

class ValueDict;

/** The score event that runs now. */
class ActivityEventInfo : public RefObject
{
public:
    virtual bool init() { return true; }
    /** Changes only what the dictionary names. */
    void parse(ValueDict* event);
    void reset();
    virtual ValueArray* getRankReward() { return m_rankReward; }
    virtual void setRankReward(ValueArray* reward) { m_rankReward = reward; }
    virtual ValueArray* getTotalRankReward() { return m_totalRankReward; }
    virtual void setTotalRankReward(ValueArray* reward) { m_totalRankReward = reward; }

    int readyTime = 0; // in world seconds, as the next two
    int beginTime = 0;
    int endTime = 0;
    std::string id;
    std::string events;
    std::string target;
    std::string reward;
    std::string name;
    int curPhase = 0; // from 1
    int maxPhase = 0;

private:
    CCSafeObject<ValueArray> m_rankReward;
    CCSafeObject<ValueArray> m_totalRankReward;
};
