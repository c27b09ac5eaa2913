/*
 * Shows the progress of work on a building, or a harvest sign when there is no work and the store
 * is full. init() looks for the building's queue, and m_qid then decides what the tick does: with
 * a queue it shows the time left and offers the free finish, without one it watches the store.
 * onCheckTime() can bring in a queue later, which turns a bubble that watched the store into one
 * that counts down.
 */
#include "scene/dragon/DragonBuildState.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "controller/DragonBuildingController.h"
#include "controller/FunBuildController.h"
#include "controller/QueueController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "view/shapes/OnStage.h"

using Valley = DragonBuildingController;

DragonBuildState* DragonBuildState::create(int buildKey)
{
    return createWith<DragonBuildState>(&DragonBuildState::init, buildKey);
}

int DragonBuildState::findQueue() const
{
    // Asks with the building's key, so that work on a neighbour is not taken for its own.
    return QueueController::getInstance()->getMinTimeQidByType(m_queueType, std::to_string(m_buildingKey));
}

bool DragonBuildState::init(int buildKey)
{
    m_buildingKey = buildKey;
    m_queueType = QueueInfo::valleyBuilding;
    m_qid = findQueue();
    const FunBuildInfo& building = Valley::getInstance()->getFunbuildById(buildKey);
    // Seconds until the work ends; negative when that moment has passed.
    m_leftTime = static_cast<int>(building.updateTime - worldTime());
    const bool isUpgrade = building.state == FunBuildInfo::upgrading;

    loadLayout();
    m_msgNode->setVisible(false);
    setIcon(m_iconNode, isUpgrade ? "icon_shengji1.png" : "icon_jianzao.png");
    m_upNode->setVisible(m_qid != noQueue);
    m_freeNode->setPositionY(115);
    m_helpNode->setPositionY(115);
    m_getNode->setPositionY(100);
    // The bars start empty and get their length from the ticks.
    m_bar->setScaleX(0);
    m_bar2->setScaleX(0);
    // One pass by hand, so the bubble is right before the first tick.
    onEnterFrame(0);
    tickOnStage(this, &DragonBuildState::onEnterFrame);
    observeOnStage(this, FunBuildController::checkTime, &DragonBuildState::onCheckTime);
    return true;
}

void DragonBuildState::onPlayCanRec(int offer)
{
    BuildBubble::onPlayCanRec(offer == finish ? nothing : offer);
}

void DragonBuildState::onEnterFrame(float /*seconds*/)
{
    if (m_qid == noQueue)
    {
        showFullStore();
        return;
    }
    // A negative time is no countdown: the nodes stay as they are until onCheckTime() sets a new
    // one.
    if (m_leftTime < 0)
        return;
    QueueInfo* job = queue();
    if (job)
    {
        showTimeLeft(*job);
        // The limit itself counts: with a free time of 300 seconds, 300 left is offered and 301 is
        // not.
        offerFreeFinish(m_leftTime <= GlobalData::shared()->freeSpeedUpTime);
        if (!job->canHelp)
            m_helpNode->setVisible(false);
    }
    // Past this point the work is over, either because the queue has gone or because the time has
    // run out.
    if (job && m_leftTime > 0)
        return;
    // The queue may go with time still on the clock, so the rest is dropped here.
    m_leftTime = 0;
    m_upNode->setVisible(false);
    m_freeTouchNode->removeAllChildren();
    m_freeNode->setVisible(false);
    m_helpNode->setVisible(false);
}

/** Once for each harvest. */
void DragonBuildState::showFullStore()
{
    // The flag keeps the sign from being set up again with each tick. onGetBtnClick() raises it
    // once the store has been emptied.
    if (!m_canShowOutput || !Valley::getInstance()->isFullOutPut(m_buildingKey))
        return;
    m_canShowOutput = false;
    constexpr int dragonFood = 20;
    setIcon(m_getIconNode, CCCommonUtils::getResourceIconByType(dragonFood));
    m_getNode->setVisible(true);
}

/** The server has answered: now the times are known. */
void DragonBuildState::onCheckTime(RefObject* key)
{
    // The notice reaches the bubble of each building; those meant for others are dropped.
    if (numberIn(key, -1) != m_buildingKey)
        return;
    // The queue may have been created after init(), so the id is looked up anew.
    m_qid = findQueue();
    const QueueInfo* job = queue();
    if (!job || wholeOf(job->key) != m_buildingKey)
        return;
    m_upNode->setVisible(true);
    // The whole length of the work, against which the time left is measured: begun at 1000 and due
    // at 1600 gives 600.
    m_sumTime = static_cast<int>(job->updateTime - job->startTime);
    m_leftTime = secondsLeft(*job);
}

void DragonBuildState::onFreeBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // A refusal is logged and changes nothing in the bubble.
    if (!Valley::getInstance()->costCD(m_buildingKey, "", 0))
        LOG_INFO("the work on %d can't be ended now", m_buildingKey);
}

void DragonBuildState::onGetBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!isGetNodeDisplay())
        return;
    Valley* valley = Valley::getInstance();
    valley->startGetFunBuildProduct(m_buildingKey, Valley::dragonFood);
    // Asked after the harvest has started. Before it the store would still be full, and the sign
    // would stay off for good.
    m_canShowOutput = !valley->isFullOutPut(m_buildingKey); // a refusal fills it again
    tellGuide("BU_", m_buildingKey / 1000, "_collect");
    m_getNode->stopAllActions();
    m_getNode->setVisible(false);
}
