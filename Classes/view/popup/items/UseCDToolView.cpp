/*
 * Lists the items that shorten a queue, a march or a training, or the items of one kind, and shows
 * the time left as a bar and a text. The view reads the time on each tick, closes the popups when
 * a queue or march is over, and posts refreshToolData when the time left calls for a different
 * list. Its rows carry the same key and job id: a tap uses the item, or buys it first, after which
 * onBought uses it. speedUpQueue passes the order to the controller for the queue's type, while
 * marches go through WorldMapView.
 */
#include "view/popup/items/UseCDToolView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/GiveBack.h"
#include "controller/AllianceManager.h"
#include "controller/ArmyController.h"
#include "controller/FreeBuffController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/ScienceController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/EffectId.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "model/TrainInfo.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

namespace
{
/** Null for the jobs that are no queue. */
const QueueInfo* queueOf(int qid)
{
    const bool isQueue = qid != UseCDToolView::march && qid != UseCDToolView::itemKind &&
                         qid != UseCDToolView::generalTraining;
    return isQueue ? QueueController::getQueue(qid) : nullptr;
}

// Parameter 3 holds the seconds. An item without it counts as saving 0 and so cannot end a job
// that still has time left.
int secondsSavedBy(const ToolInfo& tool)
{
    const auto seconds = tool.paras.find(3);
    return seconds == tool.paras.end() ? 0 : wholeOf(seconds->second);
}

// A demolition has its own time, without the bonus. Other work is divided by 1 plus a hundredth of
// the speed effect: 1000 seconds at an effect of 100 become 500.
int timeOfWorkOn(const FunBuildInfo& building)
{
    if (building.state == FunBuildInfo::demolishing)
        return building.destroyTime;
    return static_cast<int>(static_cast<float>(building.time) /
                            (1 + CCCommonUtils::getEffectValueByNum(EffectId::buildSpeed) / 100));
}

bool isOfWorkshop(const QueueInfo& queue)
{
    return queue.type == QueueInfo::forging || queue.type == QueueInfo::materials;
}

// Guards useOnQueue and onBought, so that speedUpQueue is not called for a queue type that none of
// its branches is meant for.
bool takesItems(const QueueInfo& queue)
{
    static constexpr int types[] = {QueueInfo::building, QueueInfo::infantry, QueueInfo::traps,
                                    QueueInfo::healing,  QueueInfo::research, QueueInfo::cavalry,
                                    QueueInfo::archers,  QueueInfo::chariots};
    return isOfWorkshop(queue) || std::ranges::count(types, queue.type) > 0;
}

/** False when the queue's controller has refused, and told the player why. */
bool speedUpQueue(const QueueInfo& queue, const std::string& key, int itemId)
{
    constexpr int fromTheWorkshop = 5;
    const std::string item = itemId == UseToolCell::freeRow ? "" : std::to_string(itemId);
    // Queues of the workshop are named by their queue id, the others below by the key read as a
    // number.
    if (isOfWorkshop(queue))
    {
        if (!item.empty())
        {
            // Of the branches here this one alone lowers the count itself. It does not check the
            // stock, so the caller must make sure that one is held.
            ToolInfo& tool = toolOf(itemId);
            tool.setCNT(tool.getCNT() - 1);
        }
        QueueController::getInstance()->startCCDQueue(queue.qid, item, false, 0, "", fromTheWorkshop, "", 0);
        return true;
    }
    if (queue.type == QueueInfo::building)
        return FunBuildController::getInstance()->costCD(wholeOf(key), item, 0, 0);
    if (queue.type == QueueInfo::research)
        return ScienceController::getInstance()->costCD(wholeOf(key), item);
    // Infantry, traps, healing, cavalry, archers and chariots arrive here, since takesItems has
    // sorted out other types beforehand.
    return ArmyController::getInstance()->costCD(wholeOf(key), item);
}

// Says when marchOrder names the team instead of the single march: useOnMarch asks for it only on
// the way out, onBought in any state.
enum class AsRally
{
    whileOutbound,
    always
};

/** A rally is sped up as a whole. */
ValueDict* marchOrder(const std::string& uuid, const ToolInfo& tool, AsRally when)
{
    // May be null for a march the map does not know; the order then names the uuid that was passed
    // in.
    const MarchInfo* march = WorldController::getInstance()->findMarch(uuid);
    const bool isRally = march && march->marchType == MarchMethodType::rally && !march->team.empty() &&
                         (when == AsRally::always || march->stateType == MarchState::outbound);
    ValueDict* order = ValueDict::create();
    order->set("marchId", isRally ? march->team : uuid);
    order->set("itemId", tool.uuid);
    order->set(takenItem, tool.itemId);
    return order;
}

void useAndGoBack(int itemId)
{
    ToolController::getInstance()->useTool(itemId, 1, true, false, false);
    PopupViewController::getInstance()->goBackPopupView();
}
} // namespace

