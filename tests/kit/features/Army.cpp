#include "kit/Feature.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "model/TreatInfo.h"

namespace
{
constexpr const char* inTraining = "107000"; // with a new player, from the first second on

void own(Belongings& all)
{
    const GlobalData* global = GlobalData::shared();
    for (const auto& [id, wounded] : global->treatMap)
        all["wounded " + id] =
            std::to_string(wounded.dead) + " and " + std::to_string(wounded.heal) + " healing";
    for (const auto& [id, traps] : global->fortMap)
        all["traps " + id] = std::to_string(traps.free);
    for (const auto& [id, research] : global->scienceInfo.itemMap)
        all["research " + std::to_string(id)] = std::to_string(research.level);
}

void tell(Belongings& all)
{
    const GlobalData* global = GlobalData::shared();
    for (const auto& [id, soldiers] : global->armyMap)
        if (id != inTraining)
            all["soldiers " + id] =
                std::to_string(soldiers.free) + " at home, " + std::to_string(soldiers.march) + " away";
}

// Soldiers are no belongings: the barracks of a new player go on making them while a test waits.
const Feature::Added army({.own = own, .told = tell});
} // namespace
