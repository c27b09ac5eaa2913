#include "scene/world/WorldMapView.h"

#include "engine/base/Log.h"

void WorldMapView::doTeleport(unsigned /*mode*/, unsigned /*index*/, const std::string& /*owner*/,
                              int /*flag*/)
{
    PENDING();
}

void WorldMapView::addCityMoveParticle(RefObject* /*arguments*/)
{
    PENDING();
}

void WorldMapView::finishTeleport(RefObject* /*arguments*/)
{
    PENDING();
}

unsigned WorldMapView::getBestLocIndex(int /*index*/)
{
    PENDING();
    return 0;
}

bool WorldMapView::isFourTileCanRelocate(int /*index*/)
{
    PENDING();
    return false;
}

bool WorldMapView::isCanRelocationTile(int /*index*/)
{
    PENDING();
    return false;
}
