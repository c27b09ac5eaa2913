/*
 * Brings troops, traps, food and the wounded in line with what the server pushes. The table at the
 * end leads from a push key to a handler, which unpacks the params and either writes to GlobalData
 * or passes records to a controller. Handlers that unpack params do nothing when there are none.
 * GlobalData is the state they share.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/push/PushBase.h"
#include "controller/ArmyController.h"
#include "controller/TroopsController.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"

namespace
{
struct ArmyInfoPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        ArmyController* army = ArmyController::getInstance();
        // The traps first: it is the soldiers whose change is told.
        for (ValueDict* traps : params->records("fort"))
            army->refreshFortFreeNum(traps);
        // The second argument is given for soldiers only; the trap call above leaves it at its
        // default.
        for (ValueDict* soldiers : params->records("soldiers"))
            army->refreshArmyFreeNum(soldiers, true);
    }
};

struct ArmyFoodPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        // The figure replaces the stored food rather than adding to it, and is written before the
        // notice that tells of it.
        GlobalData::shared()->resourceInfo.food = params->getInt("food");
        post(ResourceInfo::resourcesUpdate);
    }
};

struct ArmyOpenPush
{
    static void handleResponse(ValueDict* message)
    {
        // Assigning through the key creates a missing entry and overwrites an existing one as a
        // whole.
        if (ValueDict* params = PushBase::paramsOf(message))
            GlobalData::shared()->armyMap[params->getText("id")] = ArmyInfo(params);
    }
};

struct FortOpenPush
{
    static void handleResponse(ValueDict* message)
    {
        ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        ArmyInfo traps(params);
        // Must be set before the next line, which copies the record into the map.
        traps.isArmy = false;
        GlobalData::shared()->fortMap[traps.armyId] = traps;
    }
};

struct DefencePush
{
    static void handleResponse(ValueDict* message)
    {
        if (ValueDict* params = PushBase::paramsOf(message))
            TroopsController::getInstance()->pushDefenceData(params);
    }
};

struct HospitalReceivePush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        // One call is made for each record, so an empty list changes nothing.
        for (ValueDict* wounded : params->records("hospital"))
            ArmyController::getInstance()->refreshTreatDeadNum(wounded);
    }
};

void soldiersHurried(ValueDict* message)
{
    // The controller gets the whole message here, not the params that the other handlers take out
    // first.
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
