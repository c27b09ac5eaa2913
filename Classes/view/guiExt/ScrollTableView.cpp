/*
 * Scrolls a column of rows that comes to rest with one row in the frame. A touch is recorded where
 * it begins; when it ends, it counts as a tap or a drag, and a drag may turn into a throw that
 * slows down tick by tick. All these ways end in rollTo, which keeps the row in range and starts
 * the closing animation. The flag m_rolling is set during throw and roll, and together with the
 * list of touches it tells whether the view is idle.
 */
#include "view/guiExt/ScrollTableView.h"

#include "Ext/GUI/TouchInside.h"
#include "engine/action/CallActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/input/Touch.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr int rollTag = 0xa5c011;
constexpr float rollSeconds = 0.3f;
/** A new touch within this time of the last one is none. */
constexpr double touchPause = 0.3;
constexpr int fastest = 100;
constexpr float slowestThrow = 0.4f; // points a millisecond
constexpr int throwDistance = 20;
constexpr int stepDistance = 10;
/** A drag that was longer never ends where it began. */
constexpr float clearDrag = 30;
constexpr float farthestThrow = 500;
constexpr float roomBelow = 1000;
} // namespace

ScrollTableView* ScrollTableView::create(const Size& viewSize, int rowHeight, int count)
{
    auto* made = createWith<ScrollTableView>(&ScrollView::initWithViewSize, viewSize, nullptr);
    made->setDirection(ScrollDirection::vertical);
    made->m_rowHeight = rowHeight;
    made->m_count = count;
    return made;
}

bool ScrollTableView::isIdle() const
{
    return m_touches.empty() && !m_rolling;
}

// Higher rows need lower offsets. With 5 rows of 100 points, row 0 lies at 250 and row 4 at -150;
// the halved count is a whole number, here 2.
Point ScrollTableView::offsetOfRow(int row) const
{
    const auto height = static_cast<float>(m_rowHeight);
    return {0, static_cast<float>(m_count / 2 - row) * height + height / 2};
}

// The reverse of offsetOfRow: in a column of 5 rows of 100 points, an offset of 120 gives 1.3 and
// so row 1. The result can lie outside the column, and rollTo puts that right.
int ScrollTableView::nearestRow() const
{
    if (m_rowHeight <= 0)
        return 0;
    const float rows = (offsetOfRow(0).y - getContentOffset().y) / static_cast<float>(m_rowHeight);
    return static_cast<int>(std::lround(rows));
}

Point ScrollTableView::minContainerOffset()
{
    // A long column must still get to its last row.
    const Point least = ScrollView::minContainerOffset() - Point(0, roomBelow);
    return {least.x, std::min(least.y, offsetOfRow(m_count - 1).y)};
}

Point ScrollTableView::maxContainerOffset()
{
    return offsetOfRow(0);
}

void ScrollTableView::setContentOffset(const Point& offset, bool animated)
{
    Point place = offset;
    // Only a finger's drag is held within the limits; offsets set by code pass as they are.
    if (isDragging())
        place.y = std::max(minContainerOffset().y, std::min(offset.y, maxContainerOffset().y));
    ScrollView::setContentOffset(place, animated);
}

void ScrollTableView::stopMoving()
{
    // Ends both kinds of movement, the tagged roll and the scheduled throw. It also clears
    // m_rolling, so letGo and rollTo must call it before they set the flag.
    ScrollView::stopMoving();
    getContainer()->stopActionByTag(rollTag);
    unschedule(&ScrollTableView::scrollingPos);
    m_rolling = false;
}

bool ScrollTableView::ccTouchBegan(Touch* touch, TouchEvent* event)
{
    const double now = Clock::running();
    // The base class comes last, since it takes the touch on. A begin time of -1 means that there
    // was no touch yet, so the first one is not refused by the pause.
    if (!isTouchInside(m_touchArea, touch) || (m_beginTime >= 0 && now - m_beginTime < touchPause) ||
        !ScrollView::ccTouchBegan(touch, event))
    {
        return false;
    }
    // A second finger leaves the start values of the first untouched.
    if (m_touches.size() > 1)
        return true;
    m_beginTime = now;
    m_beginLocation = touch->getLocation();
    m_offsetAtBegin = getContentOffset();
    m_beganOutsideFrame = m_frame && !isTouchInside(m_frame, touch);
    return true;
}

