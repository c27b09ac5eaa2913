/*
 * Recognises a shake from the accelerometer and keeps the monsters that a search has found. Each
 * sample is sorted by its strength: strong ones gather evidence in `m_motion`, and calm ones
 * decide whether it was a shake or let it lapse. The sensor runs while it has users, so each
 * `addAccelerometer` needs its `removeAccelerometer`.
 */
#include "controller/ShakeController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/WorldController.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"

#include <cmath>
#include <map>

namespace
{
// Squares of an acceleration in g; a phone at rest has 1.
constexpr double calmBelow = 1.2;
// Samples between the two bounds are ignored: they neither add to a shake nor count as rest.
constexpr float strongAbove = 2;
} // namespace

ShakeController* ShakeController::getInstance()
{
    static auto* instance = new ShakeController();
    return instance;
}

void ShakeController::addAccelerometer()
{
    ++m_users;
    setAccelerometerEnabled(true);
}

void ShakeController::removeAccelerometer()
{
    if (--m_users > 0 || !m_isAccelerometerOn)
        return;
    m_users = 0;
    setAccelerometerEnabled(false);
}

void ShakeController::setAccelerometerEnabled(bool on)
{
    if (on == m_isAccelerometerOn)
        return;
    m_isAccelerometerOn = on;
    Accelerometer::shared()->setDelegate(on ? this : nullptr);
    if (on)
        Accelerometer::shared()->setInterval(1.0f / 30);
}

void ShakeController::didAccelerate(const Acceleration& acceleration)
{
    const auto x = static_cast<float>(acceleration.x);
    const auto y = static_cast<float>(acceleration.y);
    const auto z = static_cast<float>(acceleration.z);
    const float square = x * x + y * y + z * z;
    if (square < calmBelow)
        takeCalmSample();
    else if (square > strongAbove)
        takeStrongSample(x, y, z);
}

void ShakeController::takeCalmSample()
{
    // Needs at least six strong samples and three reversals. The count is raised only below, so
    // the seventh calm sample in a row is the first that can pass.
    if (m_calmSamples > 5 && m_motion.strongSamples > 5 && m_motion.reversals > 2)
    {
        post(userShake);
        m_motion = {};
        m_calmSamples = 0;
    }
    // From the tenth calm sample in a row, an unfinished movement is forgotten.
    if (m_calmSamples > 8)
        m_motion = {};
    ++m_calmSamples;
}

void ShakeController::takeStrongSample(float x, float y, float z)
{
    // A negative product means that the change points against the last strong sample. After x = 1,
    // a sample of -1.5 gives 1 * -2.5, a reversal; the first sample meets zeros and gives none.
    if (m_motion.x * (x - m_motion.x) + m_motion.y * (y - m_motion.y) + m_motion.z * (z - m_motion.z) < 0)
        ++m_motion.reversals;
    m_motion.x = std::trunc(x);
    m_motion.y = std::trunc(y);
    m_motion.z = std::trunc(z);
    ++m_motion.strongSamples;
    m_calmSamples = 0;
}

void ShakeController::resetShakeMonsterData(const ValueDict* params)
{
    if (!params)
        return;
    // Nearness is that of the indexes; of two that are as near the first is kept.
    const int home = WorldController::getIndexByPoint(WorldController::getInstance()->selfCityPoint);
    std::map<long long, std::pair<int, int>> byNearness;
    for (const ValueDict* monster : params->records("monsters"))
    {
        const int index = monster->getInt("id");
        // The map sorts by distance. With home at 500, the ids 498 and 502 share the key 2, so
        // only the earlier entry stays. The wider type keeps the subtraction from overflowing.
        byNearness.try_emplace(std::llabs(static_cast<long long>(index) - home), index,
                               monster->getInt("pointItem"));
    }
    m_monsters.clear();
    for (const auto& [nearness, monster] : byNearness)
        m_monsters.push_back(monster);
    post(monstersFound);
    GlobalData::shared()->shakeMonstersLoaded = true;
}