// The view

UseCDToolView* UseCDToolView::create(const std::string& key, int qid, bool isRally, double startTime,
                                     double endTime)
{
    return createWith<UseCDToolView>(&UseCDToolView::init, key, qid, isRally, startTime, endTime);
}

bool UseCDToolView::init(const std::string& key, int qid, bool isRally, double startTime, double endTime)
{
    constexpr int sheet = 1000;
    PopupBaseView::init();
    setIsHDPanel(true);
    // Loaded before the layout is read. The clean function passes false for the same sheet, so the
    // two calls must stay a pair.
    CCLoadSprite::doResourceByGeneralIndex(sheet, true);
    setCleanFunction(
        []
        {
            CCLoadSprite::releaseDynamicResourceByType(CCLoadSpriteType::goods);
            CCLoadSprite::doResourceByGeneralIndex(sheet, false);
        });
    m_key = key;
    m_qid = qid;
    m_isRally = isRally;
    m_startTime = startTime;
    m_endTime = endTime;
    // Keeps the state in which the march was found. readTimeLeft compares it later, and a
    // different state ends the job.
    if (const MarchInfo* info = WorldController::getInstance()->findMarch(key); info && qid == march)
        m_way = info->stateType;
    fitToWindow(CCBLoadFile("UseCDToolView", this, this));

    // Without a running time the bar is hidden and the list gets its room. This comes before the
    // table is made from m_infoList.
    if (qid == itemKind)
    {
        m_progressBarNode->setVisible(false);
        m_infoList->growBy(0, byScreen(50, 100));
    }
    setTitleName(localText("104903"));
    // The table asks these functions for its length and rows, so a change of m_itemIds shows only
    // after a reload, as refreashData does it.
    m_table = ListView::in(
        m_infoList, byScreen(Size(610, 160), Size(1476, 290)), [this] { return m_itemIds.size(); },
        [this](int i) { return m_table->cell<UseToolCell>(m_itemIds[i], m_key, m_qid); });
    m_table->setTouchPriority(3);
    updateInfo();

    tickOnStage(this, &UseCDToolView::onEnterFrame);
    observeOnStage(this, ToolController::refreshToolData, &UseCDToolView::refreashData);
    observeOnStage(this, AllianceManager::arrivalChange, &UseCDToolView::updateArriveTime);
    return true;
}

void UseCDToolView::fitToWindow(const Node* root)
{
    // On a large screen the view takes the whole window and nothing is stretched.
    if (isHD())
        return setContentSize(Director::shared()->getWinSize());
    if (root)
        setContentSize(root->getContentSize());
    growDownward(m_infoList, stretchBG(m_buildBG));
}

bool UseCDToolView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_nameLabel, m_timeLabel, m_bar, m_buildBG, m_progressBarNode);
}

void UseCDToolView::updateInfo()
{
    m_nameLabel->setString(localText("102159"));
    // The order of these steps matters: showTimeLeft, called from onEnterFrame, needs the total,
    // and listSpeedUps compares the items with the time left that onEnterFrame has just read.
    m_totalTime = getTotalTime();
    onEnterFrame(0);
    refreashData(nullptr);
}

std::string UseCDToolView::getNameStr() const
{
    const QueueInfo* queue = queueOf(m_qid);
    if (!queue)
        return "";
    if (queue->type == QueueInfo::building)
        return localText(FunBuildController::getInstance()->getFunbuildById(wholeOf(m_key)).name);
    static constexpr int named[] = {1, 2, 3, 4, 7, 8, 9, 10};
    // Queue types outside the list above have no name here and give an empty text.
    if (std::ranges::count(named, queue->type) == 0)
        return "";
    // Drops the last two digits of the key: 107003 / 100 gives 1070, whose name is looked up.
    return CCCommonUtils::getNameById(std::to_string(wholeOf(m_key) / 100));
}

// The list

void UseCDToolView::refreashData(RefObject* /*object*/)
{
    // Must start from 0 again, as listSpeedUps only ever raises it. For an item kind it stays 0.
    m_threshold = 0;
    m_itemIds.clear();
    if (m_qid == itemKind)
        listItemsOfKind();
    else
        listSpeedUps();
    m_table->reloadInPlace();
}

