/*
 * Builds the city, keeps it in step with the game while it is on stage and takes it down again.
 * init creates the layers, loads the layout, which hands its named nodes to
 * onAssignCCBMemberVariable, adds what depends on those nodes and then sets up the camera; this
 * order must be kept. onEnter loads the sprite sheets and registers the handlers listed in
 * notices. onExit stores the camera's place in FunBuildController, where placeStartCamera of the
 * next city finds it, and then empties slots and layers.
 */
#include "scene/cropscene/ImperialScene.h"

#include "Ext/Bindings.h"
#include "Ext/CCBatchNode.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "Ext/QJSkeletonDataManager.h"
#include "Ext/ZVViewport.h"
#include "Net/LogInData.h"
#include "Net/command/ScienceCommands.h"
#include "controller/ActivityController.h"
#include "controller/AllianceManager.h"
#include "controller/ArmyController.h"
#include "controller/BranchController.h"
#include "controller/DragonTurntableController.h"
#include "controller/DynamicResourceController.h"
#include "controller/FunBuildController.h"
#include "controller/GameController.h"
#include "controller/GuideController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "controller/PortActController.h"
#include "controller/QuestController.h"
#include "controller/QueueController.h"
#include "controller/SpeedUpControl.h"
#include "controller/UpdateManager.h"
#include "controller/WorldController.h"
#include "controller/WorldTaskController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/layout/AnimationManager.h"
#include "model/GlobalData.h"
#include "scene/battle/BattleSoldier2.h"
#include "scene/cropscene/AllianceShip.h"
#include "scene/cropscene/CommodityCCB.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/Person.h"
#include "scene/cropscene/SeaMonsterCCB.h"
#include "scene/cropscene/SpeBuild.h"
#include "scene/cropscene/SpeBuildBtnsView.h"
#include "scene/cropscene/SpeedUpClickEffect.h"
#include "scene/cropscene/SpeedUpNode.h"
#include "scene/cropscene/WallBuild.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/world/CityCrashView.h"

#include <cstring>
#include <ctime>

namespace
{
constexpr int unvisited = 99999; // where the city was left before it was ever shown

constexpr int sheetsOfLife[] = {22, 28, 2, 3}; // released with the scene
// onEnter loads these six, while releaseSheets gives back only the four above; 23 and 26 are left
// loaded.
constexpr int sheets[] = {22, 23, 26, 28, 2, 3};

Sprite* spriteOf(const char* frame)
{
    return CCLoadSprite::createSprite(frame);
}

// A sprite batch draws from a single texture, so its children must come from the same sheet as the
// frame named here.
SpriteBatch* batchOf(const char* frame)
{
    return SpriteBatch::createWithTexture(CCLoadSprite::loadResource(frame)->getTexture());
}

void releaseSheets()
{
    for (const int sheet : sheetsOfLife)
        CCLoadSprite::doResourceByImperialIndex(sheet, false);
}

/** "m_river12" is of the same kind as "m_river1". The answer is what follows the beginning, or null. */
const char* after(const char* beginning, const char* name)
{
    const size_t length = std::strlen(beginning);
    return std::strncmp(name, beginning, length) == 0 ? name + length : nullptr;
}
} // namespace

ImperialScene* ImperialScene::create()
{
    return createWith<ImperialScene>(&ImperialScene::init);
}

ImperialScene::ImperialScene() = default;
ImperialScene::~ImperialScene() = default;

