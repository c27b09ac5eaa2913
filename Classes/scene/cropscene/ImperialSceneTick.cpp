/*
 * Moves the buildings of the city through their states, frame by frame. advance ends work whose
 * time has come and leads the state on, then settle shows the outcome and removes what is gone. A
 * new building goes from placed through appearing to withoutNode, constructing and constructed.
 * The states live in GlobalData's buildingMap, apart from the nodes, so a building can be without
 * a node for a while. After the buildings, the same frame handles daylight, weather, the soldiers'
 * gold and the city fire.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "Ext/HelpshiftGlintbox.h"
#include "Ext/NumberLists.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/TargetGuideDianceController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "model/ToolInfo.h"
#include "scene/cropscene/BuildFadeInOut.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"

#include <algorithm>

namespace
{
using enum FunBuildController::Type;

constexpr float appearing = 1.2f; // seconds

/** Types that show what they do: by a bubble, the castle by its fire. */
constexpr int talkative[] = {mainCity,      academy,      barracks, stable,    archeryRange,
                             siegeWorkshop, trapWorkshop, hospital, embassy,   wishingWell,
                             forge,         workshop,     wall,     watchTower};
constexpr int resourceTypes[] = {quarry, lumberMill, ironMine, farm};

bool isOneOf(const auto& types, int type)
{
    return std::ranges::count(types, type) > 0;
}

/** Where a type's pictures stand on its slot. */
Point offsetOf(int type)
{
    const std::vector<int> parts =
        numbersOf(CCCommonUtils::getPropById(CCCommonUtils::format("%d", type), "pos"));
    // Fewer than two numbers give the origin, which showAppearing takes as no entry.
    if (parts.size() < 2)
        return {};
    return {static_cast<float>(parts[0]), static_cast<float>(parts[1])};
}
} // namespace

void ImperialScene::onEnterFrame(float /*seconds*/)
{
    GlobalData* global = GlobalData::shared();
    if (!global->initFinished)
        return;
    if (++m_unreadPollTick % 5 == 0)
        m_unreadCount = HelpshiftGlintbox::getNotificationCount();
    if (!m_buildingsReady)
        return;

    // What a building's end sets off may add and remove others.
    std::vector<int> keys;
    for (const auto& [key, building] : global->buildingMap)
        keys.push_back(key);
    for (const int key : keys)
    {
        // Looked up again by key, since an earlier building's step may have taken this one out.
        const auto building = global->buildingMap.find(key);
        if (building == global->buildingMap.end())
            continue;
        // advance comes first, so that a demolition whose time runs out in this frame is also
        // settled in this frame.
        advance(building->second);
        // True means that the entry was erased and its reference is dead; the remaining buildings
        // wait for the next frame.
        if (settle(building->second))
            break;
    }

    checkDayTime(false);
    changeDayOrNight(true, true);
    ++m_tickCount;
    ++m_talkIdle;
    stepWeather(m_tickCount);
    checkSoldierState();
    if (m_failEffectNode && global->cityFireEndTime <= WorldController::getInstance()->getTime())
        m_failEffectNode->removeAllChildren(); // the fire is out
    m_tileGlowNode->setVisible(!GuideController::share()->isInTutorial() &&
                               TargetGuideDianceController::getInstance()->m_tarTxt.empty());
}

/** Leads the building to its next state. */
void ImperialScene::advance(FunBuildInfo& building)
{
    const int key = building.itemId;
    bool ended = false;
    // Has to come before the node is looked up and the state is read, because it may create the
    // one and change the other. Work that ends here reaches its finishing case in the same frame.
    endInTime(building, ended);
    FunBuild* node = nodeOf(key);
    switch (building.state)
    {
    case FunBuildInfo::idle:
        if (!node) // renewed log-in data have brought it
            onCreateBuild(key);
        // The server has refused the work, or told in another way that there is none.
        else if (node->showsWork())
            onUpgradeNewBuild(key);
        else
            node->onUpdateUpIcon(0);
        break;
    case FunBuildInfo::upgrading:
        if (node)
            node->refreshArrSprite(0);
        break;
    case FunBuildInfo::constructing:
        if (!node) // renewed log-in data have cut its appearance short
            onCreateBuild(key);
        break;
    case FunBuildInfo::withoutNode:
        building.state = FunBuildInfo::constructing;
        onCreateBuild(key);
        if (PopupViewController::getInstance()->getCurrViewCount() == 0) // else the player has gone on
            showBuildBtns(key);
        if (key % 1000 <= 16)
            checkTileGlow(nullptr);
        break;
    case FunBuildInfo::placed:
        showAppearing(building);
        break;
    case FunBuildInfo::constructed:
        finishWork(building, true, ended);
        break;
    case FunBuildInfo::upgraded:
        finishWork(building, false, ended);
        break;
    default:
        break;
    }
}

