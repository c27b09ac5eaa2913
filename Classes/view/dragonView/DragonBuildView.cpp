/*
 * Shows a building of the valley by its key and starts its demolition. The general view does the
 * work and asks here for the building, its level text and the valley's own order to destroy.
 */
#include "view/dragonView/DragonBuildView.h"

#include "controller/DragonBuildingController.h"
#include "view/popup/buildings/BuildingTitle.h"

DragonBuildView* DragonBuildView::create(int buildKey)
{
    return createWith<DragonBuildView>(&DragonBuildView::init, buildKey);
}

FunBuildInfo DragonBuildView::findBuilding() const
{
    // Looked up on each call, so showIdleButton sees the present count.
    return DragonBuildingController::getInstance()->getFunbuildById(m_buildKey);
}

std::string DragonBuildView::levelOf(const FunBuildInfo& building) const
{
    return markedLevel(building);
}

void DragonBuildView::showIdleButton()
{
    if (findBuilding().num <= 1)
        hideButton();
}

bool DragonBuildView::startDestroy()
{
    return DragonBuildingController::getInstance()->startDestroyBuild(m_buildKey);
}