bool ImperialScene::init()
{
    const clock_t start = std::clock();
    Layer::init();
    GameController::getInstance()->setLoadingLog("ImperialScene", "init");
    LOG_INFO("initImperialScene");
    // The arrays must exist before loadCity, because the layout adds its rivers, waves and animals
    // to them while it loads.
    for (Nodes& river : m_riverArrays)
        river = ValueArray::create();
    for (Nodes& waves : m_waveArrays)
        waves = ValueArray::create();
    m_animalArray = ValueArray::create();
    ParticleController::initParticle();

    // The steps build on each other: the layout is loaded into the touch layer made first, and the
    // top layers use the torch and fountain nodes that the layout brings.
    createLayers();
    loadCity();
    createTopLayers();
    createCamera();
    setCleanFunction(releaseSheets);
    // The flag lives in GlobalData and not in the scene, so a city that is opened again does not
    // start the download a second time.
    if (!GlobalData::shared()->xmlDownloadStarted)
        scheduleOnce(&ImperialScene::downloadXML, 3);
    // clock() counts processor time in ticks, so the logged number is neither milliseconds nor the
    // time the player waited.
    LOG_INFO("ImperialScene Init finish %lu", static_cast<unsigned long>(std::clock() - start));

    // A negative x means that the player's city has no place on the map. During a cross-kingdom
    // fight this is not reported.
    if (WorldController::getInstance()->selfCityPoint.x < 0 && !GlobalData::shared()->crossKingdomFight)
        CityCrashView::show();
    GuideController::share()->showPreLayer();
    m_speedUpNode = SpeedUpNode::create();
    if (m_speedUpNode)
    {
        m_btnLayer->addChild(m_speedUpNode);
        m_speedUpNode->setVisible(false);
    }
    // Only 2, 3 and 5 are loaded here; the sheet of number 1 follows in onEnter.
    for (const int army : {2, 3, 5})
        SpriteFrameCache::shared()->addSpriteFramesWithFile(
            CCCommonUtils::format("Battle/Battle_cammander%d.plist", army));
    CCCommonUtils::recordStep("10000003");
    return true;
}

// Makes a layer of the city's size, stores it in the member passed in and returns it. As a child
// of the touch layer it moves and zooms with the city; a greater z lies further in front.
Layer* ImperialScene::addLayer(CCSafeObject<Layer>& layer, int z)
{
    layer = Layer::create();
    layer->setContentSize({cityWidth, cityHeight});
    m_touchLayer->addChild(layer, z);
    return layer;
}

void ImperialScene::createLayers()
{
    // The camera moves and scales this one layer, so whatever is to follow the city has to be put
    // into it.
    m_touchLayer = Layer::create();
    m_touchLayer->setContentSize({cityWidth, cityHeight});
    addChild(m_touchLayer);

    const Size window = Director::shared()->getWinSize();
    const float beyond = byScreen(50, 120);
    // A child of the scene and not of the touch layer, so the sun keeps its place on the screen
    // while the city moves. With a window 1000 wide and 50 beyond, its x is 1050, just past the
    // right edge.
    m_sunNode = Node::create();
    m_sunNode->setPosition(window.width + beyond, window.height - beyond);
    m_sunNode->setScale(screenZoom());
    addChild(m_sunNode);

    // The layout goes in at 90, so the water layer lies directly in front of it.
    addLayer(m_waterLayer, 91);
    addLayer(m_layer101, 101);
    addLayer(m_layer251, 251);
    addLayer(m_nightLayer, 2020);
    // Replaces the size set by addLayer with one that is larger than the city, by 200 in width and
    // 300 in height.
    m_nightLayer->setContentSize({cityWidth + 200, cityHeight + 300});
    m_nameBatchNode = CCLabelBatchNode::create("Arial_Bold.fnt");
    // Creating the node may fail; the city then goes on without a layer for names.
    if (m_nameBatchNode)
    {
        m_nameBatchNode->setContentSize({cityWidth, cityHeight});
        m_touchLayer->addChild(m_nameBatchNode, 2040);
    }
    addLayer(m_effectLayer, 2050);
    addLayer(m_bubbleLayer, 2060);
    addLayer(m_btnLayer, 2600);
    addLayer(m_troopLayer, 2999);
    addLayer(m_battleLayer, 3000);
    m_nightLightNode = Node::create();
    // Its z of 2002 puts it behind the night layer at 2020, although it is added later.
    m_touchLayer->addChild(m_nightLightNode, 2002);

    // The two rings taken from the head-up display are not the same as the two created below:
    // those belong to the city and go with its button layer.
    if (UIComponent* hud = UIComponent::getInstance())
    {
        m_hudFunBuildBtnsView = hud->getFunBuildBtnview();
        m_hudSpeBuildBtnsView = hud->getSpeBuildBtnView();
    }
    m_funBuildBtnsView = FunBuildBtnsView::create();
    m_speBuildBtnsView = SpeBuildBtnsView::create();
    for (Node* ring : partsOf(m_funBuildBtnsView, m_speBuildBtnsView))
    {
        ring->setVisible(false);
        m_btnLayer->addChild(ring);
    }
}