/** Shows the time that is left, or ends the work. */
void ImperialScene::endInTime(FunBuildInfo& building, bool& ended)
{
    const int key = building.itemId;
    const int state = building.state;
    const bool works = state == FunBuildInfo::constructing || state == FunBuildInfo::upgrading ||
                       state == FunBuildInfo::demolishing || state == FunBuildInfo::withoutNode;
    if (key < 1 || !works)
        return;
    const int now = worldTime();
    // With an updateTime of 1000 the node shows 10 seconds at 990, and the work ends at exactly
    // 1000.
    if (building.updateTime > now)
    {
        if (FunBuild* node = nodeOf(key))
            node->setTime(static_cast<int>(building.updateTime - now), false);
        return;
    }
    // An upgrade marked as pending, or a key whose reply is awaited, keeps its state and is tested
    // again next frame.
    if ((state == FunBuildInfo::upgrading && building.timedUpgradePending) ||
        FunBuildController::getInstance()->awaitsReply(key))
        return;
    ended = true;
    // Time can run out before the building got its node. It is made now, as the state jumps to
    // constructed and skips the case in advance that would make it.
    if (state == FunBuildInfo::withoutNode)
        onCreateBuild(key);
    if (state == FunBuildInfo::upgrading)
        building.state = FunBuildInfo::upgraded;
    else
        building.state =
            state == FunBuildInfo::demolishing ? FunBuildInfo::demolished : FunBuildInfo::constructed;
}

void ImperialScene::showAppearing(FunBuildInfo& building)
{
    // A key is type * 1000 + slot: 12003 is type 12 on slot 3.
    const int key = building.itemId;
    const int type = key / 1000;
    building.state = FunBuildInfo::appearing;
    // Without a slot node there is no fade, yet the timer below still runs, so the building does
    // not get stuck in this state.
    if (const Node* place = slotNode(key % 1000))
    {
        BuildFadeInOut* fade = BuildFadeInOut::create(type);
        // Only a finished building knows the scale of its picture.
        FunBuild* model = FunBuild::create(key, CCLabelBatchNode::create("Arial_Bold.fnt"));
        if (model)
            fade->setScale(model->getBuildSprScale());
        // Three sources in turn: the entry of m_newBuildType, that of the building's own type,
        // then the centre of the model's picture. An offset of zero counts as missing.
        Point offset = offsetOf(FunBuildController::getInstance()->m_newBuildType);
        if (offset == Point())
            offset = offsetOf(type);
        if (offset == Point() && model)
            offset = model->getPictureCentre();
        fade->setPosition(place->getPosition() + offset);
        m_effectLayer->addChild(fade, 1000);
    }
    ValueDict* data = ValueDict::create();
    data->set("itemId", key);
    Node* timer = Node::create();
    // The callback receives the data as a bare pointer; as user object of the timer it lasts
    // through the delay.
    timer->setUserObject(data);
    addChild(timer);
    timer->runAction(Sequence::create(DelayTime::create(appearing),
                                      NodeDataCallback::create(this, &ImperialScene::fadeOutEnd, data),
                                      RemoveSelf::create()));
}

void ImperialScene::fadeOutEnd(Node* /*node*/, void* data)
{
    auto& buildings = GlobalData::shared()->buildingMap;
    const auto building = buildings.find(static_cast<ValueDict*>(data)->getInt("itemId"));
    // Another state means that something has moved the building on during the delay, and that must
    // not be undone. The entry may also have gone.
    if (building != buildings.end() && building->second.state == FunBuildInfo::appearing)
        building->second.state = FunBuildInfo::withoutNode;
}

