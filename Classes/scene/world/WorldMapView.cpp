#include "scene/world/WorldMapView.h"

#include "engine/base/Log.h"

static WorldMapView* s_instance = nullptr;

WorldMapView::WorldMapView()
{
    setInstance(this);
}

WorldMapView::~WorldMapView()
{
    unsetInstance();
}

WorldMapView* WorldMapView::instance()
{
    return s_instance;
}

void WorldMapView::setInstance(WorldMapView* view)
{
    s_instance = view;
}

/** A newer map that is on the stage already stays the one. */
void WorldMapView::unsetInstance()
{
    if (s_instance && !s_instance->getParent())
        s_instance = nullptr;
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
                                  WorldResourceType /*resourceType*/, const std::string& /*allianceId*/)
{
    PENDING();
}

void WorldMapView::pushAddTower(bool /*add*/, int /*tileIndex*/, int /*count*/,
                                const std::string& /*allianceId*/, bool /*isBanner*/,
                                const std::string& /*flag*/)
{
    PENDING();
}

void WorldMapView::trebuchetAttack(ValueDict* /*params*/)
{
    PENDING();
}

void WorldMapView::removeCover()
{
    PENDING();
}

void WorldMapView::callBackMapInfo(ValueDict* /*params*/)
{
    PENDING();
}

void WorldMapView::onSendHelpCmd()
{
    PENDING();
}

void WorldMapView::createCity(WorldCityInfo& /*tile*/)
{
    PENDING();
}

void WorldMapView::addBatchItem(BatchTagType /*kind*/, unsigned /*index*/, RefObject* /*data*/)
{
    PENDING();
}

void WorldMapView::delBatchItem(BatchTagType /*kind*/, unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::onRefreshHoldZone(unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::doTeleport(unsigned /*mode*/, unsigned /*index*/, const std::string& /*owner*/,
                              int /*flag*/)
{
    PENDING();
}

void WorldMapView::onRefreshAAreaBuilding(int /*tileIndex*/, AAreaState /*state*/, bool /*isSuperMine*/,
                                          bool /*isTower*/, bool /*isWarehouse*/, bool /*isBanner*/)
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

bool WorldMapView::updateMarchTarget(MarchInfo& /*march*/, double /*now*/, float /*seconds*/)
{
    PENDING();
    return false;
}

void WorldMapView::clearAllMarch()
{
    PENDING();
}

void WorldMapView::addFavorite(const std::string& /*name*/, unsigned /*index*/, unsigned /*type*/)
{
    PENDING();
}

void WorldMapView::onAddFavoriteCallback(ValueDict* /*bookmark*/)
{
    PENDING();
}

void WorldMapView::onCityMoveCallback(RefObject* /*point*/)
{
    PENDING();
}

void WorldMapView::onMarchCallback(RefObject* /*result*/)
{
    PENDING();
}
