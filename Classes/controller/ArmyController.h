#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <vector>

class ArmyInfo;
class TreatInfo;
class ValueDict;

/** Soldiers and traps: counts, upkeep, training and healing. Their records are in `GlobalData`. */
class ArmyController : public RefObject
{
public:
    // Notices, without an object where none is named
    static constexpr const char* troopsChange = "msg_troops_change";
    static constexpr const char* armyNumChange = "armyNumChange";
    static constexpr const char* updateArmyData = "msg_update_army_data";
    static constexpr const char* updateGhostNum = "msg_update_ghost_num";
    static constexpr const char* collectSoldierAddPower = "msg_collect_soldier_add_power";
    static constexpr const char* troopsHarvest = "msg_quick_troops_harvest";
    static constexpr const char* resetTrainNum = "msg_reset_train_num"; // the type of the building
    static constexpr const char* healingChange = "go.to.healthing";     // one has begun or ended

    /** What there is room for. */
    enum Capacity
    {
        soldierRoom = 0,
        trapRoom = 1,
        woundedRoom = 2
    };

    static ArmyController* getInstance();
    static void purgeData();

    // Records, null for an unknown id
    static ArmyInfo* findSoldiers(const std::string& id);
    static ArmyInfo* findTraps(const std::string& id);
    static TreatInfo* findWounded(const std::string& id);
    /** Of a list "level;id|level;id", the known kinds by their level, which each record takes. */
    std::vector<std::string> getCreateSoldierIds(const std::string& list, bool traps);

    // Counts
    /** At home and away. */
    int getTotalArmy();
    int getTotalFree();
    /** 1 infantry, 2 cavalry, 3 archers, 4 chariots. */
    int getTotalFreeByType(int kind);
    int getArmyNumByType(const std::string& id);
    int getTotalFortNum();
    /** Wounded who are being healed, and who wait for it. */
    int getTotalTreat();
    int getTotalDead();
    /** Of a `Capacity`; `raw` without bonuses. */
    int getMaxNumByType(int kind, bool raw);
    /** The squares on the drill grounds for the kinds 2, 1, 3, 4, then their free soldiers. */
    std::vector<int> getSoldierSqerNum();

    // Food by the hour, and what soldiers carry
    int getTotalUpKeep();
    int getUpKeep(ArmyInfo* info);
    int getUpKeep(ArmyInfo* info, int num);
    float getLoad(ArmyInfo* info, bool withGeneral, int num);

    // Hunting
    /** The strength of the strongest march that the player can send. */
    float refreshCurArmsMax();
    /** The strength of the next monster to hunt. */
    float refreshNextMonsterArms();
    /** For the next monster. */
    static bool hasStaminaForHunt();

    // Counts from the server
    void refreshArmyFreeNum(ValueDict* data, bool notify);
    void refreshFortFreeNum(ValueDict* data);
    void refreshTreatDeadNum(ValueDict* data);
    /** The wounded after a healing: nobody of that kind is being healed any more. */
    void refreshTreat(ValueDict* data);
    /** The push "push.speed.army". */
    void getSoldierWhenServerPush(ValueDict* message);
    /** A part of a batch has come out of its building: the player's power grows, before his eyes. */
    void addCollectedPower(const ArmyInfo* kind, int num);

    // Training. Times are seconds.
    int getTrainTime(int num, const ArmyInfo& info);
    int getTrainSilver(int num, const ArmyInfo& info);
    int getTrainWood(int num, const ArmyInfo& info);
    int getTrainFood(int num, const ArmyInfo& info);
    int getTrainIron(int num, const ArmyInfo& info);
    int getTrainStone(int num, const ArmyInfo& info);

    // Healing
    int getTreatTime(int num, const TreatInfo& wounded);
    int getTreatSilver(int num, const TreatInfo& wounded);
    int getTreatWood(int num, const TreatInfo& wounded);
    int getTreatFood(int num, const TreatInfo& wounded);
    int getTreatIron(int num, const TreatInfo& wounded);
    int getTreatStone(int num, const TreatInfo& wounded);
    /** Chooses as many wounded as the stocks pay for, the best first, and tells how many. */
    int getTreatSolidierMaxNum();
    /** In server seconds. */
    void setTreatFinishTime(long seconds);
    /** In world seconds; 0 ends the healing and sends the healed home. */
    void setTreatEndTime(double time);
    void cancelTreate();

    // Speeding up and collecting
    /** False when the player lacks the item. */
    bool costCD(int queueKey, const std::string& itemId);
    void startFinishForce(const std::string& soldierId, const std::string& queueUuid, int buildKey);
    void startFinishFort(const std::string& trapId, const std::string& queueUuid);
    void startFinishHospital(const std::string& queueUuid);
    /** What a running batch has made so far; `last` is 1 at its end. */
    void startFinishOneSoldier(const std::string& soldierId, const std::string& queueUuid, int buildKey,
                               int last);

    int treatFinishTime = 0; // in world seconds
    float curArmsMax = 0;
    float nextMonsterArms = noMonster;

private:
    static constexpr float noMonster = 9999999;
};
