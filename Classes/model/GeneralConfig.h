#pragma once

#include <map>

/** How generals and march formations are tuned. */
class GeneralConfig
{
public:
    int soulExchangeNeed[3] = {0, 0, 0}; // soul stones by colour
    float customPicValue = 0;            // seconds
    float heroUpValues[2] = {0, 0};
    int customPicSwitch = 1;
    std::map<int, int> formationOpenByLevel; // player level to number of march formations
    int generalPositions = 3;
    int singleRndGenFreeNum = 0;           // free draws left today
    int singleRndGenFreeMax = 0;           // and how many each midnight brings
    std::map<int, int> abilityOpenByLevel; // general level to number of abilities
    std::map<int, int> abilityCapById;
};
