#include "scene/world/WorldMapView.h"

#include "engine/base/Log.h"

void WorldMapView::addCommandHp(RefObject* /*dictionary*/)
{
    PENDING();
}

void WorldMapView::addTargetHp(RefObject* /*dictionary*/)
{
    PENDING();
}

void WorldMapView::playAttackSound()
{
    PENDING();
}

void WorldMapView::onFinishSpineBattleOfDragon(RefObject* /*array*/)
{
    PENDING();
}

void WorldMapView::onTowerAttack(Node* /*sprite*/, MarchInfo& /*march*/)
{
    PENDING();
}

void WorldMapView::onTowerAttackAnimation(int /*towerIndex*/, const Point& /*marchPosition*/,
                                          int /*marchTag*/)
{
    PENDING();
}

void WorldMapView::finishBattleAni(RefObject* /*dictionary*/)
{
    PENDING();
}

void WorldMapView::onFinishSpinBattle(RefObject* /*array*/)
{
    PENDING();
}

void WorldMapView::onPurgeSpinNode(RefObject* /*array*/)
{
    PENDING();
}
