#include "scene/world/WorldMapView.h"

#include "engine/base/Log.h"

/** Tile indexes reach 1,442,401, so each kind has two million tags. */
unsigned WorldMapView::getBatchTag(BatchTagType kind, unsigned index)
{
    return static_cast<unsigned>(kind) * 2000000 + index;
}

void WorldMapView::addBatchItem(BatchTagType /*kind*/, unsigned /*index*/, RefObject* /*data*/)
{
    PENDING();
}

void WorldMapView::delBatchItem(BatchTagType /*kind*/, unsigned /*index*/)
{
    PENDING();
}

void WorldMapView::addParticleToBatch(ParticleSystem* /*particle*/, unsigned /*tag*/)
{
    PENDING();
}

void WorldMapView::addFlagParticleToBatch(ParticleSystem* /*particle*/, unsigned /*tag*/)
{
    PENDING();
}

void WorldMapView::addWalkParticleToBatch(ParticleSystem* /*particle*/, unsigned /*tag*/)
{
    PENDING();
}

void WorldMapView::showAndHideUnBatchLabel()
{
    PENDING();
}

void WorldMapView::showAndHideFieldMonster()
{
    PENDING();
}

void WorldMapView::onShowAndHideSpinLb()
{
    PENDING();
}
