/*
 * Runs the places where jobs wait behind the one in the making, which the base class handles. The
 * capacity counts that job too, so place n is open when n is less than the capacity. Setup locks
 * the remaining places; later the queue's list of ids decides what the open ones show, and a
 * visible cancel button marks a place as taken. Notices open more places or bring up the buy
 * panel, and closing after a request to buy leads back to the screen that made it.
 */
#include "view/popup/store/ToolCreateView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCThreadManager.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/popup/equipment/EquipmentBagView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

static std::vector<std::string> jobsOf(const std::string& allId)
{
    return CCCommonUtils::splitString(allId, ";");
}

ToolCreateView* ToolCreateView::create()
{
    // The cast picks the init without arguments, because the header's using declaration brings in
    // the base class's overloads beside it.
    return createWith<ToolCreateView>(static_cast<bool (ToolCreateView::*)()>(&ToolCreateView::init));
}

bool ToolCreateView::init()
{
    constexpr int lightInTheMiddle = 2;
    ArcPopupBaseView::init(lightInTheMiddle);
    useSheets(this, {4, 11});
    load("ToolCreateView");
    if (m_buildKey == 0)
        return false;
    // previewBehindJob takes a visible cancel button for a waiting job, and showWaiting leaves the
    // buttons alone when the queue is empty, so they start hidden.
    for (const Place& place : m_places)
        place.cancelBtn->setVisible(false);
    showJob();
    // With a capacity of 3 this locks places 5, 4 and 3 and leaves 1 and 2 open. The lower bound
    // of 1 keeps the index from falling below zero when the capacity is 0.
    for (int number = placeCount; number >= std::max(capacity(), 1); --number)
    {
        Place& place = m_places[number - 1];
        place.isOpen = false;
        place.cancelBtn->setVisible(false);
        place.content->removeAllChildren();
        place.content->addChild(CCLoadSprite::createSprite("iron_lock.png"));
    }
    onEnterFrame(0);
    m_buyTouchNode->setVisible(false);

    observeOnStage(this, ToolController::workshopPlaceAdded, &ToolCreateView::updateLockCell);
    observeOnStage(this, wantedForMaterial, &ToolCreateView::setViewByMate);
    observeOnStage(this, "setViewByEquip", &ToolCreateView::setViewByEquip);
    return true;
}

bool ToolCreateView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    if (MaterialRingView::onAssignCCBMemberVariable(target, name, node))
        return true;
    return bindMembers(this, target, name, node)
        .asFamily("m_waitNode", m_places, &Place::node)
        .asFamily("m_waitInNode", m_places, &Place::content)
        .asFamily("m_cancelBtn", m_places, &Place::cancelBtn)
        .MEMBERS(m_buyTouchNode, m_buyBg, m_buySprNode, m_price, m_buyBtn, m_queueNode, m_boxBtn);
}

ControlHandler ToolCreateView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBuyBtnClick", &ToolCreateView::onBuyBtnClick)
        .does("onBoxBtnClick", &ToolCreateView::onBoxBtnClick)
        .does("onCancelBtn1Click", &ToolCreateView::onCancelBtnClick<1>)
        .does("onCancelBtn2Click", &ToolCreateView::onCancelBtnClick<2>)
        .does("onCancelBtn3Click", &ToolCreateView::onCancelBtnClick<3>)
        .does("onCancelBtn4Click", &ToolCreateView::onCancelBtnClick<4>)
        .does("onCancelBtn5Click", &ToolCreateView::onCancelBtnClick<5>);
}

// A set m_buyItemId means that one of the two notices asked for a material; otherwise the workshop
// just closes.
void ToolCreateView::onExit()
{
    MaterialRingView::onExit();
    // Later: the popups are being closed just now.
    if (m_buyItemId != 0)
        CCThreadManager::getInstance()->runInMainThread(this, &ToolCreateView::returnToOpener);
}

// The jobs that wait

int ToolCreateView::capacity() const
{
    return player().materialBackup;
}

bool ToolCreateView::isOverQueue(Touch* touch) const
{
    return isTouchInside(m_queueNode, touch) || isTouchInside(m_make2Node, touch);
}

/** The first id is that of the job in the making. */
void ToolCreateView::showWaiting(const QueueInfo& queue)
{
    if (queue.allId.empty())
        return;
    // With a capacity of 5, "21;22;23" puts 22 on place 1 and 23 on place 2, empties 3 and 4, and
    // leaves place 5 its lock.
    const std::vector<std::string> jobs = jobsOf(queue.allId);
    for (int number = 1; number <= placeCount; ++number)
    {
        const Place& place = m_places[number - 1];
        if (number < static_cast<int>(jobs.size()))
        {
            replaceContent(place.content, createPicture(wholeOf(jobs[number])));
            place.cancelBtn->setVisible(true);
        }
        else if (number < capacity())
        {
            place.content->removeAllChildren();
            place.cancelBtn->setVisible(false);
        }
    }
}

void ToolCreateView::previewBehindJob(bool over)
{
    // The first place without a visible cancel button is where the next job would go. A locked
    // place has none either, so isOpen is tested too: when the open places are full, nothing is
    // drawn.
    const auto* place =
        std::ranges::find_if(m_places, [](const Place& each) { return !each.cancelBtn->isVisible(); });
    if (m_dragIcon.empty() || place == std::end(m_places) || !place->isOpen)
        return;
    if (over)
        replaceContent(place->content, CCCommonUtils::createGraySprite(m_dragIcon));
    else
        place->content->removeAllChildren();
}

void ToolCreateView::orderBehindJob(int itemId)
{
    auto* queues = QueueController::getInstance();
    const QueueInfo* queue = QueueController::getQueue(queues->getMinTimeQidByType(QueueInfo::materials));
    if (!queue || queue->allId.empty())
        return;
    // Both sides count the job in the making. With a capacity of 3, two jobs let the new one be
    // started here, while three hand it to the base class.
    if (static_cast<int>(jobsOf(queue->allId).size()) < capacity())
        ToolController::getInstance()->startMakeTool(itemId);
    else
        MaterialRingView::orderBehindJob(itemId);
}

bool ToolCreateView::tappedBeside(Touch* touch)
{
    if (isTouchInside(m_boxBtn, touch) || isTouchInside(m_buyTouchNode, touch))
        return true;
    // A tap on a locked place offers the first closed one, whichever was tapped: touching place 5
    // while 3 is closed asks for 3.
    for (const Place& place : m_places)
        if (isTouchInside(place.node, touch))
        {
            if (!place.isOpen)
                openCell();
            return true;
        }
    return false;
}

// The buttons

template <int place>
void ToolCreateView::onCancelBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The place number is also the job's index in the list of ids, where 0 is the job in the
    // making.
    ToolController::getInstance()->cancelMakeTool(place);
}

void ToolCreateView::onBoxBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    playClose();
    openPanel(EquipmentBagView::create(true));
}