void ImperialScene::loadCity()
{
    const int style = GlobalData::shared()->buildingPicStyle;
    // Style 0 has no number in its name; style 2 gives "ImperialCities_2".
    const std::string name =
        style == 0 ? "ImperialCities" : CCCommonUtils::format("ImperialCities_%d", style);
    LOG_INFO("ccbName = %s", name.c_str());
    // The layout reports its named nodes to this object during the call, so when it returns,
    // m_slots and the other members are filled. If it fails they stay null, which is why later
    // code tests them.
    Node* root = CCBLoadFile(name.c_str(), m_touchLayer, this);
    if (!root)
        return;
    setAnimationManager(dynamic_cast<AnimationManager*>(root->getUserObject()));
    root->setZOrder(90);
    // The numbering has to come before orderAnchors, which turns each node's order of arrival into
    // its z. If slot 0 is missing, the children of the root are numbered instead.
    numberChildren(m_slots[0] ? m_slots[0]->getParent() : root);
    orderAnchors();
}

/** What stands further down in the layout lies in front. */
void ImperialScene::orderAnchors()
{
    std::vector<Node*> nodes =
        partsOf(m_slots, m_mcNode1, m_mcNode2, m_mcNode3, m_mcNode5, m_desNode1, m_desNode2, m_desNode3,
                m_flagNode, m_hdNode, m_goldMineNode, m_goldBoxNode, m_chrTreeNode, m_willOpenNode,
                m_shipNode, m_merchanteNode, m_worldTaskNode, m_macheNode, m_cargoNode, m_monthCardNode,
                m_newRDNode, m_lotteryNode, m_xiongdiNode, m_dragonNode, m_diXiaChengNode);
    for (const auto& [number, node] : m_bigTileNodes)
        nodes.push_back(node);
    // A node with order 12 gets z 12 and covers one with order 7, so the sequence in the layout
    // decides what hides what.
    for (Node* node : nodes)
        node->setZOrder(static_cast<int>(node->getOrderOfArrival()));
    if (m_dragonNode1)
    {
        const int order = static_cast<int>(m_dragonNode1->getOrderOfArrival());
        LOG_INFO("zorder = %d", order);
        // Multiplied to lie far in front: order 40 becomes z 40000, while the nodes above keep
        // their plain order.
        m_dragonNode1->setZOrder(order * 1000);
    }
    if (m_torchNode)
        m_torchNode->setZOrder(2);
}

void ImperialScene::createTopLayers()
{
    CCLoadSprite::loadResource("build_lock.png");
    m_lockBatchNode = CCBatchNode::create();
    m_touchLayer->addChild(m_lockBatchNode, 2030);
    m_torchBatchNode = batchOf("Brasier.png");
    // Without a torch node in the layout the batch exists but is not on stage.
    if (m_torchNode)
        m_torchNode->addChild(m_torchBatchNode);
    CCLoadSprite::loadResource("water.png");
    m_tileBatchNode = CCBatchNode::create();
    m_touchLayer->addChild(m_tileBatchNode, 1300);

    addLayer(m_cloudLayer, 2070);
    m_fountainNode = Node::create();
    // Puts the fountain at the lower left corner of its touch area; without that node it stays at
    // the origin.
    if (m_FountainTouchNode)
        m_fountainNode->setPosition(m_FountainTouchNode->boundingBox().origin);
    m_touchLayer->addChild(m_fountainNode, 2120);
    m_flyArrow = spriteOf("UI_hand.png");
    // The anchor in the middle of the left edge means that positions set for the arrow refer to
    // that edge, not to its centre.
    m_flyArrow->setAnchorPoint({0, 0.5f});
    m_flyArrow->setVisible(false);
    m_touchLayer->addChild(m_flyArrow, 2090);
    m_tileGlowNode = Node::create();
    m_touchLayer->addChild(m_tileGlowNode, 1180);

    m_cloudBatchNode = batchOf("Cloud.png");
    m_cloudBatchNode->setBlendFunc({});
    m_cloudBatchNode->setPosition(0, 1580);
    m_touchLayer->addChild(m_cloudBatchNode, 2010);
}

