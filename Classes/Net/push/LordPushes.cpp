#include "Net/push/LordPushes.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/RecordsOf.h"
#include "Net/push/PushBase.h"
#include "controller/GeneralManager.h"
#include "model/ArmyInfo.h"
#include "model/GeneralInfo.h"
#include "model/GlobalData.h"

void GeneralPush::handleResponse(ValueDict* message)
{
    const ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    for (const ValueDict* entry : recordsOf(params->getArray("general")))
    {
        if (GeneralInfo* general = GeneralManager::findGeneral(entry->getText("uuid")))
        {
            general->level = entry->getInt("level");
            general->exp = entry->getInt("exp");
        }
    }
}

static void updateKinds(std::map<std::string, ArmyInfo>& kinds, const ValueArray* entries)
{
    for (ValueDict* entry : recordsOf(entries))
        if (const auto kind = kinds.find(entry->getText("id")); kind != kinds.end())
            kind->second.setArmyInfo(entry);
}

void GeneralUpdateDataPush::handleResponse(ValueDict* message)
{
    const ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    updateKinds(GlobalData::shared()->armyMap, params->getArray("army"));
    updateKinds(GlobalData::shared()->fortMap, params->getArray("fort"));
}

void EnergyPush::handleResponse(ValueDict* message)
{
    const ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    LordInfo& lord = GlobalData::shared()->lordInfo;
    lord.energy = params->getInt("energy");
    lord.nextEnergyRecoverTime = params->getDouble("nextEnergyRecoverTime");
    post(GeneralManager::energyUpdate);
}

static const PushRoutes routes = {
    {"lord.recover.energy", EnergyPush::handleResponse},
    {"tavern.push", TavernPush::handleResponse},
    {"genInfo.push", GeneralPush::handleResponse},
    {"army.up", GeneralUpdateDataPush::handleResponse},
};
