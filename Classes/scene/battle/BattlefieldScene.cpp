#include "scene/battle/BattlefieldScene.h"

#include "engine/base/Log.h"

BattlefieldScene* BattlefieldScene::create()
{
    PENDING();
    return nullptr;
}
