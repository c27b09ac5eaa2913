/*
 * Runs the life of the world map: its making, the work of each frame, the change of kingdom and
 * the end. The tile records aren't the view's own but WorldController's, so clearing them here
 * clears them there too. init enters the map type, builds the map and its layers, and then listens
 * for notices. update draws the areas that have come in once the world is ready. onExit ends
 * battles, drops what is fixed on the screen and purges the world.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCBatchNode.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/QJDragonNode.h"
#include "Ext/ZVViewport.h"
#include "Net/LogInData.h"
#include "Net/NetController.h"
#include "Net/command/WorldTileCommands.h"
#include "Net/push/ItemPushes.h"
#include "controller/AllianceManager.h"
#include "controller/DynamicResourceController.h"
#include "controller/GuideController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/ShakeController.h"
#include "controller/TimeUpMarchProcesser.h"
#include "controller/WorldController.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrameCache.h"
#include "model/GlobalData.h"
#include "scene/world/ChangeServerCover.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/MarchArmy.h"
#include "scene/world/MarchZombie.h"
#include "scene/world/WorldArea.h"
#include "scene/world/WorldMarch.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr float ownScale = 0.9f;
constexpr float shakeGuideDelay = 3;
constexpr int kingdomCoverTag = 10000;

WorldMapView* s_instance = nullptr;

void unloadPack(const std::string& name)
{
    DynamicResourceController::getInstance()->loadNameTypeResource(name, true);
}
} // namespace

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
    // The destructor calls this when the dying map has no parent any more, so that map passes the
    // test and is forgotten.
    if (s_instance && !s_instance->getParent())
        s_instance = nullptr;
}

WorldMapView* WorldMapView::create(const Point& startTile, MapType type)
{
    using Init = bool (WorldMapView::*)(const Point&, MapType);
    // The cast picks the overload, as the class also brings in Layer::init. The call still reaches
    // an override in a derived class.
    return createWith<WorldMapView>(static_cast<Init>(&WorldMapView::init), startTile, type);
}

WorldMapView::WorldMapView() : m_cityInfo(WorldController::getInstance()->cityInfo)
{
    setInstance(this);
}

WorldMapView::~WorldMapView()
{
    // m_viewPort is still null when init gave up at createMap, and then the packs are left alone.
    if (m_viewPort)
        for (const char* pack : {"Common_301", "Common_303", "Common_304", "Common_309"})
            unloadPack(pack);
    unsetInstance();
}

bool WorldMapView::init(const Point& startTile, MapType type)
{
    Layer::init();
    SpriteFrameCache::shared()->addSpriteFramesWithFile("Battle/Battle_soldier.plist");
    loadSheets({205, 208});
    releaseSheetsWith(this, {205, 208, 302});

    WorldController* world = WorldController::getInstance();
    m_mapType = type;
    m_halfWinSize = Director::shared()->getWinSize() * 0.5f;
    const MapType lastType = world->currentMapType;
    world->enterMap(type);
    // The old records go because their indexes may have been counted with the width of another
    // map.
    m_cityInfo.clear();
    const Point start = startTile == Point(-1, -1) ? world->selfCityPoint : startTile;
    if (!createMap(start))
    {
        world->enterMap(lastType); // tile indexes depend on the map's width
        return false;
    }
    world->isInWorld = true;
    forgetRequests();
    TimeUpMarchProcesser::getInstance()->resetRetryTime();

    createLayers(start);
    addCover();
    createViewport();
    createParticleLayer();
    createIndicators();
    m_touchTilePoint = world->selfCityPoint;
    // onDataRenewed compares this with the city's place later, to learn whether the city has
    // moved.
    m_selfViewPoint = m_map->getViewPointByTilePoint(world->selfCityPoint);
    createObjectLayer();
    ParticleController::initParticle();
    world->initFavoriteInfo();
    jumpToTile(start, true);

    setTouchMode(TouchMode::oneByOne);
    setTouchPriority(touchPriority);
    setTouchEnabled(true);
    m_viewPort->moveLocked = false;
    createMasks();

    observeOnStage(this, PopupViewController::popupOut, &WorldMapView::showGUI);
    observeOnStage(this, PopupViewController::popupIn, &WorldMapView::hideGUI);
    observeOnStage(this, ItemUsePush::showFirework, &WorldMapView::showFirework);
    observeOnStage(this, AllianceManager::markLineChange, &WorldMapView::onShowMarkLine);
    observeOnStage(this, AllianceManager::membershipChange, &WorldMapView::onMembershipChange);
    observeOnStage(this, ShakeController::userShake, &WorldMapView::onShake);
    observeOnStage(this, ShakeController::monstersFound, &WorldMapView::findMonster);
    observeOnStage(this, LogInData::renewed, &WorldMapView::onDataRenewed);

    onShowMarkLine();
    if (canShowShakeGuide())
        scheduleOnce(&WorldMapView::onShowShakeGuide, shakeGuideDelay);
    if (!GlobalData::shared()->shakeMonstersLoaded)
        findMonster();
    return true;
}

void WorldMapView::onEnter()
{
    Layer::onEnter();
    setScale(ownScale);
    scheduleUpdate();
    ShakeController::getInstance()->addAccelerometer();
}

void WorldMapView::onExit()
{
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(
        this, DynamicResourceController::downloadFinish);
    GlobalData* global = GlobalData::shared();
    // Reset so that the init of the next map looks for monsters again.
    global->shakeMonstersLoaded = false;
    global->shakeSearchSent = false;
    ShakeController::getInstance()->removeAccelerometer();
    removeCover();
    // A visit to another kingdom ends with the map, except in a server fight, where the current
    // kingdom stays as it is.
    if (m_mapType != MapType::serverFight)
        global->playerInfo.currentServerId = global->playerInfo.serverId;
    unscheduleUpdate();
    forgetRequests();

    dropTilePopups();
    if (m_coverLayer)
        m_coverLayer->removeFromParent();
    if (Layer* fixed =
            SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelTilePopup))
        fixed->removeAllChildren();
    // These nodes hang in the scene's own levels and not under the view, so the pointers could
    // dangle once the nodes are gone. Code that may run after this has to expect null.
    m_screenLayer = m_infoPopupLayer = m_coverLayer = nullptr;
    m_directionArrow = m_loadingIcon = nullptr;
    m_distanceLabel = nullptr;
    GuideController::share()->m_worldMapFree = true;

    // The order matters: battles are ended while their march groups and the world's records are
    // still in place, and purge comes after both.
    finishBattles();
    dropMarchGroups();
    WorldController::getInstance()->purge();
    for (const std::string& skin : m_loadedSkins)
        unloadPack(skin);
    m_loadedSkins.clear();
    Layer::onExit();
}

/**
 * A move of the own city whose answer was lost would look refused, and an area whose answer was lost would
 * stay bare.
 */
