#include "scene/battle/BattlefieldSceneNew.h"

#include "engine/base/Log.h"

BattlefieldSceneNew* BattlefieldSceneNew::create()
{
    PENDING();
    return nullptr;
}

void BattlefieldSceneNew::battleBuildGuideEnd()
{
    PENDING();
}
