/*
 * Shows the running event in three parts: a bar for the time left, a strip of levels along which a
 * green bar grows with the player's points, and a list of the rewards. init makes the bars and the
 * list first, since onTimer and initPointNode write to them. From then on the tick closes the view
 * when time is up, infoInit redraws it from RepayController, and a tapped reward reaches showDes
 * as a notice. Level 0 is the starting point of the strip and has no row, so row i stands for
 * level i + 1.
 */
#include "view/popup/offers/RepayView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/RepayController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/ValueArray.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/ProgressTimer.h"
#include "engine/draw/Sprite.h"
#include "model/ServerTime.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/offers/RepayCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr float slotWidth = 102;
constexpr float barHeight = 26;
constexpr int shownSlots = 5;
constexpr int scrolledSlots = 2;
constexpr float scrollTime = 0.5f;

RepayController* event()
{
    return RepayController::getInstance();
}

/** The empty one before the first level counts. */
int levelCount()
{
    return static_cast<int>(event()->m_repayLevels.size());
}

int threshold(int level)
{
    // Not checked here: level must lie between 0 and levelCount() - 1.
    return event()->m_repayLevels[level].point;
}
} // namespace

RepayView* RepayView::create()
{
    return createWith<RepayView>(&RepayView::init);
}

bool RepayView::init()
{
    // The strip needs a next level even for a player without points, so level 1 must exist besides
    // level 0.
    if (levelCount() < 2)
        return false;
    PopupBaseView::init();
    setIsHDPanel(true);
    loadSheets({11, 305, 502, 2000});
    releaseSheetsWith(this, {11, 305, 502}, {CCLoadSpriteType::goods}); // everybody uses the other
    loadLayout(this, "RepayView");

    setTitleName(localText("133246"));
    m_lblTitle->setString(localText("133246"));
    m_lblPointTitle->setString(localText("133247"));
    m_lblRewardTitle->setString(localText("105848"));
    m_desNode->setVisible(false);
    // Taken before showPoints first moves the caption; later shifts start from these values, so
    // repeated refreshes do not add up.
    m_captionX = m_lblPointTitle->getPositionX();
    m_captionWidth = m_lblPointTitle->getShownSize().width;
    makeBars();
    makeList();
    onTimer(0);
    initPointNode(true);

    tickOnStage(this, &RepayView::onTimer);
    // Observing starts after initPointNode has posted infoInit; an earlier observer would answer
    // with refreshData and replace the opening animation by a still strip.
    observeOnStage(this, RepayController::infoInit, &RepayView::refreshData);
    observeOnStage(this, showReward, &RepayView::showDes);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

void RepayView::makeBars()
{
    m_progress = ProgressTimer::create(CCLoadSprite::createSprite("UI_jindutiao002_ty.png"));
    m_progress->setType(ProgressTimer::Type::bar);
    m_progress->setMidpoint({0, 0});
    m_progress->setBarChangeRate({1, 0});
    m_timeBarNode->addChild(m_progress);

    // The window is 510 wide, the room of five slots. A strip of seven slots has a bar 714 long,
    // whose end stays cut off until it slides left.
    CCClipNode* window =
        CCClipNode::create(static_cast<int>(shownSlots * slotWidth), static_cast<int>(barHeight));
    window->setPositionY(-9);
    m_clipBarNode->addChild(window, 10);
    m_greenBar = CCLoadSprite::createScale9Sprite("jindutiao_green_ty.png");
    m_greenBar->setAnchorPoint({0, 0.5f});
    m_greenBar->setPositionY(5);
    window->addChild(m_greenBar);
}

void RepayView::makeList()
{
    growDownward(m_nodeRewards, getExtendHeight());
    // With 9 levels there are 8 rows. The maximum keeps an empty event from turning -1 into a huge
    // size_t.
    m_tableView = ListView::in(
        m_nodeRewards, RepayCell::sizeOf(1),
        [] { return static_cast<size_t>(std::max(levelCount() - 1, 0)); },
        [this](int i) { return m_tableView->cell<RepayCell>(i + 1); });
    m_tableView->setCellSizes([](int i) { return RepayCell::sizeOf(i + 1); });
    m_tableView->setTouchPriority(1);
    m_tableView->stopAtTop(20);
    m_tableView->reloadData();

    // The level that he has reached last comes first.
    Point offset = m_tableView->getContentOffset();
    // Adds the heights of the rows above the wanted one: an index of 5 skips rows 2, 1 and 0,
    // which leaves level 4 on top. An index up to 2 skips nothing.
    for (int row = event()->getLVIndexByPoint(event()->getNewPayPoint()) - 3; row >= 0; --row)
        offset.y += RepayCell::sizeOf(row + 1).height;
    // Stops at the end of the list. A minimum of -700 gives the limit 0; a positive minimum, when
    // the rows do not fill the view, is itself the limit.
    offset.y = std::min(offset.y, std::max(m_tableView->minContainerOffset().y, 0.f));
    m_tableView->setContentOffset(offset);
}

void RepayView::onTimer(float /*seconds*/)
{
    const double start = event()->getStartTime();
    const double end = event()->getEndTime();
    const int left = secondsUntil(end);
    if (left <= 0)
    {
        // Closing may drop the last reference to the view while this method still runs.
        const KeepAlive keepAlive(this);
        closeSelf();
        return post(RepayController::infoInit);
    }
    m_lblTime->setString(CC_SECTOA(left));
    m_progress->setPercentage(static_cast<float>(left / (end - start) * 100));
}

void RepayView::refreshData(RefObject* /*object*/)
{
    if (levelCount() < 2) // the event was called off
        return closeSelf();
    m_tableView->reloadInPlace();
    initPointNode(false);
}

// The strip of levels

void RepayView::initPointNode(bool isOpening)
{
    const int count = levelCount();
    const int points = event()->getNewPayPoint();
    const int oldPoints = event()->getOldPayPoint();
    // At least 1, so that next - 1 is a valid level to measure from.
    const int next = std::max(1, event()->getLVIndexByPoint(points));
    const bool isAnimated = isOpening && event()->getChangeLV();
    const bool scrolls = isAnimated && next > 4 && next < count - 1;
    showPoints(next);

    // The strip ends one level past the next one. With ten levels and next 6, a still strip spans
    // levels 2 to 7; a scrolling one spans 0 to 7 and then slides on to the same 2 to 7.
    Strip strip{shownSlots, 0, next + 1};
    if (scrolls)
        strip.slots += scrolledSlots;
    // Near the start the strip is filled up to its slots: next 1 gives last 5 and first 0. That
    // may lie past the final level, where showThresholds stops by itself. A scrolling strip needs
    // no cap, since level next + 1 exists then.
    if (strip.last < strip.slots)
        strip.last = strip.slots;
    else if (!scrolls)
        strip.last = std::min(strip.last, count - 1);
    strip.first = std::max(strip.last - strip.slots, 0);

    const float now = placeOf(points, next - 1, next, strip);
    float start = now;
    if (isAnimated)
    {
        const int old = std::max(0, event()->getLVIndexByPoint(oldPoints) - 1);
        // Old points up to the strip's first threshold have no place to the right of its start, so
        // the bar begins empty.
        start = oldPoints > threshold(strip.first) ? placeOf(oldPoints, old, old + 1, strip) : 0;
    }
    growBar(start, now, strip);

    event()->resetChangeLV();
    if (!m_hasTold)
    {
        // refreshData answers this same notice and comes back here; without the flag a refresh
        // would post the next one without end.
        m_hasTold = true;
        post(RepayController::infoInit);
    }
}

void RepayView::showPoints(int nextLevel)
{
    const int points = event()->getNewPayPoint();
    const int missing = threshold(nextLevel) - points;
    m_lblDes->setString(missing > 0 ? localText("133248", {CC_CMDITOA(missing)}) : localText("10005015"));
    m_lblPointNum->setString(CC_CMDITOA(points));
    // Shifts the caption by half the difference of the widths: a caption 200 wide and a number 80
    // wide move it 60 to the right.
    m_lblPointTitle->setPositionX(m_captionX + (m_captionWidth - m_lblPointNum->getShownSize().width) / 2);
    m_lblPointNum->setPositionX(m_lblPointTitle->getPositionX() + 10);
}

float RepayView::placeOf(int points, int from, int to, const Strip& strip)
{
    const int way = threshold(to) - threshold(from);
    // Levels at 100 and 300 with 150 points give 0.25; counted from level 3 on a strip that starts
    // at 1, the place is 2.25. Equal thresholds would divide by zero.
    const float share = way == 0 ? 0 : static_cast<float>(points - threshold(from)) / static_cast<float>(way);
    return share + static_cast<float>(from - strip.first);
}

/** From what the player saw last to what he has now; a longer strip then goes on by two slots. */
void RepayView::growBar(float start, float now, const Strip& strip)
{
    const auto slots = static_cast<float>(strip.slots);
    const bool scrolls = strip.slots > shownSlots;
    // A refresh may come while the bar still grows, and the old steps would go on changing the new
    // scale.
    m_greenBar->stopAllActions();
    m_greenBar->setPositionX(2.5f);
    m_greenBar->setPreferredSize({slots * slotWidth, barHeight});
    m_greenBar->setScaleX(start / slots);
    if (start == now)
    {
        showThresholds(strip, 0);
        return;
    }

    // Before scrolling, the bar grows no further than the fifth slot. With now at 5.5 of 7 slots
    // it stops at 5 / 7, slides left by two slots and then grows the remaining 0.5 / 7.
    const float shown = (scrolls ? std::min(now, static_cast<float>(shownSlots)) : now) / slots;
    const float growth = std::max(shown - start / slots, 0.f) + 0.5f;
    std::vector<FiniteTimeAction*> steps = {DelayTime::create(0.5f), ScaleTo::create(growth, shown, 1)};
    Node* row = showThresholds(strip, 0.5f + growth);
    if (scrolls)
    {
        const Point way(-scrolledSlots * slotWidth, 0);
        steps.push_back(MoveBy::create(scrollTime, way));
        // The row of thresholds waits as long and moves as far as the bar, or the marks would no
        // longer match it.
        row->runAction(Sequence::create(DelayTime::create(0.5f + growth), MoveBy::create(scrollTime, way)));
        if (now / slots > shown)
        {
            steps.push_back(DelayTime::create(0.5f));
            steps.push_back(ScaleTo::create(now / slots - shown, now / slots, 1));
        }
    }
    m_greenBar->runAction(Sequence::create(steps));
}

Node* RepayView::showThresholds(const Strip& strip, float scrollsAt)
{
    m_numPointsNode->removeAllChildren();
    Node* row = Node::create();
    m_numPointsNode->addChild(row);
    for (int level = strip.first; level <= std::min(strip.last, levelCount() - 1); ++level)
    {
        const int slot = level - strip.first;
        Node* place = Node::create();
        place->setPositionX(static_cast<float>(slot) * slotWidth);
        row->addChild(place);
        if (level > 0)
        {
            Sprite* box = CCLoadSprite::createSprite("UI_box_2.png");
            box->setPositionY(-80);
            box->setScale(0.6f);
            place->addChild(box);
        }
        CCLabelQJ* label = CCLabelQJ::create("", 20);
        label->setColor({255, 222, 0});
        label->setString(CC_CMDITOA(threshold(level)));
        label->setAnchorPoint({0.5f, 0.5f});
        place->addChild(label);

        // Only five slots have room.
        if (slot > shownSlots)
        {
            place->setVisible(false);
            place->setScale(0);
            place->runAction(Sequence::create(DelayTime::create(scrollsAt + 0.1f), Show::create(),
                                              ScaleTo::create(0.2f, 1)));
        }
        else if (strip.slots > shownSlots && slot < scrolledSlots)
        {
            // These two slide out to the left, and the window from makeBars clips the bar but not
            // this row.
            place->runAction(Sequence::create(DelayTime::create(scrollsAt), Hide::create()));
        }
    }
    return row;
}

// Touches

bool RepayView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // The view does not swallow the touch, so it can go on to a reward, whose notice then shows a
    // new tip.
    m_desNode->setVisible(false);
    return true;
}

