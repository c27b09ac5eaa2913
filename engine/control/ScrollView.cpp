/*
 * Scrolls a container behind a fixed window by dragging, gliding and settling. A touch stops what
 * moves and grips the content; moves past a threshold shift the offset, and the release starts
 * either a glide, which slows down step by step, or settle(), which brings the content back from
 * beyond an end. Direct changes of the offset and the steps of ScrollTo both end in
 * offsetChanged(), which tells the delegate. The container must be set before offsets, children or
 * movement are used.
 */
#include "engine/control/ScrollView.h"

#include "engine/action/IntervalActions.h"
#include "engine/base/WeakNode.h"
#include "engine/control/HitTest.h"
#include "engine/director/Director.h"
#include "engine/director/Scheduler.h"
#include "engine/draw/Renderer.h"
#include "engine/input/TouchDispatcher.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float animatedSeconds = 0.15f;
constexpr int moveTag = 0x5c401;
/** A finger trembles this much without meaning a drag. */
constexpr float dragThreshold = 10;
/** A finger that rested this long before it left throws nothing. */
constexpr double restSeconds = 0.1;
// Of the glide, for 1/60 s.
constexpr float friction = 0.95f;
constexpr float frictionBeyondEnd = 0.6f;
// In units for 1/60 s, thus 30 a second; a slower glide ends.
constexpr float slowest = 0.5f;
} // namespace

/** Moves the container and reports each step. */
class ScrollTo : public MoveTo
{
public:
    ScrollTo(ScrollView* view, const Point& offset, float seconds) : MoveTo(seconds, offset), m_view(view) {}

    void update(float share) override
    {
        MoveTo::update(share);
        KeepAlive keepView(m_view.get());
        // Cleared before the last report, so that the delegate finds the view no longer settling.
        if (share >= 1 && m_view)
            m_view->m_settling = false;
        if (m_view)
            m_view->offsetChanged();
    }

private:
    WeakRef<ScrollView> m_view;
};

ScrollView* ScrollView::create(const Size& viewSize, Node* container)
{
    return createWith<ScrollView>(&ScrollView::initWithViewSize, viewSize, container);
}

ScrollView* ScrollView::create()
{
    return createWith<ScrollView>(&ScrollView::init);
}

bool ScrollView::init()
{
    return initWithViewSize({200, 200});
}

bool ScrollView::initWithViewSize(const Size& viewSize, Node* container)
{
    setTouchMode(TouchMode::oneByOne);
    setSwallowsTouches(false);
    setTouchEnabled(true);
    setViewSize(viewSize);
    if (!container)
    {
        container = Node::create();
        container->setContentSize(viewSize);
    }
    setContainer(container);
    return true;
}

void ScrollView::setViewSize(const Size& size)
{
    m_viewSize = size;
    Layer::setContentSize(size);
    if (m_container)
        layoutContent();
}

void ScrollView::setContentSize(const Size& size)
{
    if (!m_container)
        return;
    m_container->setContentSize(size);
    layoutContent();
}

const Size& ScrollView::getContentSize() const
{
    return m_container ? m_container->getContentSize() : Layer::getContentSize();
}

void ScrollView::setContainer(Node* container)
{
    if (!container || container == m_container)
        return;
    // The new container may sit inside the old one and be held by nothing else when that is
    // removed.
    const KeepAlive keepContainer(container);
    if (m_container)
        Layer::removeChild(m_container, true);
    m_container = container;
    container->setIgnoreAnchorPointForPosition(false);
    container->setAnchorPoint({0, 0});
    container->removeFromParent(false);
    // The inherited version, as this class's own addChild() would put the container into itself.
    Layer::addChild(container, container->getZOrder(), container->getTag());
}

void ScrollView::setContentOffset(const Point& offset, bool animated)
{
    if (animated)
    {
        setContentOffsetInDuration(offset, animatedSeconds);
        return;
    }
    // Neither a step of the glide nor a correction of a step ends it.
    if (!m_gliding && !m_reporting)
        stopMoving();
    m_container->setPosition(offset);
    offsetChanged();
}

void ScrollView::setContentOffsetInDuration(const Point& offset, float seconds)
{
    stopMoving();
    const auto move = makeRef<ScrollTo>(this, offset, seconds);
    move->setTag(moveTag);
    m_container->runAction(move);
}

Point ScrollView::getContentOffset() const
{
    return m_container->getPosition();
}

