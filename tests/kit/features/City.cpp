/*
 * Writes the city down as named texts, in two groups. The first holds stocks, buildings and
 * queues; the second holds figures that follow from them, such as effects and power. Both read
 * GlobalData and skip values that change by themselves or that a log-in reports differently, so
 * that two descriptions of the same city can be compared.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "controller/WorldController.h"
#include "kit/Feature.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"

namespace
{
void own(Belongings& all)
{
    using std::to_string;
    GlobalData* global = GlobalData::shared();
    const ResourceInfo& stock = global->resourceInfo;
    all.insert({{"gold", to_string(global->playerInfo.gold)},
                {"wood", to_string(stock.wood)},
                {"food", to_string(stock.food)},
                {"iron", to_string(stock.iron)},
                {"stone", to_string(stock.stone)},
                {"silver", to_string(stock.silver)}});
    // A building under construction is listed without level and state. Any other reads like "level
    // 3, state 0".
    for (const auto& [key, building] : global->buildingMap)
        all["building " + to_string(key)] =
            building.state == FunBuildInfo::constructing // a log-in tells its first level already
                ? "under construction"
                : "level " + to_string(building.level) + ", state " + to_string(building.state);
    for (const auto& [qid, queue] : global->queueMap)
    {
        // Marches and types from 16 on are left out here.
        if (queue.type == QueueInfo::march || queue.type >= 16) // the map tells of those
            continue;
        // An end still to come marks the queue as rented. A rented queue with the key "107000"
        // reads "works on 107000, rented", and one without a key "idle, rented".
        const bool rented = queue.endTime > worldTime();
        all["queue " + to_string(qid)] =
            (queue.key.empty() ? "idle" : "works on " + queue.key) + (rented ? ", rented" : "");
    }
}

void tell(Belongings& all)
{
    using std::to_string;
    GlobalData* global = GlobalData::shared();
    for (const auto& [key, building] : global->buildingMap)
    {
        // Its figures would depend on the level too, which own() leaves out for such a building.
        if (building.state == FunBuildInfo::constructing)
            continue;
        all["figures of building " + to_string(key)] =
            to_string(building.para1) + ", " + to_string(building.para2) + ", " + to_string(building.para3);
        all["next level of building " + to_string(key)] =
            to_string(building.wood) + " wood, " + to_string(building.time) + " s";
        // Only a building whose troops are out gets this entry, so its absence means that they are
        // not.
        if (building.troopsOut)
            all["troops of building " + to_string(key)] = "on a march";
    }
    // This has to come before the loop, which would otherwise count that bonus into the effects.
    // It is the one place where this function changes the game's data.
    global->territoryEffectOn = 0; // a bonus of the field that he has tapped last, for one question
    constexpr int mostEffects = 700;
    // Asks for the numbers 1 to 699.
    for (int number = 1; number < mostEffects; ++number)
    {
        // An effect of 0 gets no entry, while a negative one does.
        if (const float value = CCCommonUtils::getEffectValueByNum(number))
            all["effect " + to_string(number)] = to_string(value);
    }
    const PlayerInfo& player = global->playerInfo;
    all.insert({{"power of buildings", to_string(player.buildingPower)},
                {"power of research", to_string(player.sciencePower)},
                {"power of traps", to_string(player.fortPower)},
                {"power of quests", to_string(player.questPower)},
                {"power of heroes", to_string(player.heroPower)},
                {"power of equipment", to_string(player.equipPower)},
                {"power of the lord", to_string(player.playerPower)},
                {"chips", to_string(global->resourceInfo.chip)},
                {"diamonds", to_string(global->resourceInfo.diamond)},
                {"dragon food", to_string(global->resourceInfo.dragonFood)},
                {"dragon gold", to_string(global->resourceInfo.dragonGold)}});
    // While a fire burns the entry is missing altogether, as its value would depend on the moment
    // of asking.
    if (global->cityFireEndTime <= WorldController::getInstance()->getTime())
        all["wall"] = to_string(global->cityDefenceValue); // a fire takes some of it each second
    // States without an end above 0 are left out, and the cast drops fractions from the end times
    // of the others.
    for (const auto& [id, end] : global->statusEndTimes)
        if (end > 0)
            all["end of state " + to_string(id)] = to_string(static_cast<long>(end));
}

// The functions above are local to this file, so this object is the only way to them.
const Feature::Added city({.own = own, .told = tell});
} // namespace
