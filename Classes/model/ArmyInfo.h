#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <vector>

class ValueDict;

/** A kind of soldier or trap, with what the player has of it. */
class ArmyInfo : public RefObject
{
public:
    ArmyInfo() = default;
    /** From the server. It counts as a soldier until its owner says otherwise. */
    explicit ArmyInfo(ValueDict* data);
    /** Takes the keys that are there. */
    void setArmyInfo(ValueDict* data);
    /** Takes the running training, when the data tell of one. */
    void setFinishiTime(ValueDict* data);
    /** Moves the end of the training; 0 ends it, and unless silent the player gets what was trained. */
    void setEndTime(double endTime, bool silent = false);

    std::string getRealItemId() const { return armyId; }
    std::string getName() const;
    std::string getDesc() const;
    std::string getIcon() const;
    std::string getBodyIcon() const { return getIcon(); }
    std::string getHeadIcon() const;
    /** The kind whose picture stands for this one: the tiers of a trap look alike. */
    std::string getPictureId() const;
    /** The common sheet with the pictures of a soldier's line. */
    int getSheetIndex() const;
    /** Of one of its features; "" when it has fewer. */
    std::string getAttrIcon(int index) const;
    /** Appends the two text ids of a feature, empty ones when it has fewer. */
    void getAttrDesc(int index, std::vector<std::string>& texts) const;
    /** Tells the player that a batch is ready. */
    void showReadyHint(const std::string& icon, int iconSizeKind = 0) const;

    int range = 0;
    std::string armyId;
    int healSilver = 0; // percent of the training's silver
    int healRes = 0;    // percent of its other resources
    int healTime = 0;   // thousandths of its time
    int time = 0;       // seconds for one, without bonuses
    int free = 0;       // at home and idle
    float upkeep = 0;
    int move = 0;
    int attack = 0;
    int defen = 0;
    int pve = 0;
    int wood = 0; // the price of one, as the next four
    int food = 0;
    int silver = 0;
    int iron = 0;
    int stone = 0;
    int level = 0;
    int grade = 0; // the last two digits of the id
    int load = 0;
    float power = 1;
    int speed = 0;
    int finishTime = 0; // of the running training, in world seconds
    int train = 0;
    bool isArmy = false; // else a trap
    int march = 0;
    int health = 0;
    int unlockLevel = 0; // of its building
    int remain = 0;      // of the batch, still to come
};
