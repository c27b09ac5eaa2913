/*
 * Writes the server's new figures for generals, soldiers, traps and the lord's energy into records
 * the game already holds. The handlers that read data get them through PushBase::paramsOf and
 * change nothing without them. Generals and kinds are looked up by their ids, and an id that is
 * not known is passed over, so none is added here. The routes object at the end enters the
 * handlers in the router's table while the program loads, which is how PushBase finds them. Only
 * the energy push posts a notice.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/push/PushBase.h"
#include "controller/GeneralManager.h"
#include "model/ArmyInfo.h"
#include "model/GeneralInfo.h"
#include "model/GlobalData.h"

namespace
{
/** Level and experience of generals. */
struct GeneralPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        for (const ValueDict* entry : params->records("general"))
        {
            if (GeneralInfo* general = GeneralManager::findGeneral(entry->getText("uuid")))
            {
                general->level = entry->getInt("level");
                general->exp = entry->getInt("exp");
            }
        }
    }
};

// One pass serves both soldiers and traps, as the two maps have the same type. The loop changes
// the stored ArmyInfo itself, not a copy.
void updateKinds(std::map<std::string, ArmyInfo>& kinds, const ValueArray* entries)
{
    for (ValueDict* entry : recordsOf(entries))
        if (const auto kind = kinds.find(entry->getText("id")); kind != kinds.end())
            kind->second.setArmyInfo(entry);
}

/** New figures for kinds of soldiers and traps. */
struct GeneralUpdateDataPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        updateKinds(GlobalData::shared()->armyMap, params->getArray("army"));
        updateKinds(GlobalData::shared()->fortMap, params->getArray("fort"));
    }
};

struct EnergyPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        LordInfo& lord = GlobalData::shared()->lordInfo;
        // Both values are written before the notice goes out, so a listener that reads lordInfo
        // finds the new pair.
        lord.energy = params->getInt("energy");
        lord.nextEnergyRecoverTime = params->getDouble("nextEnergyRecoverTime");
        post(GeneralManager::energyUpdate);
    }
};

/** The city has no tavern that could show it. */
struct TavernPush
{
    static void handleResponse(ValueDict* /*message*/) {}
};

const PushRoutes routes = {
    {"lord.recover.energy", EnergyPush::handleResponse},
    {"tavern.push", TavernPush::handleResponse},
    {"genInfo.push", GeneralPush::handleResponse},
    {"army.up", GeneralUpdateDataPush::handleResponse},
};
} // namespace
