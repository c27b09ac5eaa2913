/*
 * Switches the layer on the scene level and keeps account of which scene is current. gotoScene
 * checks a request and mostly hands it to a SceneTransition, while the battle shortcut and
 * gotoLoading clear and build at once. A build goes through buildScene, which either waits for the
 * sprite sheets or goes straight to doSceneInit; there the layer is taken from the saved ones or
 * created, tagged and put on its level. The tag written then is read again by doLastSceneClear,
 * which decides from it whether to save the layer and how to remove it. currentSceneId changes
 * only at the end of doSceneInit, so during a switch it still names the scene that left.
 */
#include "controller/SceneController.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "model/GlobalData.h"
#include "scene/LastScreen.h"
#include "scene/LoadingScene.h"
#include "scene/SceneTransition.h"
#include "scene/battle/BattlefieldScene.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/dragon/DragonScene.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>
#include <utility>

namespace
{
// A tag is the scene id plus these two where they apply. The city, id 1, gets 1001 when it is to
// be saved, 2001 when it is to be cleaned up and 3001 for both. This can be undone only while ids
// stay below saveTag and cleanUpTag is twice saveTag.
constexpr int saveTag = 1000;
constexpr int cleanUpTag = 2000;

/** Those that the gate closes and opens for, whatever was there before. */
constexpr int animatedScenes[] = {2, 3, 4, 7, 8, 9, 10, 13};

constexpr const char* spriteLoadComplete = "spriteLoadComplete";

/** Who asked for the level's layer while it had none has left an empty one there, which would stay first. */
void putOnLevel(Node* level, Layer* layer)
{
    // A placeholder is known by having neither a tag nor children. It has to go before the new
    // layer arrives, since getCurrentLayerByLevel looks at the first child alone.
    Node* first = level->getChildrenCount() > 0 ? level->getChildren().front() : nullptr;
    if (first && first->getTag() == Node::invalidTag && first->getChildrenCount() == 0)
        first->removeFromParent();
    level->addChild(layer);
}
} // namespace

SceneController* SceneController::getInstance()
{
    static auto* instance = new SceneController();
    static bool isAttaching = false; // the first call without a container is that of the container itself
    // Once a container is there the flag is reset. Without one, the first call returns quietly and
    // each further call reaches the check below, which logs.
    if (instance->sceneContainer)
        isAttaching = false;
    else if (!std::exchange(isAttaching, true))
        return instance;
    EXPECT_THAT_OR_LOG(instance->sceneContainer,
                       "SceneContainer should add to runningScene before using this");
    return instance;
}

Node* SceneController::getLevelNode(int level)
{
    return sceneContainer ? sceneContainer->getChildByTag(level) : nullptr;
}

Layer* SceneController::getCurrentLayerByLevel(int level)
{
    Node* node = getLevelNode(level);
    if (!node)
        return nullptr;
    // Asking changes an empty level: the new layer stays there as a placeholder until putOnLevel
    // removes it. Code that must leave the level as it is should look at the children itself, as
    // doLastSceneClear does.
    if (node->getChildrenCount() == 0)
        node->addChild(Layer::create());
    return dynamic_cast<Layer*>(node->getChildren().front());
}

Layer* SceneController::getLayerByLevelAndSceneId(int level, int sceneId)
{
    auto saved = savedLayers[level].find(sceneId);
    return saved == savedLayers[level].end() ? nullptr : saved->second.getObject();
}

void SceneController::clearLayerByLevelAndSceneId(int level, int sceneId)
{
    Node* node = getLevelNode(level);
    const auto isMeant = [&](Node* layer) { return getSceneIdByTag(layer->getTag()) == sceneId; };
    // One matching layer is enough to empty the whole level, with whatever else lies on it. The
    // saved layer of that scene is dropped in either case, so the scene will be created anew next
    // time.
    if (node && std::ranges::any_of(node->getChildren(), isMeant))
        node->removeAllChildren(true);
    savedLayers[level].erase(sceneId);
}

Node* SceneController::addNodeByLevel(int z)
{
    Node* node = Node::create();
    // The number is passed as the drawing order, not as a tag, whereas getLevelNode searches by
    // tag. Without a container the node is returned unattached.
    if (sceneContainer)
        sceneContainer->addChild(node, z);
    return node;
}

void SceneController::setLayerTag(Layer* layer, int sceneId, bool save, bool cleanUp)
{
    EXPECT_THAT_OR_LOG(
        sceneId >= 0 && sceneId < saveTag,
        "Scene ID should bigger than -1 and smaller than saveTag , if it is not enough , enlarge "
        "saveTag and cleanUpTag!");
    layer->setTag(sceneId + (save ? saveTag : 0) + (cleanUp ? cleanUpTag : 0));
}

int SceneController::getSceneIdByTag(int tag)
{
    // The largest sum is tested first, since a tag of 3011 also passes the two smaller tests. It
    // gives 3011 - 1000 - 2000 = 11, the world.
    if (tag >= saveTag + cleanUpTag)
        return tag - saveTag - cleanUpTag;
    if (tag >= cleanUpTag)
        return tag - cleanUpTag;
    return tag >= saveTag ? tag - saveTag : tag;
}

