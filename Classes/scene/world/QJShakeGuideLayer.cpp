#include "scene/world/QJShakeGuideLayer.h"

#include "engine/base/Log.h"

QJShakeGuideLayer* QJShakeGuideLayer::create()
{
    PENDING();
    return nullptr;
}