void ImperialScene::createCamera()
{
    m_viewPort = ZVViewport::create();
    m_viewPort->setViewPortTarget(m_touchLayer);
    m_viewPort->setSceneSize(cityWidth, cityHeight);
    m_viewPort->setTouchDelegate(this);
    // The bound begins at -100 and 80 rather than at the origin, so the camera's range is shifted
    // a little against the city itself.
    m_viewPort->setWorldBound({-100, 80, cityWidth, cityHeight});
    m_touchLayer->addChild(CCBatchNode::create(), 8888);
    // The idle bubbles, one for each type, went with the last visit.
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
        QueueController::getInstance()->updateFreeState(key / 1000, false);

    struct Zoom
    {
        float most, least;
    };
    // The cases are tried from general to special, and the last that fits wins: a pad that also
    // counts as HD ends with 1.8 and 1, not with 1.5 and 0.6.
    Zoom zoom = {1.6f, 0.35f};
    if (CCCommonUtils::isPad() || CCCommonUtils::isAdriodPad())
        zoom = {1.5f, 0.6f};
    if (isHD())
    {
        zoom = {1.8f, 1};
        m_oldScale = 1.2f;
    }
    m_viewPort->setZoomLimitationMax(zoom.most);
    m_viewPort->setZoomLimitationMin(zoom.least);
    addChild(m_viewPort);
    // The scale has to be set before the camera is placed, since a stored position is only right
    // at this scale.
    m_touchLayer->setScale(firstScale());
    placeStartCamera();
}

// Used both when the city opens and in onExit, where the place to remember is worked out for this
// scale. If the two differed, the city would reopen at another spot.
float ImperialScene::firstScale()
{
    return byScreen(0.7f, 1.2f);
}

// Whether the city should open at the port: a reward can be taken there, no tutorial is running,
// and the player is not at level 1 on day 0.
bool ImperialScene::isPortView() const
{
    return PortActController::getInstance()->isCanRwd() && !GuideController::share()->isInTutorial() &&
           !(player().level == 1 && player().currentDay == 0);
}

void ImperialScene::placeStartCamera()
{
    const auto* buildings = FunBuildController::getInstance();
    // The position is that of the layer, so it is negative: a window 1136 high gives -2432.
    const float top = Director::shared()->getWinSize().height - 3568;
    // A city counts as new when no place was ever stored, or when the player is at level 1 on day
    // 0 even though one was.
    const bool isFirst =
        buildings->m_lastCityX == unvisited || (player().level == 1 && player().currentDay == 0);
    Point place(isPortView() ? -1547 : -1050, top);
    if (isFirst)
    {
        m_needStartGuide = true;
        // The first guide needs its own view at scale 1.2, so this path returns before a
        // remembered place could replace it.
        if (GuideController::share()->isFirstGuide())
        {
            onMoveToPos(2952, 1250, 0, 0, 1.2f, false);
            return;
        }
    }
    // A reward at the port goes before the remembered place: with one waiting, the camera starts
    // at -1547 even after earlier visits.
    if (buildings->m_lastCityX != unvisited && !isPortView())
    {
        place = Point(static_cast<float>(buildings->m_lastCityX), static_cast<float>(buildings->m_lastCityY));
    }
    m_viewPort->updatePosition(place, false, 0, true, false);
}

AnimationManager* ImperialScene::getAnimationManager()
{
    return m_animationManager.get();
}

void ImperialScene::setAnimationManager(AnimationManager* manager)
{
    m_animationManager = manager;
}

// Answers null for a slot outside the array, and also for one the layout did not fill, so callers
// need a single test.
Node* ImperialScene::slotNode(int slot) const
{
    return slot >= 0 && slot < slotCount ? m_slots[slot].getObject() : nullptr;
}

