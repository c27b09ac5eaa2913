#include "scene/world/WorldMapView.h"

#include "engine/base/Log.h"

void WorldMapView::openTilePanel(unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::addPopupView(BaseTileInfo* /*panel*/)
{
    PENDING();
}

void WorldMapView::addPopupView1(RefObject* /*popup*/)
{
    PENDING();
}

void WorldMapView::addPopupView2(RefObject* /*popup*/)
{
    PENDING();
}

void WorldMapView::addPopupView3(NewBaseTileInfo* /*ring*/)
{
    PENDING();
}

void WorldMapView::addPopupView4(NewBaseTileInfo* /*ring*/)
{
    PENDING();
}

void WorldMapView::resetClickState(RefObject*)
{
    PENDING();
}

void WorldMapView::onCloseTilePopup()
{
    PENDING();
}

void WorldMapView::clearPopupView()
{
    PENDING();
}
