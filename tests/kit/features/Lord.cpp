/*
 * Describes the lord as named texts: his level, name, VIP state, battle record, free talents and
 * equipment. Related figures share one entry, so a change in any of them changes that text.
 */
#include "controller/EquipmentController.h"
#include "controller/TalentController.h"
#include "kit/Feature.h"
#include "model/GlobalData.h"

namespace
{
void tell(Belongings& all)
{
    using std::to_string;
    const PlayerInfo& player = GlobalData::shared()->playerInfo;
    // Level 5 with 120 experience reads "5, 120 experience".
    all.insert({{"level", to_string(player.level) + ", " + to_string(player.exp) + " experience"},
                {"name", player.name},
                {"portrait", player.pic + ", " + to_string(player.picVer)},
                {"VIP", to_string(player.vipPoints) + " points, until " + to_string(player.vipEndTime)},
                {"battles", to_string(player.battleWin) + " won, " + to_string(player.battleLose) +
                                " lost, " + to_string(player.detectNum) + " scoutings"},
                {"soldiers", to_string(player.armyKill) + " defeated, " + to_string(player.armyDead) +
                                 " lost, " + to_string(player.armyCure) + " healed"},
                {"free talents", to_string(TalentController::getInstance()->m_freePoints)}});
    // Bag and worn pieces use the same key, so putting one on changes its text and not its name.
    // The worn ones are written last and win if a uuid is in both.
    const EquipmentController* equipment = EquipmentController::getInstance();
    for (const auto& [uuid, kind] : equipment->m_bagEquips)
        all["equipment " + uuid] = to_string(kind) + " in the bag";
    for (const auto& [uuid, kind] : equipment->m_wornEquips)
        all["equipment " + uuid] = to_string(kind) + " worn";
}

const Feature::Added lord({.told = tell});
} // namespace