// Called by the layout loader for each named node; true means that the name was taken. Numbered
// names are sorted into arrays and maps first, and the rest goes to the members of the same name.
bool ImperialScene::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    if (target != static_cast<RefObject*>(this))
        return false;
    if (const char* number = after("m_node", name))
    {
        const int slot = wholeOf(number);
        // The check logs and execution goes on, so the test below is still needed to keep a wrong
        // number from writing outside m_slots.
        EXPECT_THAT_OR_LOG(slot >= 0 && slot < slotCount, "Assert failed: %s",
                           "Node citys could not more than m_nodeCity!");
        if (slot < 0 || slot >= slotCount)
            return false;
        m_slots[slot] = node;
        return true;
    }
    // Held in a map, so the numbers may have gaps and need no upper limit.
    if (const char* number = after("m_bigTileNode", name))
    {
        m_bigTileNodes[wholeOf(number)] = node;
        return true;
    }
    const auto add = [name, node](const char* beginning, Nodes* arrays, int count)
    {
        const char* number = after(beginning, name);
        // Only the first digit counts: "m_river3" and "m_river31" both give index 2. A name
        // without a digit gives a negative index and is refused.
        const int index = number ? *number - '1' : -1;
        if (index < 0 || index >= count || !node)
            return false;
        arrays[index]->add(node);
        return true;
    };
    // The counts are the sizes of the arrays, so "m_river8" and "m_wave4" are refused here and
    // passed on.
    if (add("m_river", m_riverArrays, 7) || add("m_wave", m_waveArrays, 3))
        return true;
    if (after("m_animalNode", name) && node)
    {
        m_animalArray->add(node);
        return true;
    }
    return bindMembers(this, target, name, node)
        .MEMBERS(m_bg1, m_bg2, m_bg3, m_bg4, m_bg5, m_bg6, m_mcNode1, m_mcNode2, m_mcNode3, m_mcNode5,
                 m_desNode1, m_desNode2, m_desNode3, m_torchNode, m_torchNode1, m_torchNode2, m_torchNode3,
                 m_torchNode4, m_torchNode5, m_torchNode6, m_torchNode7, m_torchNode8, m_flagNode, m_hdNode,
                 m_goldBoxNode, m_willOpenNode, m_worldTaskNode, m_merchanteNode, m_commodityNode,
                 m_monthCardNode, m_xiongdiNode, m_seaMonsterNode, m_dragonNode1, m_diXiaChengNode,
                 m_newRDNode, m_dragonNode, m_shipNode, m_macheNode, m_goldMineNode, m_chrTreeNode,
                 m_lotteryNode, m_cargoNode, m_shuiwen1, m_shuiwen2, m_shuiwen3, m_flowWater, m_wallNode,
                 m_FountainTouchNode, m_crossNode, m_crossClickNode, m_failEffectNode);
}

// Life

const std::vector<CameraScene::Notice>& ImperialScene::notices() const
{
    // Built at the first call and shared afterwards. To make the scene react to another message,
    // one row here is enough, since onEnter registers whatever the list holds.
    static const std::vector<Notice> all = {
        {"msg_funbuild_open", &ImperialScene::onOpenNewBuild},
        {LogInData::renewed, &ImperialScene::onDataRenewed},
        {PopupViewController::allClosed, &ImperialScene::onGoBackOldPos},
        {savePosition, &ImperialScene::onSaveCurPos},
        {PopupViewController::removeTemporaryBuilding, &ImperialScene::onRemoveTmpBuild},
        {FunBuildController::unlockTile, &ImperialScene::unLockTile},
        {"msg_move_to_position", &ImperialScene::moveMapToPosition},
        {GuideController::guideEnd, &ImperialScene::guideEnd},
        {"msg_science_power_add", &ImperialScene::onPowerADD},
        {QuestController::questStateUpdate, &ImperialScene::checkTileGlow},
        {ActivityController::initActivityEvent, &ImperialScene::createActiveBd},
        {"msg.talk.open", &ImperialScene::onShowTalkView},
        {"msg_change_scence_and_show_harvest", &ImperialScene::showHarvestEffect},
        {FunBuildController::finishMoveBuild, &ImperialScene::onFinishMoveBuild},
        {PortActController::cargoRewardEnd, &ImperialScene::onFlyCargoOutPut},
        {"msg_stop_city_move", &ImperialScene::onStopAllActions},
        {"guide_battle_end", &ImperialScene::onRemoveGuideParticle},
        {"showFirework", &ImperialScene::showFirework},
        {FunBuildController::drillsUnlocked, &ImperialScene::unLockDrills},
        {BattleSoldier2::opensDoor, &ImperialScene::playDoorOpenAni},
        {"troopsreturn", &ImperialScene::playTroopsReturn},
        {"playCloseDoor", &ImperialScene::playDoorCloseAni},
        {FunBuildController::schoolEffectChange, &ImperialScene::refreshCommandAvataor},
        {ArmyController::updateGhostNum, &ImperialScene::doGhostNumChange},
        {SpeedUpControl::touchBegan, &ImperialScene::showTouchBeganSpeedUpAct},
        {SpeedUpControl::touchEnded, &ImperialScene::showTouchEndSpeedUpAct},
        {"playTaskOutPut", &ImperialScene::onFlyOutPutByTask},
        {WorldTaskController::givenUp, &ImperialScene::refreshWorldTaskData},
        {WorldTaskController::refresh, &ImperialScene::refreshWorldTaskData},
        {WorldTaskController::rewarded, &ImperialScene::refreshWorldTaskData},
        {"msg.hide.fly.arrow", &ImperialScene::hideFlyArrow1},
        {"msg_function_open", &ImperialScene::openBigTileFunction},
        {FunBuildController::openTileReward, &ImperialScene::openBigTileReward},
        {AllianceManager::addShip, &ImperialScene::onAddAllianceShip},
        {AllianceManager::removeShip, &ImperialScene::onRemoveAllianceShip},
        {"refresh_dragon_build", &ImperialScene::refreshDragonBuild},
        {updateSoldierEffect, &ImperialScene::setBuffEff101},
        {DragonTurntableController::dragonFliesOut, &ImperialScene::playDragonFlyOutCity},
    };
    return all;
}

