#include "scene/world/WorldMapView.h"

#include "engine/base/Log.h"

void WorldMapView::updateDirection()
{
    PENDING();
}

void WorldMapView::hideGUI(RefObject*)
{
    PENDING();
}

void WorldMapView::showGUI(RefObject*)
{
    PENDING();
}

void WorldMapView::updateGUI(bool /*show*/)
{
    PENDING();
}

void WorldMapView::showLoadingIcon(bool /*show*/)
{
    PENDING();
}

void WorldMapView::removeCover()
{
    PENDING();
}

void WorldMapView::removeTouchEffect()
{
    PENDING();
}

Node* WorldMapView::getNodeByType(std::string /*type*/)
{
    PENDING();
    return nullptr;
}
