/*
 * Shows how long the current healing job still takes, as a bar, a clock and a price in gold, and
 * lets the player finish it for that price. updateInfo copies the queue's state into members and
 * showTimeLeft draws from them, so the two run in that order, on each entrance and on each tick.
 * The tick closes the view once nothing is left.
 */
#include "view/popup/army/HealthingView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "view/popup/buildings/BuildingTitle.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

// Gives noQueue when nothing is being healed. The id is asked for again on a click, to see whether
// the job on show is still the current one.
static int busyHealingQueue()
{
    return QueueController::getInstance()->getMinTimeQidByType(QueueInfo::healing);
}

HealthingView* HealthingView::create(int buildKey)
{
    return createWith<HealthingView>(&HealthingView::init, buildKey);
}

bool HealthingView::init(int buildKey)
{
    PopupBaseView::init();
    loadLayout(this, "HealthingView");
    const int extra = static_cast<int>(getExtendHeight());
    changeBGMaxHeight(m_buildBG);
    // The content moves up by half the extra height and the button down by all of it: with 200
    // more, by 100 and 200. The halving is done in whole numbers, so 101 gives 50.
    m_mainNode->moveBy(0, static_cast<float>(extra / 2));
    m_btnNode->moveBy(0, -static_cast<float>(extra));
    m_msgLabel->setString(localText("102199"));
    m_btnMsgLabel->setString(localText("104903"));
    setTitleName(buildingTitle(FunBuildController::getInstance()->getFunbuildById(buildKey)));
    tickOnStage(this, &HealthingView::onEnterFrame);
    return true;
}

bool HealthingView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_buildBG, m_mainNode, m_btnNode, m_msgLabel, m_timeBar, m_timeLabel, m_instantBtn,
                 m_btnMsgLabel, m_inBtnGoldNum);
}

ControlHandler HealthingView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onInstantClick", &HealthingView::onInstantClick);
}

/** The count stands still behind the gold store, so each entrance reads the job. */
void HealthingView::onEnter()
{
    PopupBaseView::onEnter();
    updateInfo();
    showTimeLeft();
}

void HealthingView::updateInfo()
{
    m_qid = busyHealingQueue();
    // Cleared first, so that without a job the time left is 0 and the next tick closes the view.
    m_remaining = 0;
    if (m_qid == QueueController::noQueue)
        return;
    // at() throws for an unknown id, so the id must be one that is in the map; noQueue has been
    // ruled out above.
    const QueueInfo& queue = GlobalData::shared()->queueMap.at(m_qid);
    // A job past its end would give a negative number, which must not reach the bar, the clock or
    // the price.
    m_remaining = std::max(secondsLeft(queue), 0);
    m_total = static_cast<int>(queue.updateTime - queue.startTime);
}

void HealthingView::showTimeLeft()
{
    // The divisor is at least 1, because m_total is 0 for a job without length. The division is
    // done in double, as whole numbers would cut the share down to 0.
    const auto share = static_cast<float>(static_cast<double>(m_remaining) / std::max(m_total, 1));
    // The bar shows the part that is done: 30 of 120 seconds left is a share of 0.25 and a scale
    // of 0.75. The limit of 1 keeps the scale from going below 0.
    m_timeBar->setScaleX(1 - std::min(share, 1.f));
    m_timeLabel->setString(CC_SECTOA(m_remaining));
    // Kept in a member so that a click offers the same price as the one on the button.
    m_goldPrice = CCCommonUtils::getGoldByTime(m_remaining);
    m_inBtnGoldNum->setString(CC_ITOA(m_goldPrice));
}

void HealthingView::onEnterFrame(float /*seconds*/)
{
    updateInfo(); // an ally's help shortens it
    showTimeLeft();
    if (m_remaining == 0)
        closeSelf();
}

void HealthingView::onInstantClick(RefObject* /*sender*/, unsigned /*event*/)
{
    constexpr int fromTheHospital = 3;
    // The alliance's help may have ended the job ahead of the count.
    const bool goesOn = m_qid != QueueController::noQueue && m_qid == busyHealingQueue();
    // The queue is only looked up when the job still goes on, so an outdated id does not get to
    // at(). If endForGold returns false the view stays open; if the job is over already, it closes
    // without spending gold.
    if (!goesOn || QueueController::getInstance()->endForGold(GlobalData::shared()->queueMap.at(m_qid),
                                                              m_goldPrice, fromTheHospital))
        closeSelf();
}