void UseCDToolView::listItemsOfKind()
{
    constexpr int specialItems = 1;
    auto* tools = ToolController::getInstance();
    for (const int id : tools->m_typeTools[specialItems])
    {
        ToolInfo& tool = tools->getToolInfoById(id);
        // The key holds the wanted type2 as text. An item that is neither held nor for sale would
        // leave the player nothing to do, so it is left out.
        if (tool.type2 == wholeOf(m_key) && (tool.price > 0 || tool.getCNT() > 0))
            m_itemIds.push_back(id);
    }
}

/** Of the items that end the job, one at most is offered for gold, and none behind one that is held. */
void UseCDToolView::listSpeedUps()
{
    constexpr int forQueues = 1;
    constexpr int forMarches = 2;
    // Put in before the items, so that the free finish of a building is the first row.
    if (const QueueInfo* queue = queueOf(m_qid); queue && queue->type == QueueInfo::building)
        m_itemIds.push_back(UseToolCell::freeRow);

    auto* tools = ToolController::getInstance();
    bool isEndListed = false;
    for (const int id : tools->m_typeTools[ToolInfo::speedUp])
    {
        ToolInfo& tool = tools->getToolInfoById(id);
        if (tool.type2 != (m_qid == march ? forMarches : forQueues))
            continue;
        const int saved = secondsSavedBy(tool);
        // With 500 seconds left, an item of 300 does not end the job, while one of 600 does.
        const bool endsJob = saved >= m_timeLeft;
        // Held items pass in any case; others need a price. With 500 seconds left and items of
        // 300, 600 and 3600 in this order, all for sale and none held, the first two are listed
        // and the third is skipped. The outcome depends on the order in m_typeTools, which is not
        // sorted here.
        if (tool.getCNT() <= 0 && (tool.price <= 0 || (endsJob && isEndListed)))
            continue;
        m_itemIds.push_back(id);
        if (endsJob)
            isEndListed = true;
        else
            m_threshold = std::max(m_threshold, saved);
    }
}

// The time

int UseCDToolView::getTotalTime() const
{
    if (m_qid == itemKind)
        return 0;
    if (m_qid == march)
    {
        // Rally times are already in seconds, whereas those of a MarchInfo below are in
        // milliseconds and need the division by 1000.
        if (m_isRally)
            return static_cast<int>(m_endTime - m_startTime);
        const MarchInfo* info = WorldController::getInstance()->findMarch(m_key);
        return info ? static_cast<int>((info->endTime - info->startTime) / 1000) : 0;
    }
    int total = 0;
    if (const QueueInfo* queue = queueOf(m_qid))
        total = queue->type == QueueInfo::building
                    ? timeOfWorkOn(FunBuildController::getInstance()->getFunbuildById(wholeOf(m_key)))
                    : static_cast<int>(queue->updateTime - queue->startTime);
    // Gives 1 instead of 0, so that the share in showTimeLeft has a usable divisor even if the
    // queue is gone.
    return total == 0 ? 1 : total;
}

void UseCDToolView::onEnterFrame(float /*seconds*/)
{
    if (m_qid == itemKind)
        return;
    // Removing all popups may drop the last other reference to this view, and its members are
    // still read below.
    const CCSafeObject<UseCDToolView> alive = this;
    if (m_qid == generalTraining)
        showTraining();
    else if (readTimeLeft())
        showTimeLeft();
    else
        PopupViewController::getInstance()->removeAllPopupView();
    // With a threshold of 300, the item of 300 ends the job once 300 seconds are left. The post
    // reaches refreashData, which sorts the items anew and finds a smaller threshold, below the
    // time left.
    if (m_threshold >= m_timeLeft)
        post(ToolController::refreshToolData);
}

bool UseCDToolView::readTimeLeft()
{
    const int now = worldTime();
    if (m_qid != march)
    {
        const QueueInfo* queue = queueOf(m_qid);
        m_timeLeft = queue ? static_cast<int>(queue->updateTime - now) : 0;
        // A queue still counts as running at 0 seconds left, while a march below needs more than
        // 0.
        return queue && queue->updateTime >= now;
    }
    auto* world = WorldController::getInstance();
    // The end comes from create or from a later arrival notice and is in seconds, like now.
    if (m_isRally)
        m_timeLeft = static_cast<int>(m_endTime - now);
    // Who turns round at his target has arrived, too: the way home is another march to pay for.
    else if (const MarchInfo* info = world->findMarch(m_key);
             info && info->stateType != MarchState::staying && info->stateType == m_way)
        m_timeLeft = static_cast<int>(std::max(info->endTime - world->getTime(), 0.0) / 1000);
    else
        m_timeLeft = 0;
    return m_timeLeft > 0;
}

