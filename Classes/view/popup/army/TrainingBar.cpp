/*
 * Drives the foot of a training layout, which shows either the ordering buttons or the running
 * batch. `bind` and the loading of the layout come first, because `setUp` writes to the bound
 * labels straight away. `setUp` looks up the building's batch and keeps its id in `m_qid`, on
 * which `update` then depends. Each call of `update` redraws the time, gold price and bar, until
 * no time is left and the buttons take the batch's place.
 */
#include "view/popup/army/TrainingBar.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "model/QueueInfo.h"
#include "view/popup/army/TrainingBuilding.h"
#include "view/popup/queues/JobTime.h"
#include "view/shapes/ClippedBar.h"

// The width of the clip at full progress. `update` multiplies it by the part done: 0.5 gives 171.
static constexpr float barWidth = 342;

TrainingBar::TrainingBar() : m_qid(QueueController::noQueue) {}

TrainingBar::~TrainingBar() = default;

MemberBindings& TrainingBar::bind(MemberBindings& bindings)
{
    return bindings.MEMBERS(m_bottomNode, m_immediateBtn, m_trainBtn, m_btnTitle1, m_btnUseGoldTxt, m_timeTxt,
                            m_cdBarNode, m_nameText, m_progrossBar, m_clearCDBtn, m_cdBtnTxt, m_cdGoldTxt);
}

void TrainingBar::setUp(const TrainingBuilding& building)
{
    m_btnTitle1->setString(localText(building.isFort() ? "102128" : "102132"));
    CCCommonUtils::setButtonTitle(m_trainBtn, localText(building.isFort() ? "102126" : "102131"));
    m_cdBtnTxt->setString(localText("104903"));
    if (m_progrossBar)
        m_clipNode = clipBar(m_progrossBar);
    showBottomNodes(false); // until a kind is shown that can be trained
    // Set before `showCDNodes`, since `isBusy` reads it.
    m_qid = building.busyQid();
    showCDNodes(isBusy());
    if (const QueueInfo* queue = QueueController::getQueue(m_qid))
        m_nameText->setString(
            CCCommonUtils::getNameById(std::to_string(QueueController::getItemId(queue->key))));
}

// Ordering

void TrainingBar::showBottomNodes(bool visible)
{
    m_bottomNode->setVisible(visible);
}

void TrainingBar::showTrainBtnsEnabled(bool enabled)
{
    m_immediateBtn->setEnabled(enabled);
    m_trainBtn->setEnabled(enabled);
}

void TrainingBar::setTrainTime(int seconds)
{
    m_timeTxt->setString(CCCommonUtils::timeLeftToCountDown(seconds));
}

void TrainingBar::setImeCostGold(int gold)
{
    m_btnUseGoldTxt->setString(CC_ITOA(gold));
}

// The batch

bool TrainingBar::isBusy() const
{
    return m_qid != QueueController::noQueue;
}

void TrainingBar::showCDNodes(bool visible)
{
    m_cdBarNode->setVisible(visible);
}

bool TrainingBar::update(CCLabelQJ* timeLabel)
{
    if (!isBusy())
        return false;
    // A queue that is gone is replaced by a default `JobTime`, so the lines below need no null
    // test.
    QueueInfo* queue = QueueController::getQueue(m_qid);
    const JobTime time = queue ? JobTime::of(*queue) : JobTime();
    // Kept as well as shown: `ClearCD` pays this very figure.
    m_cdGold = CCCommonUtils::getGoldByTime(time.left);
    m_cdGoldTxt->setString(CC_ITOA(m_cdGold));
    if (timeLabel)
        timeLabel->setString(CC_SECTOA(time.left));
    if (m_clipNode)
        m_clipNode->setContentSize({barWidth * time.done(), m_progrossBar->getContentSize().height});
    if (time.left > 0)
        return false;
    // Forgetting the id makes the next call return at the top, so the end of a batch is reported
    // once.
    m_qid = QueueController::noQueue;
    showCDNodes(false);
    showBottomNodes(true);
    return true;
}

void TrainingBar::ClearCD(int qid) const
{
    // When the job is gone there is nothing to pay for, and the popups close all the same. They
    // stay open when `endForGold` returns false.
    const QueueInfo* job = QueueController::getQueue(qid);
    if (job && !QueueController::getInstance()->endForGold(*job, m_cdGold, speedUpKind))
        return;
    PopupViewController::getInstance()->removeAllPopupView();
}
