#include "scene/world/WorldMapView.h"

#include "engine/base/Log.h"

bool WorldMapView::updateMarchTarget(MarchInfo& /*march*/, double /*now*/, float /*seconds*/)
{
    PENDING();
    return false;
}

Node* WorldMapView::createMarchSprite(MarchInfo& /*march*/)
{
    PENDING();
    return nullptr;
}

Node* WorldMapView::createZombieSprite(MarchInfo& /*march*/)
{
    PENDING();
    return nullptr;
}

Node* WorldMapView::createVudovideSoldier(MarchInfo& /*march*/)
{
    PENDING();
    return nullptr;
}

QJDragonNode* WorldMapView::createDragonNode(MarchInfo& /*march*/)
{
    PENDING();
    return nullptr;
}

void WorldMapView::clearAllMarch()
{
    PENDING();
}

Point WorldMapView::getMarchPoint(MarchInfo& /*march*/)
{
    PENDING();
    return {-1, -1};
}

bool WorldMapView::chkShowTroopInfo(const Point& /*point*/)
{
    PENDING();
    return false;
}

void WorldMapView::showTroopInfo(const std::string& /*marchUuid*/)
{
    PENDING();
}

void WorldMapView::setFollowMarchID(const std::string& /*marchUuid*/)
{
    PENDING();
}

void WorldMapView::autoFollowZombieMarch()
{
    PENDING();
}

void WorldMapView::removeFollowZombieMarch()
{
    PENDING();
}

void WorldMapView::removeWalkParticle(unsigned /*key*/)
{
    PENDING();
}

bool WorldMapView::isShowHpWhenMarchArmy(const MarchInfo& /*march*/)
{
    PENDING();
    return false;
}
