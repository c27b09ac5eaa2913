#pragma once

#include "engine/node/Layer.h"
#include "model/AllianceInfo.h"

#include <utility>
#include <vector>

/** Finds monsters and alliances when the player shakes the phone. Its users share the accelerometer. */
class ShakeController : public Layer
{
public:
    static constexpr const char* userShake = "MUserShake"; // a notice without an object

    static ShakeController* getInstance();
    void addAccelerometer();
    void removeAccelerometer();
    /** Forgets the alliances that were found. */
    void resetShakeDate();
    virtual bool getcanshake() { return m_canShake; }
    virtual void setcanshake(bool can) { m_canShake = can; }

    std::vector<std::pair<int, int>> m_monsters; // tile index and point item, the nearest first
    std::vector<AllianceInfo> m_alliances;

private:
    bool m_canShake = true;
};
