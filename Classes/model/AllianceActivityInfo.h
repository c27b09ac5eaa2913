/*
 * Holds one siege as plain fields that parse() fills. The controller keeps such a record by value,
 * and ActivityEventObj::parse() writes the two siege times into it directly.
 */
#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

class ValueDict;

/** The monsters that besiege the alliance. Times in world seconds. */
class AllianceActivityInfo : public RefObject
{
public:
    void parse(ValueDict* info);
    virtual ValueArray* getMonsterInfo() { return m_monsterInfo; }
    virtual void setMonsterInfo(ValueArray* monsters) { m_monsterInfo = monsters; }

    double activityST = 0;
    double activityET = 0;
    double siegeST = 0;
    double siegeET = 0;
    int round = 0;
    int x = 0;
    int y = 0;
    double nextRoundTime = 0;
    int monsterId = 0;
    int count = 0;
    int userKill = 0;
    int userRank = 0;
    int allKill = 0;
    int allRank = 0;
    int state = 0;
    double rewardTime = 0;
    int userState = 0;

private:
    /* Null until the first parse() or setMonsterInfo(), so getMonsterInfo() can give null before
       that. */
    CCSafeObject<ValueArray> m_monsterInfo;
};
