/*
 * Turns touches on the HUD's map buttons and on the map itself into popups, scene changes and
 * moves of the camera. A touch is claimed if it begins on a button, and the button under the
 * finger at the end is the one that acts. On the map, the tile is remembered as the finger goes
 * down and opened as it lifts. Moves within the scene come down to one jump, after a change of
 * kingdom where one is needed.
 */
#include "scene/world/WorldMapView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ZVViewport.h"
#include "controller/ActivityController.h"
#include "controller/AllianceManager.h"
#include "controller/DynamicResourceController.h"
#include "controller/LocalController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "model/PlayerInfo.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/FavoriteList.h"
#include "scene/world/MinimapView.h"
#include "scene/world/MoveToView.h"
#include "scene/world/NewBaseTileInfo.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/popup/lord/UseCKFSkillView.h"

namespace
{
constexpr int lastKingdom = 5000; // fights take place on servers above
constexpr float smallestZoom = 0.2f;

// Server 5000 itself is still an ordinary kingdom, and without crossKingdomFight no number counts
// as a fight server.
bool isFightServer(int serverId)
{
    return GlobalData::shared()->crossKingdomFight && serverId > lastKingdom;
}

bool isOn(Node* button, Touch* touch)
{
    return button && isNodeVisible(button) && isTouchInside(button, touch);
}

bool isOnGoHome(const UIComponent& hud, Touch* touch)
{
    return !player().isInSelfServer() && isOn(hud.m_goHomeBtn, touch);
}

// The callback runs a quarter of a second later, when the map may have been left or tapped again.
// That is why the callbacks used here test isRunning before they open something.
void bounce(Node* button, CallAction* then)
{
    button->runAction(Sequence::create(ScaleTo::create(0.1f, 1.13f), ScaleTo::create(0.15f, 1), then));
}

void gotoMap(MapType type, int index = -1)
{
    SceneController::getInstance()->gotoScene(SceneController::sceneWorld, false, true, index, type);
}
} // namespace

// The HUD's buttons of the map, and the arrow

bool WorldMapView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    const UIComponent* hud = UIComponent::getInstance();
    if (!hud || isMiniMapModel())
        return false;
    return isOn(hud->m_miniBG, touch) || isOn(m_directionArrow, touch) || isOn(hud->m_coordBG, touch) ||
           isOn(hud->m_faveBG, touch) || isOnGoHome(*hud, touch);
}

void WorldMapView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    const UIComponent* hud = UIComponent::getInstance();
    // showMiniMap looks for an open minimap once more after the bounce, so two quick taps still
    // open only one.
    if (isOn(hud->m_miniBG, touch))
        bounce(hud->m_miniNode, VoidCallback::create(this, &WorldMapView::showMiniMap));
    if (isMiniMapModel())
        return;

    if (isOn(m_directionArrow, touch))
    {
        playConfirm();
        gotoHomeTile(WorldController::getInstance()->selfCityPoint);
        m_viewPort->moveLocked = false;
        tellGuide("WL_myostrum");
    }
    else if (isOn(hud->m_coordBG, touch))
    {
        playConfirm();
        openPopup(MoveToView::create());
    }
    else if (isOn(hud->m_faveBG, touch))
    {
        playConfirm();
        bounce(hud->m_faveNode, VoidCallback::create(this, &WorldMapView::onFavoriteBounced));
    }
    else if (isOnGoHome(*hud, touch))
    {
        playConfirm();
        goHome();
    }
}

void WorldMapView::goHome()
{
    m_viewPort->moveLocked = false;
    if (isFightServer(player().serverId))
    {
        gotoMap(MapType::serverFight);
        // The scene change may have put another view in place of this one, so the mask is shown on
        // whatever instance() returns now.
        if (WorldMapView* view = instance())
            view->m_map->onShowMapMask();
        return;
    }
    gotoHomeTile(WorldController::getInstance()->selfCityPoint);
    removeCover();
}

// No flag is kept: the minimap counts as open while a child with its tag is on the panel level.
// showMiniMap must therefore set that tag, or the map would go on taking touches.
bool WorldMapView::isMiniMapModel()
{
    const Layer* panels = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelPanel);
    return panels && panels->getChildByTag(miniMapTag);
}

void WorldMapView::showMiniMap()
{
    if (!isRunning() || isMiniMapModel())
        return;
    playConfirm();
    if (isFightServer(player().currentServerId))
        return switchFightMap();

    if (!DynamicResourceController::getInstance()->checkMinimapViewResource())
    {
        CCCommonUtils::flyHint("", "", localText("E100091"), 3, 0, true);
        Sprite* spinner = CCLoadSprite::createSprite("loading_1.png");
        spinner->setScale(byScreen(1, 2));
        spinner->setPosition(UIComponent::getInstance()->m_miniBG->getParent()->convertToWorldSpace({}));
        // 4320 degrees in 3 seconds are twelve turns, after which the spinner removes itself.
        spinner->runAction(Sequence::create(RotateTo::create(3, 4320), RemoveSelf::create()));
        m_screenLayer->addChild(spinner);
        return;
    }
    MinimapView* minimap = MinimapView::create(player().currentServerId);
    if (!minimap)
        return;
    openPanel(minimap);
    minimap->setTag(miniMapTag);
    if (NewBaseTileInfo* ring = getOpenRing())
        ring->closeThis();
    m_lastRing = nullptr;
}

