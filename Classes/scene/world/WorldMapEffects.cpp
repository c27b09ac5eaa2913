#include "scene/world/WorldMapView.h"

#include "engine/base/Log.h"

void WorldMapView::showFirework(RefObject* /*params*/)
{
    PENDING();
}

void WorldMapView::startShowFirework(unsigned /*index*/, int /*itemId*/)
{
    PENDING();
}

void WorldMapView::createWinNum(unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::updateWinNum(unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::monsterDeathCB(RefObject* /*array*/)
{
    PENDING();
}

void WorldMapView::refreshMonster(RefObject* /*tileIndex*/)
{
    PENDING();
}

void WorldMapView::addAttackParticle(RefObject* /*dictionary*/)
{
    PENDING();
}

void WorldMapView::trebuchetAttack(ValueDict* /*params*/)
{
    PENDING();
}

void WorldMapView::playFreshResAni(unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::onShowMarkLine(RefObject*)
{
    PENDING();
}

void WorldMapView::findMonster(RefObject*)
{
    PENDING();
}

void WorldMapView::onFindMonster(float /*seconds*/)
{
    PENDING();
}

void WorldMapView::popAttackUI()
{
    PENDING();
}

bool WorldMapView::canShowShakeGuide()
{
    PENDING();
    return false;
}

void WorldMapView::onShowShakeGuide(float /*seconds*/)
{
    PENDING();
}

void WorldMapView::hidePicture(float /*seconds*/)
{
    PENDING();
}

void WorldMapView::doClearDenseFogEnd(unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::checkAddDenseSprite(unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::removeDenseSprite(unsigned /*index*/)
{
    PENDING();
}
