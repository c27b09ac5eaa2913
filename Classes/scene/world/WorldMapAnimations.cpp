#include "scene/world/WorldMapView.h"

#include "engine/base/Log.h"

ActionInterval* WorldMapView::createMarchAni(MarchAniType /*type*/, int /*direction*/, float /*seconds*/,
                                             const std::string& /*monsterName*/)
{
    PENDING();
    return nullptr;
}
