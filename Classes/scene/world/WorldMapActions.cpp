#include "scene/world/WorldMapView.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/WorldController.h"
#include "engine/base/Log.h"

bool WorldMapView::afterMarchDeploy(ValueDict* /*troops*/, MarchMethodType /*method*/,
                                    const std::string& /*text*/, WorldCityType /*targetKind*/)
{
    PENDING();
    return false;
}

void WorldMapView::afterCrossCityMove(ValueDict* /*data*/)
{
    PENDING();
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

void WorldMapView::afterAddWorldItems(ValueDict* /*data*/)
{
    PENDING();
}

void WorldMapView::addFavorite(const std::string& /*name*/, unsigned /*index*/, unsigned /*type*/)
{
    PENDING();
}

void WorldMapView::onAddFavoriteCallback(ValueDict* bookmark)
{
    WorldController::getInstance()->storeFavorite(bookmark, true);
    post(WorldController::favoriteAdded);
}

void WorldMapView::onCityMoveCallback(RefObject* /*point*/)
{
    PENDING();
}

void WorldMapView::onMarchCallback(RefObject* /*result*/)
{
    PENDING();
}
