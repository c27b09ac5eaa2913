#include "scene/cropscene/WallBuild.h"

#include "engine/base/Log.h"

WallBuild* WallBuild::create()
{
    PENDING();
    return nullptr;
}

void WallBuild::setNamePos(int /*x*/, int /*y*/, Node* /*layer*/, Node* /*backBatch*/, Node* /*frontBatch*/,
                           int /*zOrder*/)
{
    PENDING();
}

void WallBuild::onBuildDelete()
{
    PENDING();
}

bool WallBuild::ccTouchBegan(Touch* /*touch*/)
{
    PENDING();
    return false;
}

void WallBuild::ccTouchEnded(Touch* /*touch*/)
{
    PENDING();
}
