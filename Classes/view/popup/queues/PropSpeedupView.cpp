/*
 * Lets the player spend owned speed-up items on one queue. The item ids, the selected place among
 * them and the stored time left set the largest useful count, and the picker chooses within it. An
 * order passes through useTool, perhaps a question, and sureToUseTool, which checks everything
 * again before it sends. Then the popup either closes or waits for queueTimeUpdate, on which
 * refreshView rebuilds the list. A tick each second draws the progress and closes the popup when
 * the time is up. The list must exist before the marker is placed, and the picker before a count
 * is set.
 */
#include "view/popup/queues/PropSpeedupView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Ext/GUI/CountPicker.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/NumberLists.h"
#include "Ext/ScalarIn.h"
#include "Net/command/QueueCommands.h"
#include "controller/DragonBuildingController.h"
#include "controller/FunBuildController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/popup/dialogs/ConfirmTag.h"
#include "view/popup/dialogs/WaitInterface.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float cellWidth = 150;
constexpr float cellHeight = 155; // of the cells' middle
constexpr float cellHeightAfterUse = 165;
constexpr int building = 7;
constexpr int traps = 5;

int countOf(int itemId)
{
    ToolInfo* tool = findTool(itemId);
    return tool ? tool->getCNT() : 0;
}

bool sortByOrder(int one, int other)
{
    // Both ids must belong to known tools, as the results are used without a check. initDataList
    // takes them straight from the tool map.
    return findTool(one)->orderNum < findTool(other)->orderNum;
}

/** How many items end the work. */
int countFor(float seconds, int secondsPerItem)
{
    // Rounds up, so that a last partial stretch still gets an item: 250 seconds with items of 60
    // give 4.17, hence 5. Overdue work counts as 0 seconds and needs 0 items. The divisor must not
    // be 0; refreshEditBox and useTool check that first.
    return static_cast<int>(std::ceil(std::max(seconds, 0.f) / static_cast<float>(secondsPerItem)));
}
} // namespace

PropSpeedupView* PropSpeedupView::show(int propType, int buildingKey, int qid)
{
    // The class has several init overloads through its using declaration, so the cast names the
    // one that is meant.
    auto* view = createWith<PropSpeedupView>(
        static_cast<bool (PropSpeedupView::*)(int, int, int)>(&PropSpeedupView::init), propType, buildingKey,
        qid);
    if (view)
        openPopup(view);
    return view;
}

bool PropSpeedupView::init(int propType, int buildingKey, int qid)
{
    constexpr int sheet = 2;
    PopupBaseView::init();
    setIsHDPanel(true);
    CCLoadSprite::doResourceByWorldIndex(sheet, true);
    // Undoes the loading above when the popup is cleaned up. The sheet number is a compile-time
    // constant, which is why the lambda can use it without a capture.
    setCleanFunction(
        []
        {
            CCLoadSprite::doResourceByWorldIndex(sheet, false);
            CCLoadSprite::releaseDynamicResourceByType(CCLoadSpriteType::goods);
        });
    if (!CCBLoadFile("PropSpeedupView.ccbi", this, this))
        return false;
    playTimeline("stop");
    setContentSize(Director::shared()->getWinSize());
    m_propType = propType;
    m_buildingKey = buildingKey;
    m_qid = qid;

    static constexpr struct
    {
        int propType;
        const char* title;
    } titles[] = {{3, "102356"}, {4, "102354"},        {traps, "102357"},
                  {6, "102355"}, {building, "102352"}, {8, "102373"}};
    // A kind that is not in the table keeps the title that the layout gave it. The building kind
    // also needs a key that the city or the valley knows.
    for (const auto& [type, title] : titles)
        if (type == propType && (type != building || isInCity() || isInValley()))
            m_lblTitle->setString(localText(title));
    m_lblInfo->setString(localText("102358"));
    // The order matters from here on: refreshEditBox reads the stored time, the item ids, the
    // selection and the picker, and setSelectSpritePosition needs the marker that initDataList
    // makes through showItems.
    m_timeLeft = getTimeLeft();
    initDataList();
    // Draws the bar at once, as the scheduled call comes a second later.
    updateProgressBar(0);
    initSliderBar();
    m_selected = 0;
    refreshEditBox();
    setSelectSpritePosition();
    // Items that were used before it was opened again may be enough.
    if (const QueueInfo* queue = getQueue(); queue && QueueCCDCommand::isUnderWay(queue->uuid))
        waitForNewTime();
    schedule(&PropSpeedupView::updateProgressBar, 1);
    setModelLayerTouchCallback(
        [this](Touch* touch)
        {
            if (!isTouchInside(m_sprBG, touch))
                closeSelf();
        });
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, QueueController::queueRemove, &PropSpeedupView::checkClose, Missed::forget);
    return true;
}

