/*
 * Holds plain numbers without checks: the fixed arrays start zeroed, but both vectors start empty,
 * so their size must be tested before an element is read.
 */
#pragma once

#include <vector>

/** How the world map is tuned. */
class WorldConfig
{
public:
    double marchTimeFactors[6] = {0, 0, 0, 0, 0, 0};
    int cityFireValues[3] = {0, 0, 0};
    int cityFireTimes[4] = {0, 0, 0, 0};
    int staminaMax = 0;
    int monsterStaminaCost = 0;
    int bossStaminaCost = 0;
    int bossMaxMember = 0;
    int staminaInterval = 0;
    int staminaIntervalBase = 0;
    int freshmanAreaKey = 0;
    std::vector<int> monsterTimes;
    std::vector<int> relicMap;
    int crossServerWorldRows = 0;
};
