#include "controller/ArmyController.h"

#include "engine/base/Log.h"

ArmyController* ArmyController::getInstance()
{
    static auto* instance = new ArmyController();
    return instance;
}

int ArmyController::getTotalTreat()
{
    PENDING();
    return 0;
}

int ArmyController::getTotalUpKeep()
{
    PENDING();
    return 0;
}

int ArmyController::getTotalDead()
{
    PENDING();
    return 0;
}

int ArmyController::getTotalArmy()
{
    PENDING();
    return 0;
}

int ArmyController::getTotalFree()
{
    PENDING();
    return 0;
}

int ArmyController::getTotalFortNum()
{
    PENDING();
    return 0;
}

int ArmyController::getTreatTime(int /*num*/, TreatInfo& /*wounded*/)
{
    PENDING();
    return 0;
}

void ArmyController::getSoldierWhenServerPush(ValueDict* /*message*/)
{
    PENDING();
}

void ArmyController::refreshArmyFreeNum(ValueDict* /*data*/, bool /*post*/)
{
    PENDING();
}

void ArmyController::refreshFortFreeNum(ValueDict* /*data*/)
{
    PENDING();
}

void ArmyController::refreshTreatDeadNum(ValueDict* /*data*/)
{
    PENDING();
}

void ArmyController::refreshTreat(ValueDict* /*data*/)
{
    PENDING();
}

void ArmyController::startFinishHospital(const std::string& /*queueUuid*/)
{
    PENDING();
}

void ArmyController::startFinishForce(const std::string& /*armyId*/, const std::string& /*queueUuid*/,
                                      int /*buildKey*/)
{
    PENDING();
}

void ArmyController::startFinishFort(const std::string& /*fortId*/, const std::string& /*queueUuid*/)
{
    PENDING();
}

void ArmyController::startFinishOneSoldier(const std::string& /*armyId*/, const std::string& /*queueUuid*/,
                                           int /*buildKey*/, int /*last*/)
{
    PENDING();
}

void ArmyController::setTreatEndTime(double /*time*/)
{
    PENDING();
}

void ArmyController::cancelTreate()
{
    PENDING();
}

int ArmyController::getMaxNumByType(int /*kind*/, bool /*raw*/)
{
    PENDING();
    return 0;
}

std::vector<int> ArmyController::getSoldierSqerNum()
{
    PENDING();
    return {};
}

float ArmyController::refreshCurArmsMax()
{
    PENDING();
    return 0;
}

float ArmyController::refreshNextMonsterArms()
{
    PENDING();
    return 0;
}
