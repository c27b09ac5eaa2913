#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueArray;
class ValueDict;

/** Reward lists: giving them to the player, and the pictures and names of their entries. */
class RewardController : public RefObject
{
public:
    static RewardController* getInstance();
    /** Gives the rewards; `show` flies them and returns what they say. */
    std::string retReward(ValueArray* rewards, bool show = true);
    std::string flyReward(ValueArray* shown);
    ValueArray* retRewardArr(ValueArray* rewards);
    std::string getRewardNameInArrayByIndex(ValueArray* rewards, int index);
    int getRewardCountInArrayByIndex(ValueArray* rewards, int index);
    /** A frame name; an id of -1 is the other picture of experience. */
    std::string getPicByType(int type, int id);
    std::string getNameByType(int type, int id);
    int getTypeByName(const std::string& name);
    ValueArray* getBossReward(const std::string& text);
    ValueArray* getRewardArr(ValueDict* resources);
    void aniComplete(RefObject* node);
};
