#pragma once

/** The lord's energy. */
class LordInfo
{
public:
    int energy = 0;
    double nextEnergyRecoverTime = 0;
    int buyEnergyTimesDaily = 0;
    int energyMax = 0;
    int feedCount = 0; // today
};