void ImperialScene::onEnter()
{
    Layer::onEnter();
    setScale(0.9f);
    GlobalData* global = GlobalData::shared();
    // The counterpart of releaseSheets: true loads a sheet, false gives it back.
    for (const int sheet : sheets)
        CCLoadSprite::doResourceByImperialIndex(sheet, true);
    // The sheet's number comes from the style of the city: style 0 asks for Imperial_8 and style 2
    // for Imperial_28. It loads in the background, and wallCallBack is called for it.
    CCLoadSprite::doLoadResourceAsync("Imperial/Imperial_%d.plist",
                                      ObjectCallback::create(this, &ImperialScene::wallCallBack),
                                      global->buildingPicStyle * 10 + 8);
    CCLoadSprite::doLoadCommonResourceAsync();
    SpriteFrameCache::shared()->addSpriteFramesWithFile("Battle/Battle_soldier.plist");
    SpriteFrameCache::shared()->addSpriteFramesWithFile("Battle/Battle_cammander1.plist");
    if (UIComponent* hud = UIComponent::getInstance())
        hud->onCreateCropSceneUI();
    schedule(&ImperialScene::onEnterFrame, 1);
    // Registered before buildingCallBack below, so messages sent from there on already find their
    // handlers.
    for (const Notice& notice : notices())
        CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, notice.handler, notice.name);

    m_isDay = true;
    checkDayTime(true);
    changeDayOrNight(!m_isDay, false);
    showWeather();
    // Covers levels gained but not yet rewarded: a player at level 7 whose last rewarded level is
    // 6 gets the message on entering.
    if (global->playerInfo.level > global->levelUpRewardLevel)
        post(QuestController::playerLevelup);
    scheduleOnce(&ImperialScene::scheduleHarvestEffect, 0.45f);
    BranchController::getInstance()->excute(BranchController::inviteForGift);
    buildingCallBack();
    scheduleOnce(&ImperialScene::requestWorldTaskData, 0.2f);
}

void ImperialScene::onDataRenewed(RefObject* /*object*/)
{
    // The keys are gathered first and dealt with after the loop, so that onUpgradeNewBuild may
    // change m_buildItems without upsetting the iteration.
    std::vector<int> outdated;
    for (const auto& [key, building] : m_buildItems)
    {
        // The power is taken off the books while the building still has its old level;
        // refreshLevel comes after it.
        building->unbookPower();
        building->refreshLevel();
        if (building->looksOutdated())
            outdated.push_back(key);
    }
    for (const int key : outdated)
        onUpgradeNewBuild(key);
    onOpenNewBuild(); // the castle may have grown meanwhile
}

// Does nothing when a weather particle already exists, so it can be called repeatedly, nor in a
// city of style 1, which then gets no water from here either.
void ImperialScene::showWeather()
{
    if (m_weatherParticle || GlobalData::shared()->buildingPicStyle == 1)
        return;
    makeWater(0);
    CameraScene::showWeather();
    if (m_dropNode)
        m_dropNode->setScale(screenZoom());
}

void ImperialScene::requestWorldTaskData(float /*unused*/)
{
    // Below the first castle level for world tasks no request is sent.
    if (FunBuildController::getInstance()->getMainCityLv() >= WorldTaskController::firstCastleLevel)
        WorldTaskController::getInstance()->requesttaskInfo();
}