const QueueInfo* PropSpeedupView::getQueue() const
{
    return QueueController::getQueue(m_qid);
}

float PropSpeedupView::getTimeLeft() const
{
    const QueueInfo* queue = getQueue();
    // Negative when the work is overdue, and 0 when the queue is gone. Callers therefore clamp the
    // result or test it for 0 or less.
    return queue ? static_cast<float>(queue->updateTime - worldTime()) : 0;
}

bool PropSpeedupView::isInCity() const
{
    return GlobalData::shared()->buildingMap.contains(m_buildingKey);
}

bool PropSpeedupView::isInValley() const
{
    // The city goes first: a key found in both maps counts as a city building.
    return !isInCity() && GlobalData::shared()->dragonBuildingMap.contains(m_buildingKey);
}

// Bindings

bool PropSpeedupView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_sprBG, m_nodeTime, m_progressTime, m_progressTxt, m_nodeProp, m_nodeProp1, m_lblInfo,
                 m_lblTitle, m_editNode, m_sprBtn, m_useBtn, m_editBoxNode, m_sliderContainer, m_addBtn,
                 m_subBtn, m_lblTimeTip);
}

ControlHandler PropSpeedupView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onUseClick", &PropSpeedupView::onUseClick)
        .does("onAddClick", &PropSpeedupView::onAddClick)
        .does("onSubClick", &PropSpeedupView::onSubClick);
}

// On and off the stage

void PropSpeedupView::onEnter()
{
    PopupBaseView::onEnter();
    takeConfirmTag(this);
}

void PropSpeedupView::onExit()
{
    // The popup can leave while it still waits for an answer, so the observer that waitForNewTime
    // added is taken off here too.
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this,
                                                                         QueueController::queueTimeUpdate);
    PopupBaseView::onExit();
}

// The list

void PropSpeedupView::initDataList()
{
    constexpr int speedUps = 2;
    constexpr int forAll = 1;
    for (auto& [id, tool] : ToolController::getInstance()->m_toolInfos)
        if (tool.type == speedUps && (tool.type2 == m_propType || tool.type2 == forAll) && tool.getCNT() > 0)
            m_itemIds.push_back(id);
    // Items with the same order number stay in the order of the tool map.
    std::ranges::stable_sort(m_itemIds, sortByOrder);
    showItems({}, cellHeight);
}