void UseCDToolView::showTimeLeft()
{
    const float left = m_totalTime > 0 ? static_cast<float>(m_timeLeft) / static_cast<float>(m_totalTime) : 1;
    // The bar grows as time passes: 300 of 1200 seconds left gives a scale of 0.75. The limit of 1
    // keeps the scale from going negative when more time is left than the total says.
    m_bar->setScaleX(1 - std::min(left, 1.f));
    m_timeLabel->setString(CC_SECTOA(m_timeLeft));
}

void UseCDToolView::showTraining()
{
    constexpr int unknownTime = 1000000;
    // This bar and the long time stand for a training that is not in the map or has no time left;
    // showTimeLeft overwrites both otherwise. Unlike a queue or a march, a finished training does
    // not close the popups.
    m_bar->setScaleX(0.8f);
    m_timeLabel->setString(CC_SECTOA(unknownTime));
    const auto& trainings = GlobalData::shared()->trainMap;
    const auto training = trainings.find(m_key);
    if (training == trainings.end())
        return;
    m_timeLeft =
        static_cast<int>((training->second->finish - WorldController::getInstance()->getTime()) / 1000);
    if (m_timeLeft > 0)
        showTimeLeft();
}

/** It is told of every member of the rally. */
void UseCDToolView::updateArriveTime(RefObject* params)
{
    const CCSafeObject<ValueDict> arrival = CCCommonUtils::castDict(params);
    if (!arrival || arrival->getText("uuid") != m_key)
        return;
    // The next tick reads the new end. The total stays as it was until updateInfo runs again.
    m_endTime = worldTimeIn(arrival, "et");
}

// A row

UseToolCell* UseToolCell::create(int itemId, const std::string& key, int qid)
{
    return createWith<UseToolCell>(&UseToolCell::init, itemId, key, qid);
}

bool UseToolCell::init(int itemId, const std::string& key, int qid)
{
    loadLayout("UseToolCell");
    setData(itemId, key, qid);
    // Runs for all rows, but onEnterFrame returns at once unless the row is the free one.
    tickOnStage(this, &UseToolCell::onEnterFrame);
    return true;
}

ControlHandler UseToolCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickUseBtn", &UseToolCell::onClickUseBtn)
        .does("onClickBuyBtn", &UseToolCell::onClickBuyBtn);
}

void UseToolCell::setData(int itemId, const std::string& key, int qid)
{
    reset(itemId);
    m_key = key;
    m_qid = qid;
    if (itemId == freeRow)
        showFreeRow();
    else
        showItem(80);
}

void UseToolCell::showFreeRow()
{
    m_numLabel->setString("");
    m_nameLabel->setString(localText("103669"));
    m_des2Label->setString(localText("103671"));
    m_picNode->addChild(CCLoadSprite::createSprite("free_icon.png"));
    showBuyArea(false);
    CCCommonUtils::setButtonTitle(m_useBtn, localText("103672"));
    CCCommonUtils::setButtonSprite(m_useBtn, "btn_green4.png");
    m_useBtn->setVisible(true);

    const int wait = getTimeUntilFree();
    // The button starts enabled only if the wait is already over; otherwise the lock and the
    // countdown are added, and onEnterFrame takes them away later.
    m_useBtn->setEnabled(wait < 0);
    if (wait < 0)
        return m_desLabel->setString("");
    Sprite* lock = CCLoadSprite::createSprite("iron_lock.png");
    lock->setScale(0.5f);
    m_lockNode->addChild(lock);
    m_desLabel->setString(localText("103670", {CC_SECTOA(wait)}));
}

int UseToolCell::getTimeUntilFree() const
{
    const QueueInfo* queue = queueOf(m_qid);
    const int end = queue ? static_cast<int>(queue->updateTime) : 0;
    // With 900 seconds left and 300 seconds that are free, the wait is 600. At 0 or less the
    // remaining time lies within the free span.
    return end - worldTime() - GlobalData::shared()->freeSpeedUpTime;
}

void UseToolCell::onEnterFrame(float /*seconds*/)
{
    if (m_itemId != freeRow)
        return;
    const int wait = getTimeUntilFree();
    // Both conditions must hold for the unlocking: the wait is over and the controller shows the
    // free finish. Until then the countdown is written anew, held at 0 so that no negative time
    // appears.
    if (wait > 0 || !FreeBuffController::getInstance()->getShowFreeBuff())
        return m_desLabel->setString(localText("103670", {CC_SECTOA(std::max(wait, 0))}));
    m_desLabel->setString("");
    m_lockNode->removeAllChildren();
    m_useBtn->setEnabled(true);
}

