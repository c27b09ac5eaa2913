/*
 * Deals each animal of the valley a spot from one list of free spots, so every change to the big
 * or small animals also changes m_freeSpots. initAnimalData deals everything anew, addAnimalData
 * adds to that, and killAnimalByPos gives a spot back. A tutorial building takes the same reply
 * path as an ordered one.
 */
#include "controller/DragonBuildingController.h"

#include "Ext/Everyday.h"
#include "Net/Refusal.h"
#include "controller/FunBuildController.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"

#include <algorithm>
#include <cstdlib>

// The ground of the valley: its zones, where buildings and animals stand, and what the tutorial puts there.

// Zones

void DragonBuildingController::endOpenTile(ValueDict* params, int tileId)
{
    if (showsRefusal(params))
        return;
    GlobalData* global = GlobalData::shared();
    params->read("gold", global->playerInfo.gold);
    params->read("food", global->resourceInfo.food);
    params->read("wood", global->resourceInfo.wood);
    params->read("stone", global->resourceInfo.stone);
    params->read("iron", global->resourceInfo.iron);
    unlockZone(tileId);
}

// Wild animals

static constexpr int spotCount = 24;
static constexpr int animalInterval = 600;

/** The fixed seeds put the animals on the same spots in every run. */
void DragonBuildingController::growTo(Animals& animals, int count)
{
    // animals.count stays fixed during the loop, so 3 animals grown to 5 take the seeds 0 and 1. A
    // count at or below the present one adds nothing.
    for (int i = 0; i < count - animals.count && !m_freeSpots.empty(); ++i)
    {
        srand(i);
        const auto spot = m_freeSpots.begin() + rand() % std::ssize(m_freeSpots);
        animals.spots.push_back(*spot);
        m_freeSpots.erase(spot);
    }
    // The count may exceed the number of spots once the free ones run out.
    animals.count = std::max(animals.count, count);
}

void DragonBuildingController::initAnimalData(ValueDict* data)
{
    int big = m_bigAnimals.count;
    int small = m_smallAnimals.count;
    if (data)
    {
        const int next = worldTimeIn(data, "nextUpdateTime");
        m_nextAnimalTime = next != 0 ? next : worldTime() + animalInterval;
        big = data->getInt("bigMonster");
        small = data->getInt("smallMonster");
    }
    // The counts were saved above because this clears them; without data the same numbers are
    // dealt out again.
    m_bigAnimals = m_smallAnimals = {};
    m_freeSpots.clear();
    // The order matters: an ascending list, then big before small, gives the same spots for the
    // same counts.
    for (int spot = 0; spot < spotCount; ++spot)
        m_freeSpots.push_back(spot);
    growTo(m_bigAnimals, big);
    growTo(m_smallAnimals, small);
}

void DragonBuildingController::addAnimalData(ValueDict* data)
{
    if (!data)
        return;
    const int next = worldTimeIn(data, "nextUpdateTime");
    m_nextAnimalTime = next != 0 ? next : m_nextAnimalTime + animalInterval;
    growTo(m_bigAnimals, data->getInt("bigMonster"));
    growTo(m_smallAnimals, data->getInt("smallMonster"));
}

void DragonBuildingController::killAnimalByPos(int spot)
{
    for (Animals* animals : {&m_bigAnimals, &m_smallAnimals})
    {
        if (std::erase(animals->spots, spot) == 0)
            continue;
        --animals->count;
        // Goes to the end of the list, so later draws can differ from a fresh deal.
        m_freeSpots.push_back(spot);
        return;
    }
}

void DragonBuildingController::postRefreashAnimal()
{
    constexpr int mostAnimals = 15;
    if (worldTime() >= m_nextAnimalTime && m_bigAnimals.count + m_smallAnimals.count < mostAnimals)
        m_nextAnimalTime += 60;
}

// The tutorial

bool DragonBuildingController::checkIsGuideBuild()
{
    return FunBuildController::getInstance()->checkIsGuideBuild();
}

void DragonBuildingController::makeGuideBuildData(int type, int slot, int level)
{
    const std::string name = std::to_string(type) + '_' + std::to_string(slot) + '_' + std::to_string(level);
    ValueDict* reply = FunBuildController::makeGuideReply(m_guideBuildings[name], QueueInfo::valleyBuilding);
    m_guideBuildings.erase(name);
    m_guideBuilt[getBuildKey(type, slot)] = 1;
    // Mode 0 keeps this off the branch for buildings bought outright.
    endOpenFunBuild(reply, 0);
}