void PropSpeedupView::showItems(const Point& offset, float height)
{
    // This also removes the former list and marker, so m_list and m_marker must both be made anew
    // below.
    m_nodeProp1->removeAllChildren();
    const Size size = m_nodeProp1->getContentSize();
    const float width = cellWidth * static_cast<float>(m_itemIds.size());
    m_list = ScrollView::create(size);
    m_list->setDirection(ScrollDirection::horizontal);
    // The view moves the list itself in ccTouchMoved, so the list must not react to the same
    // touches.
    m_list->setTouchEnabled(false);
    // The content is at least as wide as its frame, even with few items or none.
    m_list->setContentSize({std::max(width, size.width), size.height});
    m_nodeProp1->addChild(m_list);
    for (size_t i = 0; i < m_itemIds.size(); ++i)
    {
        PropSpeedupCell* cell = PropSpeedupCell::create(m_itemIds[i]);
        // The half puts the middle of the cell in the middle of its place: cell 2 lies at 2.5 *
        // 150 = 375. itemUnder and setSelectSpritePosition count with the same width.
        cell->setPosition((static_cast<float>(i) + 0.5f) * cellWidth, height);
        m_list->addChild(cell);
    }
    m_marker = Node::create();
    CCBLoadFile("daojutexiao.ccbi", m_marker, nullptr);
    // The negative order draws the marker behind the cells.
    m_list->addChild(m_marker, -1);
    m_list->setContentOffset(offset);
    m_listOffset = m_list->getContentOffset();
}

void PropSpeedupView::setSelectSpritePosition()
{
    m_marker->setVisible(!m_itemIds.empty());
    m_marker->setPosition(static_cast<float>(m_selected) * cellWidth + cellWidth / 2, cellHeight);
}

int PropSpeedupView::itemUnder(Touch* touch) const
{
    const Point place = m_list->getContainer()->convertTouchToNodeSpace(touch);
    // The place is measured in the moving container, so the scroll offset is already accounted
    // for. Rounding down matters left of the first cell: -10 gives -1, which ccTouchEnded rejects,
    // where a plain cast would give 0. On the right the result can exceed the list, which is
    // checked there as well.
    return static_cast<int>(std::floor(place.x / cellWidth));
}

bool PropSpeedupView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    m_isTouchInEditor = false;
    m_isDragging = false;
    // While the wait sign is up the list stays as it is, since refreshView is going to rebuild it.
    if (m_wait || !isTouchInside(m_sprBG, touch))
        return false;
    m_touchStart = touch->getLocation();
    // Stays -1 for a touch that begins beside the list, so that lifting the finger there selects
    // nothing.
    m_pending = -1;
    if (isTouchInside(m_nodeProp, touch))
    {
        m_pending = itemUnder(touch);
        m_listOffset = m_list->getContentOffset();
    }
    else
        m_isTouchInEditor = isTouchInside(m_editNode, touch);
    return true;
}

void PropSpeedupView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragStart = 50;
    if (m_isTouchInEditor)
        return;
    const float way = touch->getLocation().x - m_touchStart.x;
    // Up to 50 to either side still counts as a tap. Once that is passed, m_isDragging stays set
    // until the finger lifts, so coming back to the start does not turn the drag into a selection.
    if (std::abs(way) > dragStart)
    {
        m_isDragging = true;
        // Counts from the offset at the start of the touch, not from the last move, so the steps
        // do not add up. The list may be pulled past its ends here; autoBoundsScroll brings it
        // back.
        m_list->setContentOffset({m_listOffset.x + way, 0});
    }
    else if (isTouchInside(m_nodeProp, touch))
        m_pending = itemUnder(touch);
}

void PropSpeedupView::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    m_isTouchInEditor = false;
    if (m_isDragging)
    {
        m_isDragging = false;
        autoBoundsScroll();
        return;
    }
    // A tap beside the items or on the one already selected changes nothing and plays no
    // animation.
    if (m_pending < 0 || m_pending >= static_cast<int>(m_itemIds.size()) || m_pending == m_selected)
        return;
    m_selected = m_pending;
    setSelectSpritePosition();
    playAnimation();
}

void PropSpeedupView::autoBoundsScroll()
{
    const float width = std::floor(m_nodeProp1->getContentSize().width);
    // With a frame of 600 and 6 items this is 600 - 900 = -300; with 2 items the minimum makes it
    // 0. It thus never exceeds 0, which std::clamp needs of its lower bound.
    const float furthest = std::min(width - cellWidth * static_cast<float>(m_itemIds.size()), 0.f);
    m_listOffset = {std::clamp(m_list->getContentOffset().x, furthest, 0.f), 0};
    m_list->setContentOffsetInDuration(m_listOffset, 0.2f);
}

