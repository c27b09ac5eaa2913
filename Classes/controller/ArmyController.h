#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <vector>

class TreatInfo;
class ValueDict;

/** Soldiers and traps: counts, upkeep, training and healing. */
class ArmyController : public RefObject
{
public:
    // Notices, without an object
    static constexpr const char* troopsChange = "msg_troops_change";
    static constexpr const char* armyNumChange = "armyNumChange";
    static constexpr const char* updateArmyData = "msg_update_army_data";
    static constexpr const char* updateGhostNum = "msg_update_ghost_num";
    static constexpr const char* collectSoldierAddPower = "msg_collect_soldier_add_power";

    static ArmyController* getInstance();
    int getTotalTreat();
    int getTotalUpKeep();
    int getTotalDead();
    int getTotalArmy();
    int getTotalFree();
    int getTotalFortNum();
    /** Room for soldiers (0), traps (1) or wounded (2); `raw` without bonuses. */
    int getMaxNumByType(int kind, bool raw);
    /** The number of squares for the arms 2, 1, 3, 4, then their free soldiers. */
    std::vector<int> getSoldierSqerNum();
    /** The strength of the strongest march that the player can send. */
    float refreshCurArmsMax();
    /** The strength of the next monster to hunt. */
    float refreshNextMonsterArms();
    int getTreatTime(int num, TreatInfo& wounded);
    /** The push "push.speed.army". */
    void getSoldierWhenServerPush(ValueDict* message);
    void refreshArmyFreeNum(ValueDict* data, bool post);
    void refreshFortFreeNum(ValueDict* data);
    void refreshTreatDeadNum(ValueDict* data);
    void refreshTreat(ValueDict* data);
    void startFinishHospital(const std::string& queueUuid);
    void startFinishForce(const std::string& armyId, const std::string& queueUuid, int buildKey);
    void startFinishFort(const std::string& fortId, const std::string& queueUuid);
    void startFinishOneSoldier(const std::string& armyId, const std::string& queueUuid, int buildKey,
                               int last);
    /** 0 ends the healing. */
    void setTreatEndTime(double time);
    void cancelTreate();
};
