#include "scene/battle/BattleSoldier2.h"

#include "engine/base/Log.h"

BattleSoldier2* BattleSoldier2::create(SpriteBatch* /*soldierBatch*/, Node* /*shotNode*/, int /*type*/,
                                       int /*variant*/, const std::string& /*art*/,
                                       const std::string& /*facing*/, bool /*bigScale*/, bool /*plainNames*/,
                                       int /*groupId*/)
{
    PENDING();
    return nullptr;
}

void BattleSoldier2::setSoldierPosition(const Point& /*position*/)
{
    PENDING();
}

void BattleSoldier2::setSprScale(float /*scale*/)
{
    PENDING();
}
