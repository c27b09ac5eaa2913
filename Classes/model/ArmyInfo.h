#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <vector>

class ValueDict;

/** A kind of soldier or trap, with what the player has of it. */
class ArmyInfo : public RefObject
{
public:
    ArmyInfo();
    explicit ArmyInfo(ValueDict* data);
    void setArmyInfo(ValueDict* data);
    void setFinishiTime(ValueDict* data);
    void setEndTime(double time, bool silent = false);
    std::string getRealItemId();
    std::string getName();
    std::string getIcon();
    std::string getBodyIcon();
    std::string getHeadIcon();
    std::string getDesc();
    std::string getAttrIcon(int index);
    void getAttrDesc(int index, std::vector<std::string>& texts);
    int range = 0;
    std::string armyId;
    int healSilver = 0;
    int healRes = 0;
    int healTime = 0;
    int time = 0;
    int free = 0;
    float upkeep = 0;
    int move = 0;
    int attack = 0;
    int defen = 0;
    int pve = 0;
    int wood = 0;
    int food = 0;
    int silver = 0;
    int iron = 0;
    int stone = 0;
    int level = 0;
    int grade = 0;
    int load = 0;
    float power = 1;
    int speed = 0;
    int finishTime = 0; // in world seconds
    int train = 0;
    bool isArmy = false; // else a trap
    int march = 0;
    int health = 0;
    int unlockLevel = 0;
    int remain = 0;
};