void PropSpeedupView::playAnimation()
{
    playTimeline("change", &PropSpeedupView::animationCallback);
    // The new numbers come in shortly after the change timeline has started, not at the moment of
    // the tap.
    scheduleOnce(&PropSpeedupView::refreshEditBox, 0.1f);
}

void PropSpeedupView::animationCallback()
{
    playTimeline("stop", nullptr);
}

// How many

CountPicker* PropSpeedupView::createPicker(Node* sliderContainer, Node* editBoxNode,
                                           const std::function<int()>& maximum,
                                           const std::function<void()>& onChange)
{
    // The picker is given a function for its limit instead of a number, so a limit that changes
    // later needs no new picker.
    CountPicker* picker = CountPicker::create({.leftEnd = 1}, maximum, onChange);
    picker
        ->addSlider(sliderContainer, {.trackCentre = {147, 31}, .trackSize = {304, 26}, .progressWidth = 300})
        ->setPosition(152, 13); // its middle: the track comes to lie in the container
    picker->addEditBox(editBoxNode, {.size = editBoxNode->getContentSize(), .inset = {1, 1}});
    return picker;
}

void PropSpeedupView::initSliderBar()
{
    m_picker = createPicker(
        m_sliderContainer, m_editBoxNode, [this] { return m_maxCount; }, [this] { showCount(); });
    setButtonTitle(m_useBtn, localText("102137").c_str(), 0.9f, 0.75f, false);
    showCount();
}

void PropSpeedupView::refreshEditBox(float /*seconds*/)
{
    // With an empty list the selection points at nothing, and the former limit and seconds stay.
    if (m_selected < 0 || m_selected >= static_cast<int>(m_itemIds.size()))
        return;
    ToolInfo* tool = findTool(m_itemIds[m_selected]);
    const std::vector<int> fields = numbersOf(tool->getPara());
    // The third number of the item's parameter is the seconds it saves. With fewer numbers it is
    // 0, and useTool then refuses the item.
    m_secondsPerItem = fields.size() >= 3 ? fields[2] : 0;
    m_maxCount = tool->getCNT();
    // No more than the work can take: of 20 items of 300 seconds, with 1000 seconds left, 4 are
    // enough. The time is the stored one, so the limit does not shrink while the player is
    // choosing; sureToUseTool counts again with the current time.
    if (m_secondsPerItem > 0)
        m_maxCount = std::min(m_maxCount, countFor(m_timeLeft, m_secondsPerItem));
    if (isInValley())
        m_maxCount = std::min(m_maxCount, 1); // it takes one at a time
    // Comes last, because the picker's limit is m_maxCount itself. It proposes the largest count.
    m_picker->setCount(m_maxCount);
}

void PropSpeedupView::showCount()
{
    // This changes just the look of the button. The refusal itself is in useTool, which tests the
    // same limit.
    CCCommonUtils::setSpriteGray(m_sprBtn, m_maxCount < 1);
    std::string tip = localText("102457") + CC_SECTOA(m_secondsPerItem * m_picker->getCount());
    if (m_propType == traps || m_propType == building)
        tip += '(' + localText("7100145") + std::to_string(GlobalData::shared()->freeSpeedUpTime / 60) +
               localText("103033") + ')';
    m_lblTimeTip->setString(tip);
    m_lblTimeTip->setVisible(false);
}

void PropSpeedupView::onAddClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_picker->add(1);
}

void PropSpeedupView::onSubClick(RefObject* /*sender*/, unsigned /*event*/)
{
    m_picker->add(-1);
}

// Time