/** During a fight between kingdoms the minimap's button leads from its map to the home kingdom and back. */
void WorldMapView::switchFightMap()
{
    if (player().uid.empty() || !GuideController::share()->m_worldMapFree)
        return;
    forgetRequests();
    if (m_mapType != MapType::serverFight)
        return gotoMap(MapType::serverFight);
    UIComponent::getInstance()->setServerText(player().currentServerId);
    player().currentServerId = player().crossFightSrcServerId;
    gotoMap(MapType::normal, player().srcServerPointId);
}

void WorldMapView::onFavoriteBounced()
{
    if (isRunning())
        showFavorateList();
}

// The skills replace the favourites only on a fight server and while the activity is open. If
// either is not so, the list appears.
void WorldMapView::showFavorateList()
{
    if (isFightServer(player().currentServerId) && ActivityController::getInstance()->checkShengDianOpen())
        openPopup(UseCKFSkillView::create());
    else
        PopupViewController::getInstance()->addPopupInView(FavoriteList::create(), false);
}

// Fingers on the map

bool WorldMapView::onBeginScroll(const Point& /*point*/)
{
    if (UIComponent* hud = UIComponent::getInstance())
        hud->hideDownList();
    return true;
}

void WorldMapView::onEndScroll(const Point& /*point*/)
{
    onShowAAreaLb(false);
}

void WorldMapView::onSingleTouchBegin(const Point& point)
{
    if (isMiniMapModel())
        return;
    onShowAAreaLb(true);
    // Kept until the finger lifts, so a small slide still opens the tile first touched. Armies are
    // looked for where it lifts.
    m_touchTilePoint = m_map->getTilePointByViewPoint(point);
}

void WorldMapView::onSingleTouchEnd(const Point& point)
{
    if (m_isCrossMoving)
        return;
    // This comes before the minimap test, because a minimap may have opened while the finger was
    // down, and what its touch turned on must still be turned off.
    onShowAAreaLb(false);
    if (isMiniMapModel())
        return;
    for (Node* range : m_towerRangeLayer->getChildren())
        range->setVisible(false);
    if (isTouchEnabled())
        openTilePanel(WorldController::getIndexByPoint(m_touchTilePoint));
    // A popup that opens as soon as the tile's light has faded would have the army's ring on top of it.
    if (m_clickedTiles.empty())
        chkShowTroopInfo(m_marchEffectNode->convertToWorldSpace(point));
}

void WorldMapView::onEndZoom(float scale)
{
    // A zoom of 0.15 is stored as 1, while 0.2 and more are stored as they are.
    WorldController::getInstance()->worldScale = scale < smallestZoom ? 1 : scale;
}

// The camera

void WorldMapView::jumpToTile(const Point& tile, bool reload)
{
    const Point middle = m_map->getViewPointByTilePoint(tile);
    // Lowered before the move, so if it is up afterwards, a request has gone out during the move
    // and the one below is left out.
    m_map->m_requestSent = false;
    // Puts the tile in the middle of the screen: with a half width of 320, middle.x at 1000 and a
    // scale of 0.5, the map goes to -180, and 500 - 180 is 320.
    m_map->setPosition(m_halfWinSize.width - middle.x * m_map->getScaleX(),
                       m_halfWinSize.height - middle.y * m_map->getScaleY());
    showCoordinates(tile);

    // What waits for an area needs one, however short the jump.
    const WorldController* world = WorldController::getInstance();
    const bool isWanted = reload || world->openTileAfterLoad != -1 || !world->extendMarchUuid.empty();
    if (isWanted && AllianceManager::getInstance()->inviteMoveFlag != 1 && !m_map->m_requestSent)
        m_map->updateDynamicMap(DynamicTiledMap::allInView);
    m_map->m_requestSent = false;
}

void WorldMapView::gotoTilePoint(const Point& tile, int kingdomId, bool reload)
{
    // The kingdom changes before the jump, so that the jump takes place in the new one. Its tiles
    // are then asked for even if the caller wanted no reload.
    if (kingdomId != player().currentServerId)
    {
        changeServer(kingdomId);
        reload = true;
    }
    jumpToTile(tile, reload);
    m_map->onShowMapMask();
}

void WorldMapView::gotoHomeTile(const Point& tile, bool reload)
{
    // serverId is the player's own kingdom and not the one on view, so from abroad this changes
    // kingdoms as well.
    gotoTilePoint(tile, player().serverId, reload);
}
