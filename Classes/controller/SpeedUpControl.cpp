/*
 * Turns taps on a city building into commands that shorten its work or collect from it.
 * checkShowSpeedUpBar decides whether a tap starts a gesture, doTouchValid sends the command,
 * shows the bar and notes the slot, and doTouchInvalid closes the gesture and holds the building
 * menu back for a moment. The touched slot and the building with open buttons are read from the
 * city scene at each call, and are -1 without that scene. The queue is looked up anew each time as
 * well, so two calls in a row can answer differently. The last part offers stamina items and uses
 * them.
 */
#include "controller/SpeedUpControl.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/OnlyOne.h"
#include "Net/command/BuildingCommands.h"
#include "Net/command/StaminaCommands.h"
#include "controller/FreeBuffController.h"
#include "controller/FunBuildController.h"
#include "controller/GameController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/base/Clock.h"
#include "engine/director/Scheduler.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/QueueInfo.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/items/StaminaInfoView.h"
#include "view/popup/items/UseEneryToolsPopView.h"

#include <algorithm>

static OnlyOne<SpeedUpControl> instance;

static ImperialScene* scene()
{
    return SceneController::getInstance()->getImperialScene();
}

SpeedUpControl* SpeedUpControl::getInstance()
{
    return instance.get([] { return new SpeedUpControl; });
}

void SpeedUpControl::purgeData()
{
    instance.end();
}

// What the finger is on

int SpeedUpControl::getCurTouchBuildId()
{
    return scene() ? scene()->getCurQuickTouchId() : -1;
}

int SpeedUpControl::getLastTouchBuildId()
{
    return scene() ? scene()->getLastTouchBuildId() : -1;
}

int SpeedUpControl::getShowListBuildId()
{
    return scene() ? scene()->getShowListBuildId() : -1;
}

bool SpeedUpControl::invalidTouch()
{
    return getCurTouchBuildId() == -1;
}

bool SpeedUpControl::isResBuildByPos(int pos)
{
    // A building key holds the type in its thousands and the slot in its last two digits: 415003
    // is type 415 in slot 3. The range test needs the four resource types to stay neighbours, with
    // the quarry lowest and the farm highest.
    const int type = FunBuildController::getInstance()->getBuildIdByPos(pos) / 1000;
    return type >= FunBuildController::quarry && type <= FunBuildController::farm;
}

bool SpeedUpControl::clickBuildToGetRes()
{
    const int slot = getCurTouchBuildId();
    return isResBuildByPos(slot) &&
           FunBuildController::getInstance()->getBuildStateByPos(slot) == FunBuildInfo::idle;
}

// Whether a tap counts

bool SpeedUpControl::checkEneryEnough()
{
    // The cost of one tap. Stamina that just equals it is enough.
    const int cost = rowOf("900001")->getInt("cost_enery");
    return WorldController::getInstance()->currentStamina >= cost;
}

int SpeedUpControl::getQidByCurUpBuilding(int* isBuildQueue)
{
    const int buildKey = getShowListBuildId();
    auto* queues = QueueController::getInstance();
    // Construction goes first: its queue is found by the building's key. Only without one is the
    // queue of the type's own work looked up, and the flag then stays 0.
    int qid = queues->getMinTimeQidByType(QueueInfo::building, std::to_string(buildKey));
    const bool isBuilding = qid != QueueController::noQueue;
    if (isBuildQueue)
        *isBuildQueue = isBuilding;
    if (!isBuilding)
        qid = queues->getMinTimeQidByType(CCCommonUtils::getQueueTypeByBuildType(buildKey / 1000));
    // Callers test for -1, so the queue controller's own mark for "none" is translated here.
    return qid == QueueController::noQueue ? -1 : qid;
}

bool SpeedUpControl::chekInFreeTime()
{
    int isBuildQueue = 0;
    const QueueInfo* queue = QueueController::getQueue(getQidByCurUpBuilding(&isBuildQueue));
    // Only construction can be free. A queue that was found by the building's type leaves the flag
    // at 0 and fails here, however short it is.
    return queue && isBuildQueue == 1 &&
           queue->updateTime - queue->startTime <= GlobalData::shared()->freeSpeedUpTime &&
           FreeBuffController::getInstance()->getShowFreeBuff();
}

bool SpeedUpControl::curBuildCanSpeed()
{
    const int buildKey = getShowListBuildId();
    const int slot = getCurTouchBuildId();
    // The finger must be on the very building whose buttons are open: key 415003 fits slot 3 only.
    // The tests for -1 come first because the remainder means nothing without a building.
    if (buildKey == -1 || slot == -1 || buildKey % 100 != slot)
        return false;
    // Without a queue a tap counts only where there is something to collect. With one it counts
    // unless the work can be ended for free.
    return getQidByCurUpBuilding() == -1 ? clickBuildToGetRes() : !chekInFreeTime();
}

double SpeedUpControl::getCurQueueEndTime()
{
    const QueueInfo* queue = QueueController::getQueue(getQidByCurUpBuilding());
    return queue ? queue->updateTime : 0;
}

double SpeedUpControl::getCurQueueStartTime()
{
    const QueueInfo* queue = QueueController::getQueue(getQidByCurUpBuilding());
    return queue ? queue->startTime : 0;
}

// The gesture

bool SpeedUpControl::checkShowSpeedUpBar()
{
    // A refused tap sends nothing and leaves the gesture's state alone. Stamina is tested here and
    // not in doTouchValid, so whoever calls that directly has to ask first.
    if (!curBuildCanSpeed() || !scene() || !scene()->isListShow() || !checkEneryEnough())
        return false;
    doTouchValid();
    return true;
}

