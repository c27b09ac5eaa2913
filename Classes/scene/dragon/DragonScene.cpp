/*
 * Builds the valley, fills it and takes it down again. init() creates the layers, the ground with
 * its slots and the camera; onEnter() registers the notices and starts loading the sheet of the
 * buildings, and buildingCallBack() goes on from there, because nothing can be drawn in the slots
 * before. m_buildingsReady marks that point, and the one-second tick waits for it. onExit() notes
 * the camera's position in DragonBuildingController, which createCamera() reads on the next visit,
 * and empties slots and layers.
 */
#include "scene/dragon/DragonScene.h"

#include "Ext/Bindings.h"
#include "Ext/CCBatchNode.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "Ext/HelpshiftGlintbox.h"
#include "Ext/ZVViewport.h"
#include "controller/DragonBuildingController.h"
#include "controller/GameController.h"
#include "controller/GuideController.h"
#include "controller/PopupViewController.h"
#include "controller/QuestController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/Texture.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "scene/dragon/DragonBuildBtnsView.h"
#include "view/popup/hud/UIComponent.h"

#include <cstring>

namespace
{
constexpr int unvisited = 99999; // where the valley was left before it was ever shown
constexpr Size valleySize(DragonScene::valleyWidth, DragonScene::valleyHeight);

// Set by init() and cleared by the destructor. It does not own the scene.
DragonScene* shown = nullptr;

// Level 1 without any experience. Such a player starts from the fixed view and may hear no music
// at first.
bool isNewPlayer()
{
    return player().level == 1 && player().exp == 0;
}

void releaseValleySheets()
{
    for (const int sheet : {22, 28})
        CCLoadSprite::doResourceByImperialIndex(sheet, false);
}
} // namespace

DragonScene* DragonScene::create()
{
    return createWith<DragonScene>(&DragonScene::init);
}

// The valley made last, whether or not it is the scene on show; current() answers the narrower
// question.
DragonScene* DragonScene::instance()
{
    return shown;
}

DragonScene* DragonScene::current()
{
    // Another kind of scene fails the cast and gives null, so callers must test the result.
    return dynamic_cast<DragonScene*>(
        SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelScene));
}

DragonScene::DragonScene() = default;

DragonScene::~DragonScene()
{
    // A new valley may have been created before the old one is destroyed. Then `shown` belongs to
    // the new one and must be left alone.
    if (shown == this)
        shown = nullptr;
}

void DragonScene::leaveDragonScene()
{
    SceneController::getInstance()->gotoScene(SceneController::sceneCity, false, true, -1, MapType::none);
}

// Creation

bool DragonScene::init()
{
    Layer::init();
    shown = this;
    GameController::getInstance()->setLoadingLog("DragonScene", "init");
    // The order counts: the ground is loaded into the touch layer, and the camera takes that layer
    // as its target.
    createLayers();
    loadValley();
    createCamera();
    setCleanFunction(releaseValleySheets);
    return true;
}

void DragonScene::createLayers()
{
    m_touchLayer = Layer::create();
    m_touchLayer->setContentSize(valleySize);
    addChild(m_touchLayer);
    const Size window = Director::shared()->getWinSize();
    m_sunNode = Node::create();
    m_sunNode->setPosition(window.width + 50, window.height - 50);
    // A child of the scene and not of the touch layer, so the sun stays in its corner when the
    // valley is moved or zoomed.
    addChild(m_sunNode);

    // These layers share one parent, so the z values alone decide what covers what: the buildings'
    // batches start at 1000, and bubbles, arrow and buttons have to lie above them.
    const auto addLayer = [this](CCSafeObject<Layer>& layer, int z)
    {
        layer = Layer::create();
        layer->setContentSize(valleySize);
        m_touchLayer->addChild(layer, z);
    };
    addLayer(m_particleLayer, 91);
    m_tileGlowNode = Node::create();
    // Above the ground at 90, below the first batch of buildings at 1000.
    m_touchLayer->addChild(m_tileGlowNode, 900);
    m_nameBatchNode = CCLabelBatchNode::create("Arial_Bold.fnt");
    if (m_nameBatchNode)
    {
        m_nameBatchNode->setContentSize(valleySize);
        m_touchLayer->addChild(m_nameBatchNode, 10004);
    }
    addLayer(m_effectLayer, 10006);
    addLayer(m_bubbleLayer, 10008);
    m_flyArrow = CCLoadSprite::createSprite("UI_hand.png");
    m_flyArrow->setAnchorPoint({0, 0.5f});
    m_flyArrow->setVisible(false);
    m_touchLayer->addChild(m_flyArrow, 10010);
    addLayer(m_btnLayer, 10015);
    m_buildBtnsView = DragonBuildBtnsView::create();
    // Hidden until a building is tapped. The one ring is created here and reused.
    m_buildBtnsView->setVisible(false);
    m_btnLayer->addChild(m_buildBtnsView);
}