Point ScrollView::minContainerOffset()
{
    const Size& size = getContentSize();
    // A view 200 wide on content 500 wide gives -300, and -800 when the container is scaled by 2.
    return {m_viewSize.width - size.width * m_container->getScaleX(),
            m_viewSize.height - size.height * m_container->getScaleY()};
}

Point ScrollView::maxContainerOffset()
{
    return {};
}

// Clamps the axes that scroll. With a view of 200 and content of 500, least is -300 and most 0: an
// offset of 40 rests at 0, one of -350 at -300. With content of 100, least is 100: x rests at 0,
// but y at 100, where the upper edges of content and view meet.
Point ScrollView::restingOffset(const Point& offset)
{
    const Point least = minContainerOffset();
    const Point most = maxContainerOffset();
    Point rest = offset;
    // Content smaller than the view rests at its beginning: on the left, and at the top.
    if (getDirection() != ScrollDirection::vertical)
        rest.x = std::max(std::min(offset.x, most.x), std::min(least.x, most.x));
    if (getDirection() != ScrollDirection::horizontal)
        rest.y = std::max(std::min(offset.y, most.y), least.y);
    return rest;
}

void ScrollView::setBounceable(bool bounceable)
{
    // A settling is cut short where it stands; a glide goes on and is clamped from its next step.
    m_bounceable = bounceable;
    if (!bounceable && m_settling)
        stopMoving();
}

void ScrollView::stopMoving()
{
    m_settling = false;
    m_container->stopActionByTag(moveTag);
    unschedule(&ScrollView::glide);
}

bool ScrollView::isUnderWay()
{
    return m_caught || m_settling || Scheduler::shared()->isScheduled(&ScrollView::glide, this);
}

void ScrollView::offsetChanged()
{
    // An offset set from within a report: the content is laid out, but no second report starts,
    // which could recurse.
    if (m_reporting)
    {
        layoutContent();
        return;
    }
    KeepAlive keepMe(this);
    m_reporting = true;
    reportScroll();
    m_reporting = false;
}

void ScrollView::reportScroll()
{
    if (m_delegate)
        m_delegate->scrollViewDidScroll(this);
}

void ScrollView::addChild(Node* child, int z, int tag)
{
    m_container->addChild(child, z, tag);
}

void ScrollView::removeChild(Node* child, bool cleanup)
{
    m_container->removeChild(child, cleanup);
}

void ScrollView::removeAllChildren(bool cleanup)
{
    m_container->removeAllChildren(cleanup);
}

Node* ScrollView::getChildByTag(int tag) const
{
    return m_container->getChildByTag(tag);
}

void ScrollView::setTouchEnabled(bool enabled)
{
    Layer::setTouchEnabled(enabled);
    if (enabled || m_touches.empty())
        return;
    const bool dragged = isDragging();
    forgetTouches();
    if (dragged)
        settle();
}

void ScrollView::registerWithTouchDispatcher()
{
    TouchDispatcher::shared()->addTargetedDelegate(this, getTouchPriority(), false);
}

bool ScrollView::isTouchInView(const Touch* touch) const
{
    return isTouchOn(this, {{}, m_viewSize}, touch);
}

bool ScrollView::isReachedBy(const Touch* touch) const
{
    return isVisibleInTree() && isTouchInView(touch) && isTouchUnclipped(this, touch);
}

bool ScrollView::isStoppedBy(Touch* touch)
{
    return isUnderWay() && isReachedBy(touch);
}

bool ScrollView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Two fingers at most, and none joins once a drag has begun.
    if (m_touches.size() >= 2 || m_touchMoved || !isReachedBy(touch))
        return false;
    if (std::find(m_touches.begin(), m_touches.end(), touch) != m_touches.end())
        return true;
    m_touches.push_back(touch);
    if (m_touches.size() == 1)
    {
        // Asked before stopMoving(), which clears what isUnderWay() looks at. ccTouchEnded() needs
        // the answer to resume a settling that a mere tap interrupted.
        m_caught = isUnderWay();
        stopMoving();
    }
    // A second finger holds the content still until one of the two is lifted.
    m_dragging = m_touches.size() == 1;
    m_scrollDistance = {};
    m_grip = convertTouchToNodeSpace(touch);
    m_gripTime = Director::shared()->getElapsedSeconds();
    return true;
}