void WorldMapView::onDataRenewed(RefObject* /*object*/)
{
    WorldController* world = WorldController::getInstance();
    // An unmoved city needs a reload only if an answer to "world.get" was lost. For a moved one
    // the new place is noted before the refresh, so that the next renewal doesn't take it for a
    // move again.
    if (m_map->getTilePointByViewPoint(m_selfViewPoint) == world->selfCityPoint)
    {
        if (LogInData::shared()->followLost("world.get"))
            WorldController::reloadVisibleArea();
        return;
    }
    m_selfViewPoint = m_map->getViewPointByTilePoint(world->selfCityPoint);
    world->refreshMapAfterReturn();
}

/** A march whose battle is never finished would stand still for ever. */
void WorldMapView::finishBattles()
{
    // The handlers run inside this loop, so they must not erase the march at hand from marchInfo.
    for (const auto& [uuid, march] : WorldController::getInstance()->marchInfo)
    {
        if (march.displayState != MarchDisplay::startBattle && march.displayState != MarchDisplay::inBattle)
            continue;
        if (march.marchType == MarchMethodType::blackKnight)
        {
            ValueArray* battle = ValueArray::create();
            battle->add(uuid);
            battle->add(std::to_string(march.marchTag));
            battle->add(std::to_string(MarchArmy::getStartIndex(march)));
            onFinishSpinBattle(battle);
        }
        else
        {
            ValueDict* battle = ValueDict::create();
            battle->set("uuid", uuid);
            finishBattleAni(battle);
        }
    }
}

