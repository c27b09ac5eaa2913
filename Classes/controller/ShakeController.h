#pragma once

#include "engine/input/Accelerometer.h"
#include "engine/node/Layer.h"
#include "model/AllianceInfo.h"

#include <utility>
#include <vector>

class ValueDict;

/** Finds monsters and alliances when the player shakes the phone. Its users share the accelerometer. */
class ShakeController : public Layer, public AccelerometerDelegate
{
public:
    // Notices, without an object
    static constexpr const char* userShake = "MUserShake";
    static constexpr const char* monstersFound = "findMonsterSetDataEnd";

    static ShakeController* getInstance();
    void addAccelerometer();
    void removeAccelerometer();
    virtual void setAccelerometerEnabled(bool on);
    /** A shake is some strong samples to and fro, and then a short rest. */
    void didAccelerate(const Acceleration& acceleration) override;

    /** From the server's answer to a search. */
    void resetShakeMonsterData(const ValueDict* params);
    /** Forgets the alliances that were found. */
    void resetShakeDate() { m_alliances.clear(); }
    virtual bool getcanshake() { return m_canShake; }
    virtual void setcanshake(bool can) { m_canShake = can; }

    std::vector<std::pair<int, int>> m_monsters; // tile index and point item, the nearest first
    std::vector<AllianceInfo> m_alliances;

private:
    void takeCalmSample();
    void takeStrongSample(float x, float y, float z);

    /** What has been felt since the last long rest. */
    struct Motion
    {
        int strongSamples = 0;
        int reversals = 0;
        float x = 0, y = 0, z = 0; // the last strong sample, in whole g
    };

    bool m_isAccelerometerOn = false;
    int m_users = 0;
    Motion m_motion;
    int m_calmSamples = 0; // in a row
    bool m_canShake = true;
};