void ScrollView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    if (!m_dragging || m_touches.empty() || m_touches.front() != touch || !isVisibleInTree())
        return;
    // Measured in the view, not in the container, which moves with the finger. The grip is kept
    // until the threshold is passed, so small steps add up: 4 and then 7 units one way make 11,
    // and the content moves by all of it.
    const Point at = convertTouchToNodeSpace(touch);
    Point way = at - m_grip;
    if (getDirection() == ScrollDirection::vertical)
        way.x = 0;
    else if (getDirection() == ScrollDirection::horizontal)
        way.y = 0;
    if (!m_touchMoved && way.length() < dragThreshold)
        return;
    m_touchMoved = true;
    m_grip = at;
    // A slow screen hears of the finger seldom, and then of a long way.
    const double now = Director::shared()->getElapsedSeconds();
    // Scaled to 1/60 s: 30 units in 0.05 s leave 10. Closer reports are not scaled up, as the
    // divisor is at least 1.
    m_scrollDistance = way / std::max(1.f, static_cast<float>(now - m_gripTime) * 60);
    m_gripTime = now;
    setContentOffset(getContentOffset() + way, false);
}

void ScrollView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (std::find(m_touches.begin(), m_touches.end(), touch) == m_touches.end())
        return;
    KeepAlive keepMe(this);
    // Only a drag by the last finger can throw; read before forgetTouch() shortens the list.
    const bool thrown = isDragging() && m_touches.size() == 1;
    const bool caught = m_caught;
    forgetTouch(touch);
    if (!m_touches.empty())
    {
        // The finger that is left goes on.
        m_dragging = true;
        // A new grip, or the content would jump by the distance between the fingers.
        m_grip = convertTouchToNodeSpace(m_touches.front());
        return;
    }
    m_dragging = m_touchMoved = m_caught = false;
    if (!thrown)
    {
        if (caught)
            settle();
        return;
    }
    if (Director::shared()->getElapsedSeconds() - m_gripTime > restSeconds)
        m_scrollDistance = {};
    if (getContentOffset() == restingOffset(getContentOffset()) && m_scrollDistance.length() >= slowest)
        schedule(&ScrollView::glide);
    else
        settle();
}

void ScrollView::ccTouchCancelled(Touch* touch, TouchEvent* event)
{
    // Without speed the call below can settle the content but not start a glide.
    m_scrollDistance = {};
    ccTouchEnded(touch, event);
}

void ScrollView::onExit()
{
    const bool dragged = isDragging();
    forgetTouches();
    if (dragged)
        settle();
    Layer::onExit();
}

void ScrollView::forgetTouch(Touch* touch)
{
    std::erase(m_touches, touch);
}

void ScrollView::forgetTouches()
{
    while (!m_touches.empty())
        forgetTouch(m_touches.back());
    m_dragging = m_touchMoved = m_caught = false;
}

void ScrollView::settle()
{
    const Point rest = restingOffset(getContentOffset());
    if (!m_bounceable || rest == getContentOffset())
        return;
    setContentOffset(rest, true);
    // Set last, since the call above passes through stopMoving(), which clears it.
    m_settling = true;
}

void ScrollView::glide(float seconds)
{
    KeepAlive keepMe(this);
    Point offset = getContentOffset();
    // Whole steps of 1/60 s and a remainder keep the path nearly the same at any frame rate: 0.04
    // s makes 1, 1 and 0.4 frames. A speed of 10 moves the content by 10 in the first and falls to
    // 9.5, or to 6 beyond an end.
    for (float left = seconds * 60; left > 0; left -= 1)
    {
        const float frames = std::min(left, 1.f);
        offset += m_scrollDistance * frames;
        const Point rest = restingOffset(offset);
        if (!m_bounceable)
            offset = rest;
        m_scrollDistance = m_scrollDistance * std::pow(offset == rest ? friction : frictionBeyondEnd, frames);
    }
    // Compared with the old position, so before the offset is set: without bouncing, a clamped
    // step that changes nothing means that an end is reached.
    const bool done = m_scrollDistance.length() < slowest || (!m_bounceable && offset == getContentOffset());
    if (done)
        unschedule(&ScrollView::glide);
    // Keeps setContentOffset() from calling stopMoving(), which would end the glide at its first
    // step.
    m_gliding = true;
    setContentOffset(offset, false);
    m_gliding = false;
    if (done)
        settle();
}

void ScrollView::visit()
{
    if (!isVisible())
        return;
    // The view's rectangle, in the coordinates of the render target, bounds what is drawn; when
    // nothing of it is left, the children are not visited at all.
    const Affine toTarget = Renderer::shared()->getTransform() * nodeToParentTransform();
    const Clipping clipping(toTarget.apply(Rect({}, m_viewSize)));
    if (!clipping.isEmpty())
        Layer::visit();
}
