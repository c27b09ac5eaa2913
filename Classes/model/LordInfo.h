#pragma once

/** The lord's energy. */
class LordInfo
{
public:
    int energy = 0;
    double nextEnergyRecoverTime = 0;
    int lastAcceptEnergyTime = 0; // in server seconds
    int buyEnergyTimesDaily = 0;
    int energyMax = 0;
    int feedCount = 0; // today
};
