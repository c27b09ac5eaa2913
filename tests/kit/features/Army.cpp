#include "kit/Feature.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "model/TreatInfo.h"

namespace
{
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

// Soldiers are left out: the barracks of a new player go on making them while a test waits.
const Feature::Added army({.own = own});
} // namespace
