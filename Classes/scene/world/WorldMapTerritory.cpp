#include "scene/world/WorldMapView.h"

#include "engine/base/Log.h"

void WorldMapView::doAllianceArea(bool /*add*/, int /*tileIndex*/, bool /*isMine*/, bool /*isWarehouse*/,
                                  WorldResourceType /*resourceType*/, const std::string& /*allianceId*/)
{
    PENDING();
}

void WorldMapView::finishAllianceArea(RefObject* /*arguments*/)
{
    PENDING();
}

void WorldMapView::pushAddTower(bool /*add*/, int /*tileIndex*/, int /*count*/,
                                const std::string& /*allianceId*/, bool /*isBanner*/,
                                const std::string& /*flag*/)
{
    PENDING();
}

void WorldMapView::onFinishAddTower(RefObject* /*arguments*/)
{
    PENDING();
}

void WorldMapView::onRefreshAAreaBuilding(int /*tileIndex*/, AAreaState /*state*/, bool /*isSuperMine*/,
                                          bool /*isTower*/, bool /*isWarehouse*/, bool /*isBanner*/)
{
    PENDING();
}

void WorldMapView::initAAreaBlankInfo(int /*tileIndex*/, int /*range*/, bool /*isOwn*/)
{
    PENDING();
}

void WorldMapView::resetAAreaInfo(int /*tileIndex*/, int /*range*/)
{
    PENDING();
}

void WorldMapView::initTowerRange(int /*tileIndex*/, bool /*on*/)
{
    PENDING();
}

void WorldMapView::addTowerRange(int /*tileIndex*/)
{
    PENDING();
}

void WorldMapView::onShowTowerRange(bool /*show*/)
{
    PENDING();
}

void WorldMapView::hideSameBoard(unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::onShowAAreaLb(bool /*show*/)
{
    PENDING();
}

void WorldMapView::onSAHaAreaParcital(RefObject* /*tileIndex*/)
{
    PENDING();
}
