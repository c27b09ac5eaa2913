#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueArray;
class ValueDict;

/** Reward lists: giving them to the player, and the pictures and names of their entries. */
class RewardController : public RefObject
{
public:
    enum RewardType
    {
        wood = 0,
        stone = 1,
        iron = 2,
        food = 3,
        silver = 4,
        gold = 5,
        experience = 6,
        goods = 7,
        general = 8,
        power = 9,
        honor = 10,
        alliancePoint = 11,
        chip = 12,
        diamond = 13,
        equip = 14,
        dragonFood = 15,
        dragonGold = 16,
        winPoint = 18,
        crystal = 19,
        soldiers = 20
    };

    static RewardController* getInstance();
    /** Gives the rewards to the player and empties the list. `show` tells them in one line. */
    std::string retReward(ValueArray* rewards, bool show = true);
    /** The line for a list that `retRewardArr` made. */
    std::string flyReward(ValueArray* shown);
    /** Gives nothing: three numbers a reward, its type, its amount or id, and how many of an item it adds. */
    ValueArray* retRewardArr(ValueArray* rewards);
    std::string getRewardNameInArrayByIndex(ValueArray* rewards, int index);
    int getRewardCountInArrayByIndex(ValueArray* rewards, int index);
    /** A frame name; an id of -1 is the other picture of experience. */
    std::string getPicByType(int type, int id);
    std::string getNameByType(int type, int id);
    /** Silver for an unknown name. */
    int getTypeByName(const std::string& name);
    /** From "name,id,value|name,id,value". */
    ValueArray* getBossReward(const std::string& text);
    /** Of a scout's report. */
    ValueArray* getRewardArr(ValueDict* resources);
    void aniComplete(RefObject* node);
};
