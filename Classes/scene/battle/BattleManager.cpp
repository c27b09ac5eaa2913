#include "scene/battle/BattleManager.h"

#include "engine/base/Log.h"

BattleManager* BattleManager::shared()
{
    static auto* instance = new BattleManager();
    return instance;
}

void BattleManager::requestBattleInfo(int /*first*/, int /*second*/, int /*energyCost*/)
{
    PENDING();
}

void BattleManager::mailFightReport(const std::string& /*reportUid*/)
{
    PENDING();
}

std::string BattleManager::getWalkDirect(const std::string& direction)
{
    std::string drawn = direction;
    if (drawn.ends_with('E'))
        drawn.back() = 'W';
    return drawn;
}
