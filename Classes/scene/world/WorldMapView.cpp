#include "scene/world/WorldMapView.h"

#include "Ext/QJDragonNode.h"
#include "controller/WorldController.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/particle/ParticleBatchNode.h"
#include "engine/particle/ParticleSystem.h"
#include "scene/world/MarchZombie.h"
#include "scene/world/WorldMarch.h"

static WorldMapView* s_instance = nullptr;

WorldMapView::WorldMapView() : m_cityInfo(WorldController::getInstance()->cityInfo)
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

bool WorldMapView::init(const Point& /*startTile*/, MapType /*type*/)
{
    PENDING();
    return false;
}

void WorldMapView::onEnter()
{
    Layer::onEnter();
    PENDING();
}

void WorldMapView::onExit()
{
    Layer::onExit();
    PENDING();
}

void WorldMapView::update(float /*seconds*/)
{
    PENDING();
}

void WorldMapView::leaveWorld()
{
    PENDING();
}

void WorldMapView::changeServer(int /*kingdomId*/)
{
    PENDING();
}

void WorldMapView::updateSelfName()
{
    PENDING();
}

void WorldMapView::updateSelfFlag()
{
    PENDING();
}
