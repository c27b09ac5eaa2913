#pragma once

#include "model/MailListInfo.h"

/** One fight with a monster. */
class MailMonsterInfo : public RefObject
{
public:
    enum ResultKind
    {
        killedFirst = 1,
        monsterSurvived = 2,
        monsterKilled = 3,
        missed = 4 // it was gone
    };

    static MailMonsterInfo* create();
    void parse(ValueDict* data);

    std::string uid;
    int type = MailType::monsterHunt;
    int createTime = 0;
    std::string reportUid;               // of the battle
    CCSafeObject<ValueArray> rewardList; // of "type" and "value"
    int tileIndex = 0;
    Point tilePoint;
    bool firstKill = false;
    int resultKind = 0;

    // The monster's side
    std::string monsterId;
    int monsterHp = 0; // after the fight
    int monsterMaxHp = 0;
    int monsterDead = 0;
    int monsterPowerLost = 0;

    // The player's side
    int exp = 0;
    int total = 0;
    int survived = 0;
    int hurt = 0;
    int dead = 0;
    int selfPowerLost = 0;

private:
    void readRewards(const ValueDict* data);
};

/** The mail that gathers them. */
class MailMonsterCellInfo : public MailListInfo
{
public:
    static MailMonsterCellInfo* create();
    void parse(ValueDict* mail);

    CCSafeObject<ValueArray> monsterList; // null before `parse`
};