void UseToolCell::onClickUseBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // Going back closes the popup this row belongs to, and the row's members are still used after
    // that.
    const CCSafeObject<UseToolCell> alive = this;
    choose();
    bool isMarchOrdered = false;
    if (m_qid == UseCDToolView::march)
        isMarchOrdered = useOnMarch();
    else if (m_qid == UseCDToolView::itemKind)
        useAndGoBack(m_itemId);
    else
        useOnQueue();
    offerWhenUsedUp();
    // Comes after offerWhenUsedUp, since waitForMarch looks at which button is visible by then.
    if (isMarchOrdered)
        waitForMarch(m_chosenId);
}

bool UseToolCell::useOnMarch()
{
    ToolInfo& tool = toolOf(m_itemId);
    // With none in stock no order goes out yet. The dialog names the price, and a yes leads
    // through onYes to onBought, which sends the order.
    if (tool.getCNT() <= 0)
    {
        YesNoDialog::show(localText("101320"), VoidCallback::create(this, &UseToolCell::onYes), getPrice());
        return false;
    }
    // Lowered at once, without waiting for the march's new time, so the label and the next tap
    // already see the new count.
    tool.setCNT(tool.getCNT() - 1);
    m_numLabel->setString(CC_ITOA(tool.getCNT()));
    WorldMapView::afterMarchSpeedUp(marchOrder(m_key, tool, AsRally::whileOutbound));
    return true;
}

/** Until the march has its new time, another item would be used for nothing. The command's end takes the
 * sign. */
void UseToolCell::waitForMarch(int itemId)
{
    // The row may have left the stage or show another item by now; a sign put there would block
    // the wrong item.
    if (isRunning() && m_itemId == itemId)
        m_waitInterface.showOn(m_useBtn->isVisible() ? m_useBtn : m_buyBtn);
}

void UseToolCell::useOnQueue()
{
    const QueueInfo* queue = queueOf(m_qid);
    if (!queue || !takesItems(*queue))
        return;
    const int itemId = m_itemId;
    // The free row needs no stock, so it does not count as lacking.
    const bool isLacking = itemId != freeRow && heldOf(itemId) < 1;
    // Must be caught before speedUpQueue, whose workshop branch lowers the count unchecked and
    // returns true. A count of 0 would become -1.
    if (isOfWorkshop(*queue) && isLacking)
    {
        CCCommonUtils::flyText(localText("102198"));
        return onYes();
    }
    if (speedUpQueue(*queue, m_key, itemId))
        PopupViewController::getInstance()->goBackPopupView();
    else if (isLacking) // no purchase helps against another refusal
        onYes();
}

void UseToolCell::onClickBuyBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    choose();
    // A purchase for a march with none in stock is confirmed first; in the other cases it starts
    // at once.
    if (m_qid == UseCDToolView::march && heldOf(m_itemId) < 1)
        askToBuy(VoidCallback::create(this, &UseToolCell::onYes));
    else
        onYes();
}

void UseToolCell::onYes()
{
    // Stays on the button until onBought removes it.
    m_waitInterface.showOn(m_buyBtn);
    buyToUse(1, "UseCDToolView");
}

void UseToolCell::onBought(int itemId, int /*count*/)
{
    // From here on the bought itemId counts, not m_itemId. The queue is looked up again as well,
    // since it may have ended during the purchase; then no speed-up is ordered.
    m_waitInterface.remove();
    if (m_qid == UseCDToolView::march)
    {
        ToolInfo& tool = toolOf(itemId);
        // The purchased item is spent at once on the march, so it leaves the count before the
        // order is sent and the lists are told.
        tool.setCNT(tool.getCNT() - 1);
        WorldMapView::afterMarchSpeedUp(marchOrder(m_key, tool, AsRally::always));
        post(ToolController::toolChange);
        post(ToolController::refreshToolData, itemId);
    }
    else if (m_qid == UseCDToolView::itemKind)
        useAndGoBack(itemId);
    else if (const QueueInfo* queue = queueOf(m_qid); queue && takesItems(*queue))
        speedUpQueue(*queue, m_key, itemId);
    offerWhenUsedUp();
    if (m_qid == UseCDToolView::march)
        waitForMarch(itemId);
}