bool SceneController::shouldCleanUpSceneByTag(int tag)
{
    return tag >= cleanUpTag;
}

bool SceneController::shouldSaveSceneByTag(int tag)
{
    // The saved tags lie in two ranges, 1000 to 1999 and from 3000 up. The gap between them holds
    // those that are cleaned up but not saved, such as 2001.
    return (tag >= saveTag && tag < cleanUpTag) || tag >= saveTag + cleanUpTag;
}

void SceneController::addGUI()
{
    Node* level = getLevelNode(levelHud);
    // This is the tag that setLayerTag gives below, 6 + 2000 = 2006. Both must change together, or
    // a second call would no longer notice the HUD that is there.
    if (!level || level->getChildByTag(sceneHud + cleanUpTag))
        return;
    UIComponent* hud = UIComponent::getInstance();
    if (!hud)
        return;
    setLayerTag(hud, sceneHud, false, true);
    putOnLevel(level, hud);
}

void SceneController::removeGUI()
{
    clearLayerByLevelAndSceneId(levelHud, sceneHud);
    UIComponent::purgeData();
}

ImperialScene* SceneController::getImperialScene()
{
    return dynamic_cast<ImperialScene*>(getCurrentLayerByLevel(levelScene));
}

void SceneController::onFlyOutPut(int buildKey, int value, int mode)
{
    if (ImperialScene* city = shownCity())
        city->onFlyOutPut(buildKey, value, mode);
}

// Switching

bool SceneController::isGotoSelf(int sceneId, MapType mapType)
{
    // The world counts as the same scene only while its map type is the same, so a move from one
    // map to another is a real switch.
    const bool isOtherMap =
        sceneId == sceneWorld && WorldController::getInstance()->currentMapType != mapType;
    return sceneId == currentSceneId && !isOtherMap;
}

void SceneController::gotoScene(int sceneId, bool save, bool cleanUp, int index, MapType mapType)
{
    const bool isBattle = sceneId == sceneBattle || sceneId == sceneBattlefield;
    // The default is filled in before the comparison in isGotoSelf. Otherwise a request without a
    // map type would be compared as none and look like a move to another map.
    if (sceneId == sceneWorld && mapType == MapType::none)
        mapType = WorldController::getMapTypeByDefault();
    if (!isBattle && isGotoSelf(sceneId, mapType))
        return;
    if (isBattle && index == 1)
    {
        // This way has no transition: a running one is abandoned first so that it cannot bring its
        // own scene later, then the old scene is cleared and the battle built within this call.
        // The popups' notice is posted here as well, whether or not the sheets have arrived.
        removeGUI();
        SceneTransition::abandon();
        doLastSceneClear(sceneId);
        buildScene({sceneId, save, cleanUp, false, -1, MapType::none});
        post(PopupViewController::sceneChanged);
        return;
    }
    Scene* running = Director::shared()->getRunningScene();
    if (running && running->getPositionY() != 0)
    {
        running->setPositionY(0); // the keyboard had lifted it; whoever wants to leave asks again
        return;
    }
    const bool isHome = sceneId == sceneCity || sceneId == sceneWorld;
    // Ids that are neither home, loading nor animated are ignored. 12, the battlefield, is not in
    // the list either, so it is reached by the branch for index 1 above.
    if (!isHome && sceneId != sceneLoading && !std::ranges::count(animatedScenes, sceneId))
        return;
    // The first scene after the log-in is simply there.
    const bool animate = sceneId != sceneLoading && !(isHome && currentSceneId == sceneLoading);
    SceneTransition* transition =
        SceneTransition::createTransition(sceneId, save, cleanUp, animate, index, mapType);
    // Nothing has been taken down up to here, so without a transition the current scene stays
    // whole, with its HUD.
    if (!transition)
        return;
    if (isBattle)
        removeGUI();
    transition->start();
}

void SceneController::gotoLoading(bool force)
{
    ChatServiceGlintbox::stopReturnToChat(); // the popups close now
    // A switch that runs would block the log-in and put its own scene on top.
    SceneTransition::abandon();
    stopWaitingForSheets();
    // A loading scene that is there already makes room: two of them would both log in.
    const Node* level = getLevelNode(levelScene);
    // currentSceneId starts as sceneLoading while the level is still empty, so a first call
    // without force has nothing to clear.
    if (force || currentSceneId != sceneLoading || (level && level->getChildrenCount() > 0))
        doLastSceneClear(sceneLoading);
    buildScene({sceneLoading, false, true, true, -1, MapType::none});
}

void SceneController::buildScene(const SceneRequest& request)
{
    // Both functions take the same arguments, so one pointer serves for either. With
    // asyncSceneLoading at 1 doSceneInit runs later, from the notice; otherwise it loads the
    // sheets itself and is done before this returns.
    const auto build = GlobalData::shared()->asyncSceneLoading == 1 ? &SceneController::loadSceneResource
                                                                    : &SceneController::doSceneInit;
    (this->*build)(request.sceneId, request.save, request.cleanUp, request.animate, request.index,
                   request.mapType);
}