void DragonScene::loadValley()
{
    // Falls back on the layout of the city if the valley has none of its own.
    const bool hasOwnGround = CCFileUtils::shared()->isFileExist("ccbi/DragonValley.ccbi");
    Node* root = CCBLoadFile(hasOwnGround ? "DragonValley" : "ImperialCities_2", m_touchLayer, this);
    // Without a layout the slots stay null, and buildingCallBack() passes over them.
    if (!root)
        return;
    root->setZOrder(90);
    numberChildren(m_slots[0] ? m_slots[0]->getParent() : root);
    // The slots are stacked in the order in which the layout lists them. This needs
    // numberChildren() first, which works on their common parent.
    for (Node* slot : partsOf(m_slots))
        slot->setZOrder(static_cast<int>(slot->getOrderOfArrival()));
}

void DragonScene::createCamera()
{
    m_viewPort = ZVViewport::create();
    m_viewPort->setViewPortTarget(m_touchLayer);
    m_viewPort->setSceneSize(valleyWidth, valleyHeight);
    m_viewPort->setTouchDelegate(this);
    m_viewPort->setWorldBound({0, 0, valleyWidth, valleyHeight});
    const bool isPad = CCCommonUtils::isPad() || CCCommonUtils::isAdriodPad();
    m_viewPort->setZoomLimitationMax(isPad ? 2.5f : 1.95f);
    m_viewPort->setZoomLimitationMin(isPad ? 1.6f : m_viewPort->getMinZoom());
    addChild(m_viewPort);
    m_touchLayer->setScale(isPad ? 1.5f : 0.82f);

    const auto* valley = DragonBuildingController::getInstance();
    Point place(-1050, Director::shared()->getWinSize().height - valleyHeight);
    // The noted position is used if there was an earlier visit. A new player gets the fixed start
    // in any case.
    if (valley->m_lastValleyX != unvisited && !isNewPlayer())
        place = {static_cast<float>(valley->m_lastValleyX), static_cast<float>(valley->m_lastValleyY)};
    m_viewPort->updatePosition(place, false, 1, true, false);
}

bool DragonScene::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The length of "m_node"; what follows it is the number of the slot.
    constexpr size_t length = 6;
    // False tells the loader that the name was not taken here.
    if (target != static_cast<RefObject*>(this) || std::strncmp(name, "m_node", length) != 0)
        return false;
    // Two characters at most are read: "m_node12" gives slot 12.
    const int slot = wholeOf(std::string(name + length).substr(0, 2));
    const bool isSlot = slot >= 0 && slot < slotCount;
    EXPECT_THAT_OR_LOG(isSlot, "Assert failed: %s", "Node citys could not more than m_nodeCity!");
    if (isSlot)
        m_slots[slot] = node;
    // True even for a number out of range: the name has been dealt with, it just fills no slot.
    return true;
}

// Life

const std::vector<CameraScene::Notice>& DragonScene::notices() const
{
    using Valley = DragonBuildingController;
    // Built once and shared. onEnter() registers each pair from this list, so a new notice needs
    // just a line here.
    static const std::vector<Notice> all = {
        {"msg_funbuild_open", &DragonScene::onOpenNewBuild},
        {PopupViewController::allClosed, &DragonScene::onGoBackOldPos},
        {savePosition, &DragonScene::onSaveCurPos},
        {PopupViewController::removeTemporaryBuilding, &DragonScene::onRemoveTmpBuild},
        {Valley::unlockTile, &DragonScene::unLockTile},
        {"msg_move_to_position", &DragonScene::moveMapToPosition},
        {GuideController::guideEnd, &DragonScene::guideEnd},
        {QuestController::questStateUpdate, &DragonScene::checkTileGlow},
        {"msg_change_scence_and_show_harvest", &DragonScene::showHarvestEffect},
        {Valley::finishMoveBuild, &DragonScene::onFinishMoveBuild},
        {Valley::builtAtOnce, &DragonScene::onGetInitDirChange},
        {Valley::constructionBegun, &DragonScene::onGetBuildInitEnd},
        {Valley::constructionEnded, &DragonScene::onGetBuildChangeEnd},
        {Valley::upgradeEnded, &DragonScene::onGetBuildUpingEndEnd},
        {Valley::leavesSlot, &DragonScene::onGetBuildCreateErr},
        {Valley::upgradeVoid, &DragonScene::onGetBuildUpingErrEnd},
        {Valley::wasRefreshed, &DragonScene::onGetBuildNormalErrEnd},
        {Valley::wasCancelled, &DragonScene::onGetBuildCancelOthEnd},
        {Valley::canShowState, &DragonScene::onGetBuildCanShowState},
        {Valley::workGoesOn, &DragonScene::onGetBuildSetTime},
        {Valley::standsIdle, &DragonScene::onGetBuildNormalIng},
    };
    return all;
}

