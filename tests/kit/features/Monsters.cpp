/*
 * Describes how far the player has come against monsters on land and at sea, each in one text
 * taken from its controller.
 */
#include "controller/SeaMonsterController.h"
#include "controller/WorldController.h"
#include "kit/Feature.h"

namespace
{
void tell(Belongings& all)
{
    const SeaMonsterController* sea = SeaMonsterController::getInstance();
    all["beaten monsters"] =
        "up to level " + std::to_string(WorldController::getInstance()->maxMonsterLevelKilled);
    // Three hunted with reward id 7 read "3 hunted, reward 7".
    all["sea monsters"] =
        std::to_string(sea->m_krakenCnt) + " hunted, reward " + std::to_string(sea->m_rewardId);
}

const Feature::Added monsters({.told = tell});
} // namespace
