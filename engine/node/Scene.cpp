/*
 * Sizes a node to the window; it turns and scales about its middle, though its position means its
 * corner.
 */
#include "engine/node/Scene.h"

#include "engine/director/Director.h"

Scene* Scene::create()
{
    return createWith<Scene>(&Scene::init);
}

bool Scene::init()
{
    setContentSize(Director::shared()->getWinSize());
    setAnchorPoint({0.5f, 0.5f});
    setIgnoreAnchorPointForPosition(true);
    return true;
}