void DragonScene::onEnter()
{
    Layer::onEnter();
    // Loading goes on in the background, and the buildings are created in the callback. The style
    // picks the sheet: style 1 gives number 12, style 2 gives 22.
    CCLoadSprite::doLoadResourceAsync("Imperial/Imperial_%d.plist",
                                      ObjectCallback::create(this, &DragonScene::buildingCallBack),
                                      GlobalData::shared()->buildingPicStyle * 10 + 2);
    if (UIComponent* hud = UIComponent::getInstance())
        hud->onCreateCropSceneUI();
    // One tick a second; the counters in onEnterFrame() rely on that.
    schedule(&DragonScene::onEnterFrame, 1);
    for (const Notice& notice : notices())
        CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, notice.handler, notice.name);

    const std::string guided = UserDefaults::shared()->getText("Guide_Fake");
    // A new player gets the music only after the guide has noted a step other than "start_1".
    if (!isNewPlayer() || (!guided.empty() && guided != "start_1"))
        SoundController::sharedSound()->playBGMusic("m_city");
    m_isDay = true;
    checkDayTime(true);
    showWeather();
    if (GlobalData::shared()->levelUpRewardLevel < player().level)
        post(QuestController::playerLevelup);
    scheduleOnce(&DragonScene::scheduleHarvestEffect, 0.45f);
}

/** The sheet of the buildings is there. */
void DragonScene::buildingCallBack(RefObject* /*unused*/)
{
    // The sheet may arrive after the scene was left, when the slots and layers are already empty.
    if (m_exited || !GlobalData::shared()->initFinished)
        return;
    CCLoadSprite::loadResource("pic400000_2.png")->getTexture()->setSmooth(true);
    for (int slot = 0; slot < slotCount; ++slot)
    {
        if (!m_slots[slot])
            continue;
        CCBatchNode* batch = CCBatchNode::create();
        batch->setPosition(m_slots[slot]->getPosition());
        // Leaves 100 steps between slots: slot 3 gets 1300, slot 4 gets 1400. A higher slot covers
        // a lower one.
        const int order = 1000 + 100 * slot;
        m_touchLayer->addChild(batch, order, order);
        m_slotBatchNodes[slot] = batch;
    }
    onUpdateInfo();
    // Raised before the call below, which would otherwise return ahead of its day and weather
    // steps.
    m_buildingsReady = true;
    onEnterFrame(0);
    // Called by hand with no key, in place of a notice.
    onOpenNewBuild(nullptr);
    if (GlobalData::shared()->hudCreated)
        UIComponent::getInstance()->updateBuildState(true, 0);

    auto* valley = DragonBuildingController::getInstance();
    // The mark lives in the controller and so outlasts the scene. The ride of the camera comes
    // with the first visit; later the guide starts at once.
    if (valley->m_valleyEntered)
    {
        startGuide(0);
        return;
    }
    onMoveToPos(1010, 1256, 2, 0.35f, 0.8f, true);
    valley->m_valleyEntered = true;
    // Half a second later, so that the guide does not start together with the camera's ride.
    scheduleOnce(&DragonScene::startGuide, 0.5f);
}

void DragonScene::startGuide(float /*unused*/)
{
    setUnMoveScence(false);
    // A negative x means that the player's city has no place yet, and the guide is not started.
    if (WorldController::getInstance()->selfCityPoint.x >= 0)
        GuideController::share()->start();
}

void DragonScene::onEnterFrame(float /*seconds*/)
{
    if (!GlobalData::shared()->initFinished)
        return;
    // Asked on one tick in five, that is about once in five seconds, and also while the buildings
    // are still loading.
    if (++m_tickCount % 5 == 0)
        m_unreadCount = HelpshiftGlintbox::getNotificationCount();
    if (!m_buildingsReady)
        return;
    checkDayTime(false);
    ++m_readyTicks;
    stepWeather();
}

void DragonScene::onExit()
{
    // The position has to be read first, before the layer is emptied. The controller keeps it as
    // whole numbers for the next visit.
    auto* valley = DragonBuildingController::getInstance();
    valley->m_lastValleyX = static_cast<int>(m_touchLayer->getPositionX());
    valley->m_lastValleyY = static_cast<int>(m_touchLayer->getPositionY());
    leaveStage();

    for (int slot = slotCount - 1; slot >= 0; --slot)
    {
        // The slot is cleared while its pointer is still set; the pointer is dropped afterwards.
        clearSlot(slot);
        m_slots[slot] = nullptr;
    }
    m_buildItems.clear();
    // The batches are emptied before the map forgets them.
    for (const auto& [slot, batch] : m_slotBatchNodes)
        batch->removeAllChildren();
    m_slotBatchNodes.clear();
    for (Node* shared : partsOf(m_nameBatchNode, m_bubbleLayer, m_effectLayer))
        shared->removeAllChildren();
    // The scene may be entered again, and then the tick must wait once more for the sheet.
    m_buildingsReady = false;
    // Comes after the single layers have been emptied, since it takes those layers out of the
    // touch layer.
    m_touchLayer->removeAllChildren();
    Layer::onExit();
}