void WorldMapView::dropMarchGroups()
{
    // Each group is deleted while its map still holds it, so armyDelete must not erase from these
    // maps. Clearing them afterwards drops the references.
    for (const auto& [tag, group] : m_marchSprites)
        group->armyDelete();
    for (const auto& [tag, group] : m_zombies)
        group->armyDelete();
    m_marchSprites.clear();
    m_zombies.clear();
    m_dragonNodes.clear();
}

void WorldMapView::update(float /*seconds*/)
{
    const WorldController* world = WorldController::getInstance();
    // Nothing is drawn, ended or refreshed before both the time and the march view are ready.
    if (!world->isTimeReady || !world->isMarchViewReady)
        return;
    if (m_isCreatingCities)
    {
        // The old tiles are cleared here and not in changeServer, so they stay in sight until
        // there is something new to draw.
        if (m_needClearAll)
            clearAllTiles();
        drawPendingTiles();
    }
    endShieldsAndFires();
    refreshWindow();
}

void WorldMapView::leaveWorld()
{
    // Cancelling comes first, so that no answer is delivered to a view that is about to go.
    NetController::shared()->cancelForTarget(this);
    if (!player().uid.empty())
        (new WorldLeaveCommand)->sendAndRelease();
    WorldController* world = WorldController::getInstance();
    world->isInWorld = false;
    // What has waited for an area until now is given up.
    world->isPlacingTerritory = false;
    world->openTileAfterLoad = -1;
    AllianceManager::getInstance()->alMoveType = AllianceManager::noMove;
    SceneController::getInstance()->gotoScene(SceneController::sceneCity, false, true);
    // The HUD is asked for after the change of scene, and may be null by then.
    if (UIComponent* hud = UIComponent::getInstance())
        hud->removeShakeGuide();
}

void WorldMapView::changeServer(int kingdomId)
{
    GlobalData* global = GlobalData::shared();
    global->playerInfo.currentServerId = kingdomId;
    global->backFromBackground = false;

    Node* cover = ChangeServerCover::create(kingdomId);
    Layer* notices = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelNotice);
    if (cover && notices)
    {
        // A second change in quick succession replaces the cover instead of stacking another on
        // it.
        notices->removeChildByTag(kingdomCoverTag);
        cover->setTag(kingdomCoverTag);
        notices->addChild(cover);
    }

    m_needClearAll = true;
    dropTilePopups();
    // Late answers from the former kingdom must not fill the records that are emptied next.
    forgetRequests();
    m_cityInfo.clear();
    UIComponent* hud = UIComponent::getInstance();
    // The label is set here just for a foreign kingdom; a return home leaves it alone.
    if (hud && !global->playerInfo.isInSelfServer())
        hud->setServerText(kingdomId);
}

void WorldMapView::updateSelfName()
{
    m_map->updateDynamicMap(DynamicTiledMap::allInView);
}

// Clears the marks of known tiles outside the view too. This has to come before the redraw, in
// which the player's fortresses set their marks again; afterwards it would wipe them.
void WorldMapView::onMembershipChange(RefObject*)
{
    // Fortresses mark their ground as they are drawn anew.
    for (auto& [index, tile] : m_cityInfo)
        tile.inOwnTerritory = false;
    m_map->updateDynamicMap(DynamicTiledMap::allInView); // cities bear their lord's tag
}

void WorldMapView::updateSelfFlag()
{
    WorldController* world = WorldController::getInstance();
    const unsigned index = WorldController::getIndexByPoint(world->selfCityPoint);
    // Null while the city's tile isn't among the loaded records, and then there is no flag to
    // change.
    WorldCityInfo* city = world->findTile(index);
    if (!city)
        return;
    // The record is changed too, or the next drawing of the tile could bring the old flag back.
    city->flag = player().flag;

    const auto showFlag = [&](const Node* batch, BatchTagType kind)
    {
        // Swaps the frame of the flag in place, without drawing the tile anew. A child that is
        // missing or isn't a Sprite gives null and is passed over.
        if (auto* flag =
                dynamic_cast<Sprite*>(batch->getChildByTag(static_cast<int>(getBatchTag(kind, index)))))
            flag->setDisplayFrame(CCLoadSprite::loadResource(player().getFlagIcon()));
    };
    showFlag(m_buildingBatch, BatchTagType::FlagIcon);
    showFlag(m_waveFlagBatch, BatchTagType::WaveFlag);
}
