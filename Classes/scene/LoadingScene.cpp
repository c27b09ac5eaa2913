#include "scene/LoadingScene.h"

#include "engine/base/Log.h"

LoadingScene* LoadingScene::create()
{
    PENDING();
    return nullptr;
}
