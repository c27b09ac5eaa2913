#pragma once

#include "engine/base/RefObject.h"

#include <string>

class TreatInfo;
class ValueDict;

/** Soldiers and traps: counts, upkeep, training and healing. */
class ArmyController : public RefObject
{
public:
    static ArmyController* getInstance();
    int getTotalTreat();
    int getTotalUpKeep();
    int getTotalDead();
    int getTotalArmy();
    int getTotalFree();
    int getTotalFortNum();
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
