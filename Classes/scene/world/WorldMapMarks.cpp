#include "scene/world/WorldMapView.h"

#include "engine/base/Log.h"

Node* WorldMapView::addCampNode(unsigned /*index*/)
{
    PENDING();
    return nullptr;
}

void WorldMapView::rmCampNode(unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::addMyHoldedNode(unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::rmMyHoldedNode(unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::addOtherHoldedNode(unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::rmOtherHoldedNode(unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::addHoldingNode(unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::onRefreshHoldZone(unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::addFlagPar(const std::string& /*style*/, const Point& /*flagPosition*/, int /*index*/)
{
    PENDING();
}
