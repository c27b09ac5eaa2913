#include "scene/world/WorldMapView.h"

#include "engine/base/Log.h"

void WorldMapView::addUnderNode(unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::delUnderNode(unsigned /*index*/)
{
    PENDING();
}
