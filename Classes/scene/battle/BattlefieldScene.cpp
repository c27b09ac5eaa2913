#include "scene/battle/BattlefieldScene.h"

#include "engine/base/Log.h"

BattlefieldScene* BattlefieldScene::create()
{
    PENDING();
    return nullptr;
}

Node* BattlefieldScene::getCCBCache(const std::string& /*name*/)
{
    PENDING();
    return nullptr;
}