void ImperialScene::onExit()
{
    // The head-up display outlives the city.
    if (m_hudFunBuildBtnsView)
        m_hudFunBuildBtnsView->onHideShadow(false);
    if (m_speedUpClickEffect)
        m_speedUpClickEffect->removeFromParent();
    auto* buildings = FunBuildController::getInstance();
    // Where the layer will have to stand to show the same place: the city opens at its first scale.
    const Point middle = Director::shared()->getWinCentre();
    const float scale = getTouchLayerScale();
    // Undoes the layer's offset and scale to get the city point in the middle of the window.
    // Leaving the anchor shift aside, a middle of 500, a layer at -700 and a scale of 1.2 give
    // (500 + 700) / 1.2 = 1000.
    const Point shown = (middle - anchorShift(scale) - m_touchLayer->getPosition()) * (1 / scale);
    const Point place = layerPosition(shown.x, shown.y, middle, firstScale());
    // Kept in the controller because the scene itself goes away; the next one reads it in
    // placeStartCamera. Fractions of a point are dropped.
    buildings->m_lastCityX = static_cast<int>(place.x);
    buildings->m_lastCityY = static_cast<int>(place.y);
    leaveStage();
    m_feedbackSprite = nullptr;
    clearSlots();
    removePatrols();
    std::vector<SpeBuild*> special = specialBuildings();
    special.insert(special.end(), {m_desBuild, m_dragonBuild});
    // Each building is told of its deletion while it is still in its parent, and removed after
    // that. Places without a building are null and skipped.
    for (SpeBuild* building : special)
    {
        if (!building)
            continue;
        building->onBuildDelete();
        building->removeFromParent();
    }
    for (Node* shared : partsOf(m_nameBatchNode, m_bubbleLayer, m_effectLayer, m_layer251, m_buildBatchNode,
                                m_customBatchNode, m_cargoBatchNode, m_lockBatchNode, m_buildPartBatchNode,
                                m_cargoGlowBatchNode, m_failEffectNode))
        shared->removeAllChildren();
    for (const auto& [slot, batch] : m_slotBatchNodes)
        batch->removeAllChildren();
    m_slotBatchNodes.clear();
    m_buildingsReady = false;
    m_bigTileNodes.clear();
    m_bigTileBuilds.clear();
    m_touchLayer->removeAllChildren();
    // The nodes were children of the touch layer that was just emptied, so these pointers must not
    // be used any longer.
    m_speedUpNode = nullptr;
    m_openDoor = nullptr;
    m_elevator = nullptr;
    // Taken by reference, as otherwise only copies of the pointers would be cleared.
    for (TalkNoticeCell*& cell : m_talkCells)
        cell = nullptr;
    QJSkeletonDataManager::purge();
    if (!m_customSkinName.empty())
        DynamicResourceController::getInstance()->loadNameTypeResource(m_customSkinName, true);
    m_customSkinName.clear();
    Layer::onExit();
}

// Tells each building that it goes before its slot is emptied. Afterwards the slots are null, so
// slotNode finds nothing until a layout fills them again.
void ImperialScene::clearSlots()
{
    for (int slot = slotCount - 1; slot >= 0; --slot)
    {
        if (FunBuild* building = buildingAt(slot))
            building->onBuildDelete();
        if (m_slots[slot])
            m_slots[slot]->removeAllChildren();
        m_slots[slot] = nullptr;
    }
    m_buildItems.clear();
}

void ImperialScene::downloadXML(float /*unused*/)
{
    // Set before the work begins, so that a scene created meanwhile does not schedule another
    // download.
    GlobalData::shared()->xmlDownloadStarted = true;
    GameController* game = GameController::getInstance();
    // A manager from an earlier run is replaced; deleting a null pointer does nothing, so the
    // first run needs no test.
    delete game->updateManager;
    game->updateManager = new UpdateManager;
    // The delegate has to be set before update starts, or the game could miss what the manager
    // reports.
    game->updateManager->setDelegate(game);
    game->updateManager->update();
}

void ImperialScene::getScienceData()
{
    // The science state is asked for only until it has arrived once; the calls below are made
    // every time.
    if (!GlobalData::shared()->scienceInfo.stateReceived)
        (new ScienceDataInitCommand)->sendAndRelease();
    ActivityController::getInstance()->loginEventData();
    recordGaid();
    GameController::getInstance()->recordPushData();
    AllianceManager::getInstance()->starGetRecAlliance();
}

void ImperialScene::onStopAllActions(RefObject* /*unused*/)
{
    // Stops only the actions that run on the touch layer itself, such as a move of the whole city.
    // Actions of the nodes within it go on.
    m_touchLayer->stopAllActions();
}