void RepayView::showDes(RefObject* reward)
{
    const auto* parts = dynamic_cast<ValueArray*>(reward);
    auto* description = dynamic_cast<CCLabelQJ*>(m_desNode->getChildByTag(1));
    auto* name = dynamic_cast<CCLabelQJ*>(m_desNode->getChildByTag(2));
    // Entries follow the order in which RepayItemCell adds them; if something is missing, the tip
    // hides instead of showing old text.
    if (!parts || parts->count() < 4 || !description || !name)
        return m_desNode->setVisible(false);
    name->setString(parts->getText(0));
    description->setString(parts->getText(1));
    constexpr float margin = 164; // half of the tip
    // On a screen 640 wide, x stays between 164 and 476, so a reward at 40 gets its tip at 164.
    const float x = std::clamp(static_cast<float>(parts->getInt(2)), margin,
                               Director::shared()->getWinSize().width - margin);
    const Point place(x, static_cast<float>(parts->getInt(3)));
    m_desNode->setPosition(m_desNode->getParent()->convertToNodeSpace(place));
    m_desNode->setVisible(true);
}

void RepayView::onTipClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(TipsView::create(localText("133249"), static_cast<int>(HorizontalAlignment::center)));
}

// Bindings

bool RepayView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_lblTime, m_lblTitle, m_lblPointTitle, m_lblPointNum, m_lblDes, m_lblRewardTitle,
                 m_numPointsNode, m_clipBarNode, m_nodeRewards, m_desNode, m_timeBarNode);
}

ControlHandler RepayView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onTipClick", &RepayView::onTipClick);
}