void PropSpeedupView::updateProgressBar(float)
{
    const QueueInfo* queue = getQueue();
    const double total = queue ? queue->updateTime - queue->startTime : 0;
    const float left = std::max(getTimeLeft(), 0.f);
    // The part that is done: with 600 seconds in total and 150 left, the scale is 0.75. Without a
    // queue or a length the bar is full, which also avoids a division by 0.
    m_progressTime->setScaleX(total > 0 ? static_cast<float>(std::clamp(1 - left / total, 0.0, 1.0)) : 1);
    m_progressTxt->setString(CC_SECTOA(static_cast<int>(left)));
    // The order of the tests matters. Without a queue the time left is 0, so the second test,
    // which dereferences the queue, is not reached.
    if (left <= 0 || QueueController::isEndFree(*queue))
    {
        // Stops the tick and a pending refreshEditBox before the popup closes.
        unscheduleAllSelectors();
        closeSelf();
    }
}

// Using

void PropSpeedupView::onUseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    useTool();
}

void PropSpeedupView::useTool()
{
    constexpr int guidedLevel = 3; // the tutorial hurries the castle there
    const QueueInfo* queue = getQueue();
    if (!queue || m_maxCount < 1 || m_selected < 0 || m_selected >= static_cast<int>(m_itemIds.size()) ||
        m_secondsPerItem == 0)
        return;
    const bool isGuided = queue->itemId == FunBuildController::mainCity &&
                          FunBuildController::getInstance()->getMainCityLv() == guidedLevel;
    // Asks first when part of the items' time would be lost: 2 items of 300 seconds against 500
    // seconds left. The castle at the guided level skips the question.
    if (static_cast<float>(m_secondsPerItem * m_picker->getCount()) > getTimeLeft() && !isGuided)
        YesNoDialog::show(localText("101036"), VoidCallback::create(this, &PropSpeedupView::sureToUseTool))
            ->about([this] { return isRunning(); });
    else
        sureToUseTool();
}

void PropSpeedupView::sureToUseTool()
{
    // The player may have taken a while to answer the question, so the queue, the selection and
    // the time are examined once more.
    if (m_isBusy || !getQueue() || m_selected < 0 || m_selected >= static_cast<int>(m_itemIds.size()))
        return;
    const int itemId = m_itemIds[m_selected];
    const float left = getTimeLeft();
    if (left <= 0)
        return;
    // The least of what was chosen, what the work still needs and what is owned. With 5 chosen,
    // 700 seconds left, 300 per item and 4 owned, that is 3.
    const int count = std::min({m_picker->getCount(), countFor(left, m_secondsPerItem), countOf(itemId)});
    const float saved = static_cast<float>(m_secondsPerItem * count);
    if (saved <= 0)
        return;
    m_isBusy = true;
    // In that example 900 seconds cover the 700, so the work ends and no new time has to be
    // awaited.
    const bool endsWork = saved >= left;
    // Must come before the order is sent, so that the observer is in place when the answer
    // arrives.
    if (!endsWork)
        waitForNewTime();
    // Holds the view while the order runs, as messages on the way may close it, and members are
    // still used below.
    const CCSafeObject<PropSpeedupView> alive = this;
    if (!speedUp(itemId, count))
    {
        // No answer will follow a refusal, so the wait sign and the busy mark have to go here.
        endWait();
        return;
    }
    constexpr int hintTag = 19999;
    const Layer* hints = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelNotice);
    const auto shownHint = [hints] { return hints ? hints->getChildByTag(hintTag) : nullptr; };
    // Noted before the new hint is made, so that a hint that was there already is not moved up a
    // second time.
    const Node* before = shownHint();
    CCCommonUtils::flyHintWithDefault(
        CCCommonUtils::getIcon(std::to_string(itemId)), "",
        localText("104909", {findTool(itemId)->getName() + " x" + std::to_string(count)}));
    if (Node* hint = shownHint(); hint && hint != before)
        hint->moveBy(0, 100);
    if (endsWork)
        closeDialog();
}