void ImperialScene::finishWork(FunBuildInfo& building, bool isNew, bool ended)
{
    const int key = building.itemId;
    auto* buildings = FunBuildController::getInstance();
    buildings->completeUpOrCreate(key, isNew);
    if (key == 0)
        return;
    if (isNew)
        onOpenBuildEnd(key);
    onUpgradeNewBuild(key);
    onResetBuild(key);
    // Work that the clock ended in endInTime goes through startFinish. If the state was set
    // elsewhere, the queue is closed by its id and the building's work info is cleared instead.
    if (ended)
    {
        buildings->startFinish(key);
        return;
    }
    auto* queues = QueueController::getInstance();
    queues->startFinishQueue(queues->getQueueQidByKey(CCCommonUtils::format("%d", key)), false);
    buildings->clearUpBuildingInfo(key);
}

void ImperialScene::showState(const FunBuildInfo& building)
{
    const int key = building.itemId;
    const int type = key / 1000;
    const bool isIdle = building.state == FunBuildInfo::idle;
    FunBuild* node = nodeOf(key);
    if (!node)
        return;
    // Resource buildings check their increase in any state, but the other two calls wait until
    // they are idle. The talkative ones show their state during an upgrade as well.
    if (isOneOf(resourceTypes, type))
    {
        if (isIdle)
        {
            node->canShowState();
            node->canPlayAttackAni();
        }
        node->checkIncreasedStatus();
    }
    else if (isOneOf(talkative, type) && (isIdle || building.state == FunBuildInfo::upgrading))
    {
        node->canShowState();
    }
}

bool ImperialScene::settle(FunBuildInfo& building)
{
    const int key = building.itemId;
    auto* buildings = FunBuildController::getInstance();
    showState(building);
    bool isGone = false;
    switch (building.state)
    {
    case FunBuildInfo::demolished:
        // If completeDestroy fails, the entry and its node stay and only the work info is cleared.
        isGone = buildings->completeDestroy(key);
        if (isGone)
            buildings->startFinish(key);
        else
            buildings->clearUpBuildingInfo(key);
        break;
    case FunBuildInfo::constructionUnknown:
    case FunBuildInfo::constructionCancelled:
        isGone = true;
        break;
    case FunBuildInfo::workUnknown:
    case FunBuildInfo::refreshed:
    case FunBuildInfo::workCancelled:
    {
        // Read before the next line overwrites the state.
        const bool refreshesOutput = building.state != FunBuildInfo::workUnknown;
        building.state = FunBuildInfo::idle;
        if (FunBuild* node = nodeOf(key))
            node->setTime(0, refreshesOutput);
        break;
    }
    default:
        break;
    }
    if (isGone)
    {
        FunBuild* standing = buildingAt(key % 1000);
        // The slot is emptied only if it holds nothing usable or still this very building. If
        // another has taken it in the meantime, just the old entry goes.
        if (!standing || !standing->getBuildInfo() || standing == nodeOf(key)) // else it is the next one
        {
            clearSlot(key % 1000);
            placeTile(key % 1000);
        }
        GlobalData::shared()->buildingMap.erase(key);
        return true;
    }
    // The flag works once: the castle is redrawn and the flag taken back, so the next frame does
    // not repeat it.
    if (SceneController::getInstance()->getMaincityCustom() && FunBuildController::isOfType(key, mainCity))
    {
        onUpgradeNewBuild(key);
        SceneController::getInstance()->setMaincityCustom(false);
    }
    return false;
}

void ImperialScene::checkSoldierState()
{
    const bool golden = CCCommonUtils::hasSpeedEffect(ToolInfo::soldierLookStatus);
    // This runs each frame, so the comparison keeps the shader from being set and the notice from
    // being posted while nothing changes.
    if (golden == getSoldierIsGolden())
        return;
    setBuffEff101(nullptr);
    post(updateSoldierEffect);
}