void ScrollTableView::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    if (m_touches.size() != 1 || m_touches.front() != touch)
    {
        ScrollView::ccTouchEnded(touch, event);
        return;
    }
    // Reports go out from the calls below, and members are still used after them, so the view must
    // not be destroyed on the way.
    KeepAlive keepMe(this);
    m_endLocation = touch->getLocation();
    // Must be read before the flags are reset below.
    const bool isTap = !isDragging();
    forgetTouch(touch);
    m_dragging = m_touchMoved = false;
    if (!isTap)
        letGo();
    else if (m_beganOutsideFrame && isVisible())
        moveOneCell(m_centre.y > m_beginLocation.y);
    else if (std::fabs(getContentOffset().y - offsetOfRow(nearestRow()).y) > 1) // it was caught on its way
        rollTo(nearestRow());
}

void ScrollTableView::ccTouchCancelled(Touch* touch, TouchEvent* event)
{
    // A cancelled touch takes no step for lying beside the frame; the column only settles.
    m_beganOutsideFrame = false;
    ccTouchEnded(touch, event);
}

void ScrollTableView::onExit()
{
    // Asked before the base class leaves the stage, which may forget the touches. The row is then
    // set at once, without an animation.
    const bool isTouched = !m_touches.empty();
    ScrollView::onExit();
    if (isTouched)
        setContentOffset(offsetOfRow(nearestRow()));
}

void ScrollTableView::letGo()
{
    // This is the way of the drag in points, cut to 100, and not yet a speed. Since the cut value
    // is divided by the time below, a drag of more than 250 milliseconds never counts as a throw:
    // 100 / 260 is 0.38, under the 0.4 needed.
    m_speed = std::clamp(static_cast<int>(getContentOffset().y - m_offsetAtBegin.y), -fastest, fastest);
    getContainer()->setPosition(getContentOffset() + m_scrollDistance); // goes on by the finger's last step
    scrollFinish(nullptr);
    stopMoving();
    const double milliseconds = (Clock::running() - m_beginTime) * 1000;
    const double way = std::abs(m_speed);
    const double speed = milliseconds > 0 ? way / milliseconds : 0;
    LOG_INFO("gapY:%f;  speed:%f;  time:%ld", way, speed, static_cast<long>(milliseconds));
    if (speed < slowestThrow)
        m_speed = 0;
    // More than 20 points at sufficient speed is a throw. A quick move of less than 10 that began
    // beside the frame counts as a step, and everything else settles at a row.
    if (std::abs(m_speed) > throwDistance)
    {
        m_rolling = true;
        schedule(&ScrollTableView::scrollingPos);
    }
    else if (m_beganOutsideFrame && m_speed != 0 && std::abs(m_speed) < stepDistance)
        moveOneCell(m_centre.y > m_endLocation.y);
    else
        setScrollPostion();
}

void ScrollTableView::scrollingPos(float seconds)
{
    LOG_INFO("dt=%f", seconds);
    // Cutting to a whole number makes sure that the throw ends. From 100 the speed goes 40, 16, 6,
    // 2, 0, and with half of it moved each tick the column travels 20 + 8 + 3 + 1 = 32 points.
    m_speed = static_cast<int>(static_cast<float>(m_speed) * 0.4f);
    const Point offset = getContentOffset() + Point(0, static_cast<float>(m_speed) * 0.5f);
    getContainer()->setPosition(offset);
    scrollFinish(nullptr);
    if (m_speed == 0 || std::fabs(offset.y) > farthestThrow)
        setScrollPostion();
}

void ScrollTableView::setScrollPostion()
{
    const int before = m_position;
    int row = nearestRow();
    const float way = m_endLocation.y - m_beginLocation.y;
    // A clear drag that ends nearest to the old row still moves on by one: 40 points upwards from
    // row 3 with rows of 100 lead to row 2.
    if (row == before && std::fabs(way) > clearDrag)
        row += way > 0 ? -1 : 1;
    rollTo(row);
}

void ScrollTableView::moveOneCell(bool up)
{
    rollTo(nearestRow() + (up ? -1 : 1));
}

void ScrollTableView::rollTo(int row)
{
    // With no rows the inner minimum is -1 and the outer maximum makes it 0. std::clamp would be
    // undefined with such bounds.
    m_position = std::max(0, std::min(row, m_count - 1));
    scrollFinish(nullptr);
    stopMoving();
    m_rolling = true;
    Action* roll = getContainer()->runAction(
        Sequence::create(EaseBackOut::create(MoveTo::create(rollSeconds, offsetOfRow(m_position))),
                         NodeCallback::create(this, &ScrollTableView::scrollAniEnd)));
    roll->setTag(rollTag);
}

void ScrollTableView::scrollFinish(Node* /*node*/)
{
    reportScroll();
}

void ScrollTableView::scrollAniEnd(Node* node)
{
    // The last report goes out while isIdle is still false.
    scrollFinish(node);
    m_rolling = false;
}
