#include "scene/world/WorldMapView.h"

#include "engine/base/Log.h"

bool WorldMapView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    PENDING();
    return false;
}

void WorldMapView::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    PENDING();
}

bool WorldMapView::onBeginScroll(const Point& /*point*/)
{
    PENDING();
    return false;
}

void WorldMapView::onEndScroll(const Point& /*point*/)
{
    PENDING();
}

void WorldMapView::onSingleTouchBegin(const Point& /*point*/)
{
    PENDING();
}

void WorldMapView::onSingleTouchEnd(const Point& /*point*/)
{
    PENDING();
}

void WorldMapView::onEndZoom(float /*scale*/)
{
    PENDING();
}

void WorldMapView::gotoTilePoint(const Point& /*tile*/, bool /*reload*/, int /*kingdomId*/)
{
    PENDING();
}

void WorldMapView::gotoTilePoint(const Point& /*tile*/, int /*kingdomId*/, bool /*reload*/)
{
    PENDING();
}

bool WorldMapView::isMiniMapModel()
{
    PENDING();
    return false;
}

void WorldMapView::showMiniMap()
{
    PENDING();
}

void WorldMapView::showFavorateList()
{
    PENDING();
}
