#include "controller/WorldController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "engine/base/ValueDict.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"

#include <algorithm>
#include <climits>

// Stamina comes back with time. That is only for show: whatever the server tells takes its place.

void WorldController::resetStaime(int value, double time)
{
    currentStamina = value;
    lastStaminaTime = time;
    post(staminaChange);
}

void WorldController::resetStaime(const ValueDict* data)
{
    resetStaime(data->getInt("stamina"), data->getDouble("lastStaminaTime"));
}

void WorldController::autoAddStamine()
{
    if (currentStamina == -1 || lastStaminaTime == -1)
        return;
    const WorldConfig& config = GlobalData::shared()->worldConfig;
    const double now = getTime();
    if (currentStamina < config.staminaMax && lastStaminaTime + getStatmineIntervalTime() * 1000.0 <= now)
        resetStaime(std::min(currentStamina + config.staminaIntervalBase, config.staminaMax), now);
    // While it is full the time follows the clock, so that the wait begins when some is spent.
    if (currentStamina >= config.staminaMax)
        resetStaime(config.staminaMax, now);
}

int WorldController::getStatmineIntervalTime()
{
    const WorldConfig& config = GlobalData::shared()->worldConfig;
    const double points = config.staminaIntervalBase;
    // The bonus is a float on purpose: 20% make 299 seconds of 360.
    const float bonus = CCCommonUtils::getEffectValueByNum(EffectId::staminaRecovery) / 100;
    const double factor = 1.0 + bonus;
    if (factor <= 0 || points <= 0 || config.staminaInterval <= 0)
        return INT_MAX;
    return static_cast<int>(std::min<double>(points / (points / config.staminaInterval * factor), INT_MAX));
}