void PropSpeedupView::waitForNewTime()
{
    // Blocks a second order in sureToUseTool until endWait clears it. The wait sign set next
    // blocks touches on the list.
    m_isBusy = true;
    m_wait = GameController::getInstance()->showWaitInterface(m_sprBG, 64);
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, &PropSpeedupView::refreshView,
                                                                      QueueController::queueTimeUpdate);
}

/** False when the controller has refused, and told the player why. */
bool PropSpeedupView::speedUp(int itemId, int count)
{
    const std::string item = std::to_string(itemId);
    const auto& valley = GlobalData::shared()->dragonBuildingMap;
    const FunBuildInfo* works = FunBuildController::getInstance()->getFunbuildById_2(m_buildingKey);
    // A city building with work goes first, then a valley building, and whatever is left goes
    // straight to the queue. An idle building falls through to the queue too.
    if (works && works->state != FunBuildInfo::idle)
        return FunBuildController::getInstance()->costCD(m_buildingKey, item, 0, count);
    // The lookup with at() cannot miss, because isInValley has just found the key. This call takes
    // no count, which is why refreshEditBox limits the valley to one item.
    if (isInValley() && valley.at(m_buildingKey).state != FunBuildInfo::idle)
        return DragonBuildingController::getInstance()->costCD(m_buildingKey, item, 0);
    ToolInfo* tool = findTool(itemId);
    QueueController::getInstance()->startCCDQueue(m_qid, item, false, 0, "", 1, "", count);
    // On this path the used items are subtracted here. The tool exists, since sureToUseTool goes
    // on only with a count above 0, and countOf gives 0 for an unknown item.
    tool->setCNT(tool->getCNT() - count);
    return true;
}

void PropSpeedupView::refreshView(RefObject* /*object*/)
{
    const CCSafeObject<PropSpeedupView> alive = this;
    endWait();
    // Has to be renewed before refreshEditBox, which derives the new limit from it.
    m_timeLeft = getTimeLeft();
    std::erase_if(m_itemIds, [](int id) { return countOf(id) == 0; });
    if (m_itemIds.empty())
    {
        closeDialog();
        return;
    }
    // The selection is a place, not an id, so it can point past the end: place 3 becomes 2 when
    // three items remain. If an item in the middle is used up, the next one moves into its place.
    m_selected = std::min(m_selected, static_cast<int>(m_itemIds.size()) - 1);
    showItems(m_list->getContentOffset(), cellHeightAfterUse);
    setSelectSpritePosition();
    // A shorter list may leave the old offset beyond its end.
    autoBoundsScroll();
    refreshEditBox();
}

void PropSpeedupView::endWait()
{
    m_isBusy = false;
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this,
                                                                         QueueController::queueTimeUpdate);
    // The member is emptied before the sign is removed, while this reference keeps the sign alive
    // for the call. A repeated endWait then finds nothing to remove.
    const CCSafeObject<WaitInterface> wait = m_wait;
    m_wait = nullptr;
    if (wait && wait->getParent())
        wait->remove();
}

void PropSpeedupView::checkClose(RefObject* qid)
{
    if (numberIn(qid, -1) == m_qid)
        closeDialog();
}

void PropSpeedupView::closeDialog()
{
    endWait();
    unschedule(&PropSpeedupView::updateProgressBar);
    closeSelf();
}

// The cell

PropSpeedupCell* PropSpeedupCell::create(int itemId)
{
    // The cast picks the init that takes an item id, as the using declaration brings in those of
    // Node as well.
    return createWith<PropSpeedupCell>(static_cast<bool (PropSpeedupCell::*)(int)>(&PropSpeedupCell::init),
                                       itemId);
}

bool PropSpeedupCell::init(int itemId)
{
    CCBLoadFile("PropSpeedupCell", this, this);
    m_itemId = itemId;
    CCCommonUtils::createGoodsIcon(itemId, m_nodeIcon, {95, 95}, m_lblCount, m_lblName);
    m_lblName->setColor({255, 255, 255});
    return true;
}

bool PropSpeedupCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_lblName, m_lblCount, m_nodeIcon);
}