void SpeedUpControl::doTouchValid()
{
    sendMSG();
    refreshSpeedBar();
    // Must be set before the notice goes out, because postTouchFunMSG sends this slot along.
    m_touchId = getCurTouchBuildId();
    postTouchFunMSG();
    SoundController::sharedSound()->playEffects("building_speed");
}

void SpeedUpControl::doTouchInvalid()
{
    constexpr float menuPause = 2;
    // Without a running gesture the menu is not held back, so a second call in a row does not
    // lengthen the pause.
    if (m_touchId != -1)
    {
        m_canShowMenuList = false;
        // A pause that still runs begins anew.
        Scheduler::shared()->unschedule(&SpeedUpControl::schduleShowMenuList, this);
        Scheduler::shared()->schedule(&SpeedUpControl::schduleShowMenuList, this, menuPause, 1, menuPause);
    }
    hideSpeedUpBar();
    // Cleared last: the test above needs the slot to know that there was a gesture.
    m_touchId = -1;
}

void SpeedUpControl::schduleShowMenuList(float)
{
    m_canShowMenuList = true;
    // The timer ends with its first call, so no later one can open the menu during the next
    // gesture's pause.
    Scheduler::shared()->unschedule(&SpeedUpControl::schduleShowMenuList, this);
}

void SpeedUpControl::sendMSG()
{
    // refreshSpeedBar asks the same question, so the command and the bar that is shown belong
    // together.
    clickBuildToGetRes() ? sendSpeedUpGetResMSG() : sendSpeedUpMSG();
}

void SpeedUpControl::sendSpeedUpMSG()
{
    const QueueInfo* queue = QueueController::getQueue(getQidByCurUpBuilding());
    if (!queue)
        return;
    const auto& buildings = GlobalData::shared()->buildingMap;
    // The map is keyed by the building's key, so the touched slot has to be searched for among the
    // entries. The key found goes into the command as text.
    const auto building = std::ranges::find_if(buildings, [slot = getCurTouchBuildId()](const auto& entry)
                                               { return entry.second.pos == slot; });
    // The command names both the queue and the building by uuid. If either is missing nothing is
    // sent, and the click time stays that of the tap before.
    if (building == buildings.end() || building->second.uuid.empty() || queue->uuid.empty())
        return;
    (new SpeedUpCommand(queue->uuid, building->second.uuid, std::to_string(building->first)))
        ->sendAndRelease();
    setClickTime();
}

void SpeedUpControl::sendSpeedUpGetResMSG()
{
    auto* city = FunBuildController::getInstance();
    const int slot = getCurTouchBuildId();
    const std::string uuid = city->getBuildUuidByPos(slot);
    const std::string buildKey = city->getBuildItemIdByPos(slot);
    if (uuid.empty() || buildKey.empty())
        return;
    (new ClickResBuildCommand(uuid, buildKey))->sendAndRelease();
    setClickTime();
}

void SpeedUpControl::setClickTime()
{
    // The way through long drops the fraction: 1700.9 is kept as 1700.
    m_clickTime = static_cast<double>(static_cast<long>(Clock::now()));
}

void SpeedUpControl::refreshSpeedBar()
{
    if (!scene())
        return;
    // An idle resource building has no queue to show, so it gets its own display and the queue's
    // bar is left alone.
    if (clickBuildToGetRes())
    {
        scene()->showResSpeedUp();
        scene()->refreshResSpeedUp();
        return;
    }
    scene()->showSpeedUpNode();
    scene()->refreshQueueNode(getQidByCurUpBuilding());
}

void SpeedUpControl::hideSpeedUpBar()
{
    if (!scene())
        return;
    scene()->hideSpeedUpNode();
    // -1 tells the scene that there is no queue to show any more.
    scene()->refreshQueueNode(-1);
}

void SpeedUpControl::postTouchFunMSG()
{
    post(touchBegan, m_touchId);
}

// Stamina

/** The largest stamina item that the player has, or 0. */
static int findStaminaItem()
{
    // The order of the list decides, not the stock's: with no large item and three middle ones the
    // answer is ItemId::stamina. An entry may remain with a count of 0, so finding it is not
    // enough.
    auto& stock = ToolController::getInstance()->m_toolInfos;
    for (const int id : {ItemId::largeStamina, ItemId::stamina, ItemId::smallStamina})
        if (const auto item = stock.find(id); item != stock.end() && item->second.getCNT() >= 1)
            return id;
    return 0;
}

void SpeedUpControl::checkPopUseEnery()
{
    if (GuideController::share()->isInTutorial())
    {
        GuideController::share()->setGuide("");
        return;
    }
    auto* popups = PopupViewController::getInstance();
    // A window that is already open stays the only one, so repeated taps without stamina do not
    // pile up windows.
    if (popups->getCurrentPopupView())
        return;
    // Owned items are offered first. Only a player without any gets the stamina window, and the
    // server is asked for its data before it opens.
    if (findStaminaItem() != 0)
    {
        if (auto* items = UseEneryToolsPopView::create())
            popups->addPopupView(items);
        return;
    }
    (new StaminaInfoCommand)->sendAndRelease();
    if (auto* info = StaminaInfoView::create())
        popups->addPopupView(info);
}

void SpeedUpControl::useEneryCallBack()
{
    // Searched for again instead of being remembered, since the stock may have changed while the
    // window was open.
    const int item = findStaminaItem();
    if (item == 0)
        return;
    // The waiting sign appears only when useTool reports success; otherwise it would cover the
    // screen for no reason.
    if (ToolController::getInstance()->useTool(item, 1, true, false, false))
        GameController::getInstance()->showWaitInterface();
}
