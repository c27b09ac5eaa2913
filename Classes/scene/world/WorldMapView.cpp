#include "scene/world/WorldMapView.h"

#include "engine/base/Log.h"

WorldMapView* WorldMapView::instance()
{
    PENDING();
    return nullptr;
}

WorldMapView* WorldMapView::create(const Point& /*startTile*/, MapType /*type*/)
{
    PENDING();
    return nullptr;
}

bool WorldMapView::isMiniMapModel()
{
    PENDING();
    return false;
}

void WorldMapView::leaveWorld()
{
    PENDING();
}

void WorldMapView::clearPopupView()
{
    PENDING();
}

void WorldMapView::updateGUI(bool /*show*/)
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

void WorldMapView::openTilePanel(unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::showTroopInfo(const std::string& /*marchUuid*/)
{
    PENDING();
}

Point WorldMapView::getMarchPoint(MarchInfo& /*march*/)
{
    PENDING();
    return Point(-1, -1);
}

void WorldMapView::afterMarchSpeedUp(ValueDict* /*data*/)
{
    PENDING();
}

void WorldMapView::afterMarchCancel(ValueDict* /*data*/)
{
    PENDING();
}

void WorldMapView::afterCityMove(ValueDict* /*data*/)
{
    PENDING();
}

void WorldMapView::gotoAddWorldItems(int /*itemId*/)
{
    PENDING();
}

void WorldMapView::doAllianceArea(bool /*add*/, int /*tileIndex*/, bool /*isMine*/, bool /*isWarehouse*/,
                                  int /*resourceType*/, const std::string& /*allianceId*/)
{
    PENDING();
}

void WorldMapView::pushAddTower(bool /*add*/, int /*tileIndex*/, int /*count*/,
                                const std::string& /*allianceId*/, bool /*isBanner*/)
{
    PENDING();
}

void WorldMapView::trebuchetAttack(ValueDict* /*params*/)
{
    PENDING();
}