void SceneController::doLastSceneClear(int nextSceneId)
{
    stopWaitingForSheets();
    PopupViewController::getInstance()->removeAllPopupView();
    post("city_gcmreward_update");
    Node* level = getLevelNode(levelScene);
    // The child is read directly, because getCurrentLayerByLevel would put a placeholder on an
    // empty level.
    auto* layer =
        level && level->getChildrenCount() > 0 ? dynamic_cast<Layer*>(level->getChildren().front()) : nullptr;
    if (!layer)
        return;
    const int tag = layer->getTag();
    const int sceneId = getSceneIdByTag(tag);
    // The layer goes into the saved ones before it is taken off its level, so that it is still
    // held when the level lets go of it.
    if (shouldSaveSceneByTag(tag))
        savedLayers[levelScene][sceneId] = layer;
    level->removeChild(layer, shouldCleanUpSceneByTag(tag));
    CCLoadSprite::releaseResourceBySceneId(sceneId);
    if (nextSceneId == sceneBattle && sceneId != sceneBattle)
        CCLoadSprite::releaseCommonResourceForBattle();
}

void SceneController::loadSceneResource(int sceneId, bool save, bool cleanUp, bool animate, int index,
                                        MapType mapType)
{
    // The last picture goes on showing where there is one.
    Director::shared()->setVisitingScene(LastScreen::isKept());
    pendingSceneLoad = {sceneId, save, cleanUp, animate, index, mapType};
    // The request is stored and the observer added before loading starts, so a notice that comes
    // during the call below finds both ready.
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(
        this, &SceneController::loadSceneResourceBack, spriteLoadComplete);
    CCLoadSprite::loadResourceBySceneId(sceneId);
}

void SceneController::loadSceneResourceBack(RefObject* /*object*/)
{
    stopWaitingForSheets();
    const SceneRequest& due = pendingSceneLoad;
    // The values are passed as copies. doSceneInit may fall back to the city and store a new
    // request in pendingSceneLoad while it is still running with these.
    doSceneInit(due.sceneId, due.save, due.cleanUp, due.animate, due.index, due.mapType);
}

void SceneController::stopWaitingForSheets()
{
    Director::shared()->setVisitingScene(true);
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, spriteLoadComplete);
}

void SceneController::doSceneInit(int sceneId, bool save, bool cleanUp, bool animate, int index,
                                  MapType mapType)
{
    if (GlobalData::shared()->asyncSceneLoading != 1)
        CCLoadSprite::loadResourceBySceneId(sceneId);
    // This local reference holds the layer while its entry is erased below. A scene on the stage
    // is thus not among the saved ones as well, and returns there only when it leaves with the
    // save tag.
    CCSafeObject<Layer> layer = getLayerByLevelAndSceneId(levelScene, sceneId);
    savedLayers[levelScene].erase(sceneId);
    if (!layer)
        layer = createScene(sceneId, index, mapType);
    Node* level = getLevelNode(levelScene);
    // The last scene has left already: without the city the player would stay before an empty screen.
    const bool isInGame = currentSceneId == sceneCity || currentSceneId == sceneWorld;
    // A failed city is not tried again, which ends the fallback after one round. From the city or
    // the world any other missing scene leads back to the city; from elsewhere only a missing
    // world does.
    if (!layer && sceneId != sceneCity && (isInGame || sceneId == sceneWorld))
        return buildScene({sceneCity, false, true, animate, -1, MapType::none});
    if (!layer || !level)
    {
        SceneTransition::abandon(); // nothing will arrive that it could open for
        return;
    }
    // The tag comes before the level: doLastSceneClear reads it when this layer leaves, and a
    // layer without one could pass for a placeholder.
    setLayerTag(layer, sceneId, save, cleanUp);
    putOnLevel(level, layer);
    // Set before the notices, so that observers who ask for the current scene get the new one.
    currentSceneId = sceneId;
    post(sceneChangeFinish);
    post(PopupViewController::sceneChanged);
}

Layer* SceneController::createScene(int sceneId, int index, MapType mapType)
{
    switch (sceneId)
    {
    case sceneLoading:
        return LoadingScene::create();
    case sceneCity:
    case sceneCityAgain:
        return ImperialScene::create();
    case sceneWorld:
    {
        auto* world = WorldController::getInstance();
        if (mapType == MapType::none)
            mapType = WorldController::getMapTypeByDefault();
        // The index is turned into a point with the width and height of the requested map, so the
        // map type must be settled first. -1 is passed on as the point (-1, -1).
        const Point start = index == -1
                                ? Point(-1, -1)
                                : WorldController::getPointByIndex(index, world->getMapXByType(mapType),
                                                                   world->getMapYByType(mapType));
        return WorldMapView::create(start, mapType);
    }
    case sceneBattlefield:
        return BattlefieldScene::create();
    case sceneDragonValley:
        return DragonScene::create();
    default:
        return nullptr;
    }
}
