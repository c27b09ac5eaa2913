#include "scene/dragon/DragonScene.h"

#include "engine/base/Log.h"

DragonScene* DragonScene::create()
{
    PENDING();
    return nullptr;
}

DragonScene* DragonScene::instance()
{
    PENDING();
    return nullptr;
}

void DragonScene::leaveDragonScene()
{
    PENDING();
}

void DragonScene::onMoveToBuildAndPlay(int /*buildKey*/, bool /*stay*/)
{
    PENDING();
}
