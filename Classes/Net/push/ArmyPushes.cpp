#include "Net/push/ArmyPushes.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Net/push/PushBase.h"
#include "controller/ArmyController.h"
#include "controller/TroopsController.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "model/ServerRecords.h"

void ArmyInfoPush::handleResponse(ValueDict* message)
{
    const ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    ArmyController* army = ArmyController::getInstance();
    forEachRecord(params, "soldiers", [=](ValueDict* soldiers) { army->refreshArmyFreeNum(soldiers, true); });
    forEachRecord(params, "fort", [=](ValueDict* traps) { army->refreshFortFreeNum(traps); });
}

void ArmyFoodPush::handleResponse(ValueDict* message)
{
    const ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    GlobalData::shared()->resourceInfo.food = params->getInt("food");
    post(ResourceInfo::resourcesUpdate);
}

void ArmyOpenPush::handleResponse(ValueDict* message)
{
    if (ValueDict* params = PushBase::paramsOf(message))
        GlobalData::shared()->armyMap[params->getText("id")] = ArmyInfo(params);
}

void FortOpenPush::handleResponse(ValueDict* message)
{
    ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    ArmyInfo traps(params);
    traps.isArmy = false;
    GlobalData::shared()->fortMap[traps.armyId] = traps;
}

void DefencePush::handleResponse(ValueDict* message)
{
    if (ValueDict* params = PushBase::paramsOf(message))
        TroopsController::getInstance()->pushDefenceData(params);
}

void HospitalReceivePush::handleResponse(ValueDict* message)
{
    if (const ValueDict* params = PushBase::paramsOf(message))
        forEachRecord(params, "hospital",
                      [](ValueDict* wounded)
                      { ArmyController::getInstance()->refreshTreatDeadNum(wounded); });
}

namespace
{
void soldiersHurried(ValueDict* message)
{
    ArmyController::getInstance()->getSoldierWhenServerPush(message);
}

const PushRoutes routes = {
    {"army.food", ArmyFoodPush::handleResponse},
    {"defence.push", DefencePush::handleResponse},
    {"hospital.receive", HospitalReceivePush::handleResponse},
    {"army.open", ArmyOpenPush::handleResponse},
    {"fort.open", FortOpenPush::handleResponse},
    {"army.info", ArmyInfoPush::handleResponse},
    {"push.speed.army", soldiersHurried},
};
} // namespace
