/*
 * Moves and scales a target node as fingers or callers ask, and holds it within the world's
 * bounds. Touches are kept by ID in fingerMap: one finger drags, two pinch, and touchMode says
 * what is going on. When fingers lift, the scheduled intervalMove() and intervalZoom() let the
 * target glide on or bring its scale back to rest. A new touch first stops these through
 * unscheduleAll(). Drags, glides and zooms pass through boundPos(), while scrolls by code are
 * limited by clampScroll().
 */
#include "Ext/ZVViewport.h"

#include "controller/GuideController.h"
#include "engine/action/CallActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/platform/View.h"
#include "model/GlobalData.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace
{
constexpr int scrollTag = 10000; // the action of a scroll by code
constexpr float easeRate = 3;
constexpr float tapSlop = 15;              // a finger that stays within is a tap
constexpr float countedInches = 1 / 300.f; // shorter moves say nothing of the finger's speed
constexpr unsigned restedMs = 79;          // a finger that rested this long throws nothing

// A speed of 10 points a step sinks below restSpeed after 74 steps, having covered about 238
// points.
constexpr float friction = 0.96f;
constexpr float restSpeed = 0.5f;

// A zoom by itself slows down by this factor and gets just past its end, where it is stopped.
constexpr float zoomFriction = 0.95f;
// Steps that shrink by 0.95 add up to 20 first steps at most. With the first one a nineteenth of
// the way, the end is reached in the 59th step.
constexpr double zoomSteps = 18.999996376037597;
constexpr double panSteps = 22.499988555908203;

// Where a scale comes to rest, as shares of the limits of a pinch.
constexpr double restingMin = 1.2;
constexpr double restingMax = 0.8;

bool rests(const Point& speed)
{
    return std::abs(speed.x) <= restSpeed && std::abs(speed.y) <= restSpeed;
}

/** It hears of the camera only while there is one. */
void tellHud(bool hide)
{
    if (GlobalData::shared()->hudCreated)
        UIComponent::getInstance()->onHideComponent(hide);
}

// Unlike std::clamp this is defined even when low is above high, which can happen when the scaled
// world is smaller than the window.
void clamp(float& value, float low, float high)
{
    if (value > high)
        value = high;
    else if (value < low)
        value = low;
}
} // namespace

ZVViewport* ZVViewport::create()
{
    return createWith<ZVViewport>(&ZVViewport::init);
}

bool ZVViewport::init()
{
    Layer::init();
    constexpr float slot = 2.5f;
    // Kept squared: 0 becomes 2.5 * 2.5 = 6.25, and a 3 that was set before becomes 9. A second
    // init() would square it again.
    touchSlot = touchSlot == 0 ? slot * slot : touchSlot * touchSlot;
    curZoomScale = getResolutionRate();
    return true;
}

void ZVViewport::onEnter()
{
    Layer::onEnter();
    TouchDispatcher::shared()->addStandardDelegate(this, 0);
}

void ZVViewport::onExit()
{
    TouchDispatcher::shared()->removeDelegate(this);
    teardown(); // it won't hear of fingers that lift from now on
    Layer::onExit();
}

void ZVViewport::teardown()
{
    fingerMap.clear();
    isProcessingScroll = false;
    isProcessingZoom = false;
}

int ZVViewport::getNowTime()
{
    // Goes through unsigned so that endDrag() can subtract two times as unsigned numbers, which
    // stays right when the count wraps around.
    return static_cast<int>(static_cast<unsigned>(Clock::milliseconds()));
}

void ZVViewport::delayShowUI(float /*seconds*/)
{
    if (restedAfterGlide)
        tellHud(true);
}

bool ZVViewport::hasTarget(const char* operation) const
{
    EXPECT_THAT_OR_LOG(viewPortTarget, "ZVViewport::%s needs a target", operation);
    return viewPortTarget != nullptr;
}

/** A touch may end the scene that hears of it, and the target with it. */
RefObject* ZVViewport::owner() const
{
    return dynamic_cast<RefObject*>(touchDelegate);
}

// Fingers

void ZVViewport::ccTouchesBegan(const TouchSet& touches, TouchEvent* /*event*/)
{
    if (touches.empty() || !hasTarget("ccTouchesBegan"))
        return;
    const KeepAlive kept(owner());
    tellHud(restedAfterGlide);
    // A finger catches whatever still moves: glide, zoom or scroll.
    unscheduleAll();
    if (fingerMap.size() >= 2)
        return;
    touchMode = TouchMode::none;
    for (const Touch* touch : touches)
    {
        // Three fingers that land at once all get in; the mode then stays none, and the branch at
        // the end just logs them.
        if (fingerMap.size() <= 2)
            fingerMap[touch->getID()] = touch->getLocation();
    }

    if (fingerMap.size() == 1)
    {
        Touch* touch = touches.front();
        movedSinceDown = false;
        isScrollBegan = false;
        touchMode = TouchMode::single;
        touchDownPoint = touch->getLocation();
        // The delegate hears of it twice, with the point in the target's space and with the touch
        // itself.
        if (touchDelegate && !isScrollBlocked())
        {
            touchDelegate->onSingleTouchBegin(viewPortTarget->convertToNodeSpace(touch->getLocation()));
            touchDelegate->onSingleTouchBegin(touch);
        }
    }
    else if (fingerMap.size() == 2)
    {
        touchMode = TouchMode::pinch;
        // The map is sorted by ID, so its first and last entries are the two fingers. The earlier
        // finger's place is current, as ccTouchesMoved() updates it.
        if (zoomEnabled)
            beginZoom(fingerMap.begin()->second, fingerMap.rbegin()->second);
    }
    else
    {
        LOG_INFO("begin:Touch not support with %d fingers", static_cast<int>(touches.size()));
    }
}

void ZVViewport::ccTouchesMoved(const TouchSet& touches, TouchEvent* /*event*/)
{
    if (!hasTarget("ccTouchesMoved") || moveLocked || GuideController::share()->getGuideLock())
        return;
    const KeepAlive kept(owner());
    // Just the fingers that began here count. Those turned away as third or later ones are
    // skipped.
    TouchSet known;
    for (Touch* touch : touches)
    {
        const auto finger = fingerMap.find(touch->getID());
        if (finger == fingerMap.end())
            continue;
        finger->second = touch->getLocation(); // where a second finger finds it
        known.push_back(touch);
    }

    if (known.size() == 1)
    {
        Touch* touch = known.front();
        // The finger must leave the tap range once; after that it drags even when it comes back
        // near its start. During a pinch one moving finger does nothing here, though its place was
        // noted above.
        if (touchMode != TouchMode::single || isScrollBlocked() || (!movedSinceDown && !moveableCheck(touch)))
            return;
        stepScroll(touch);
        // endDrag() reads this to tell a finger that rested from one that lifted while moving.
        lastMoveTime = getNowTime();
        measureSpeed(touch);
    }
    else if (known.size() == 2)
    {
        // The 0 asks stepZoom() to work the scale out from the fingers' distance.
        if (touchMode == TouchMode::pinch)
            stepZoom(known.front()->getLocation(), known.back()->getLocation(), 0);
    }
    else
    {
        LOG_INFO("move:Touch not support with %d fingers", static_cast<int>(known.size()));
        // Reached with no known finger or more than two. Once they are forgotten, further moves do
        // nothing until new fingers land.
        fingerMap.clear();
    }
}

void ZVViewport::ccTouchesEnded(const TouchSet& touches, TouchEvent* /*event*/)
{
    if (!hasTarget("ccTouchesEnded"))
        return;
    const KeepAlive kept(owner());
    autoZoomActive = false;
    if (touches.empty())
    {
        movedSinceDown = false;
    }
    else if (fingerMap.size() == 1)
    {
        // This may be the last finger of a pinch. It then counts as no tap, however little it
        // moved, and the mode single sends it on to endDrag().
        const bool pinched = endPendingZoom();
        if (pinched)
            touchMode = TouchMode::single;
        if (!moveableCheck(touches.front()) && !isScrollBegan && !pinched)
            endTap(touches.front());
        else if (touchMode == TouchMode::single)
            endDrag(touches.front());
    }
    else if (fingerMap.size() == 2)
    {
        LOG_INFO("end zoom------- end %d, finger(s)", static_cast<int>(touches.size()));
        for (const Touch* touch : touches)
            fingerMap.erase(touch->getID());
        // With one finger still down, the end of the zoom waits for it; with both gone, it follows
        // at once.
        zoomEndPending = true;
        if (fingerMap.empty())
        {
            endPendingZoom();
            return;
        }
        touchMode = TouchMode::pinch;
        isScrollBegan = false;
    }
    else
    {
        endPendingZoom();
        isScrollBegan = false;
    }
}

// Handled like a lift, so even a cancelled touch may end as a tap.
void ZVViewport::ccTouchesCancelled(const TouchSet& touches, TouchEvent* event)
{
    ccTouchesEnded(touches, event);
}

/** The pinch lasts until its last finger lifts. */
bool ZVViewport::endPendingZoom()
{
    // The result tells ccTouchesEnded() whether the lifted finger had been part of a pinch.
    if (!zoomEndPending)
        return false;
    endZoom();
    zoomEndPending = false;
    return true;
}

void ZVViewport::endTap(Touch* touch)
{
    fingerMap.clear();
    if (!touchDelegate)
        return;
    touchDelegate->onSingleTouchEnd(viewPortTarget->convertToNodeSpace(touch->getLocation()));
    touchDelegate->onSingleTouchEnd(touch);
}

void ZVViewport::endDrag(const Touch* touch)
{
    fingerMap.clear();
    isScrollBegan = false;
    // Moves that ended 79 ms ago still throw, 80 ms ago no longer. The glide is scheduled even at
    // zero speed, and then ends in its first step and reports autoMoveEnd().
    if (static_cast<unsigned>(getNowTime()) - static_cast<unsigned>(lastMoveTime) > restedMs)
        inertiaSpeed = {};
    if (!forceStopScroll)
        endScroll(touch);
}

bool ZVViewport::moveableCheck(const Touch* touch) const
{
    const Point way = touch->getLocation() - touchDownPoint;
    // The axes are checked one by one: a way of (14, 14) is still a tap, (15, 0) is not.
    return std::abs(way.x) >= tapSlop || std::abs(way.y) >= tapSlop;
}

// Dragging and gliding

void ZVViewport::beginScroll(const Point& finger)
{
    isScrollBegan = true;
    // Starts from the finger's present place, not from where it went down, so the target doesn't
    // jump by the 15 points of the tap range.
    scrollStartPoint = finger;
    operationStartPostition = viewPortTarget->getPosition();
    if (touchDelegate)
        touchDelegate->onBeginScroll(viewPortTarget->convertToNodeSpace(finger));
}

void ZVViewport::stepScroll(const Touch* touch)
{
    const Point finger = touch->getLocation();
    if (!isScrollBegan)
        beginScroll(finger);
    isProcessingScroll = true;
    // Measured from the start of the drag, not from the last step. A finger that went 50 points
    // past the limit must come back those 50 before the target follows again.
    const Point way = finger - scrollStartPoint;
    // The way is given in the target's own units: 30 points at a scale of 0.5 are 60.
    if (touchDelegate)
        touchDelegate->onStepScroll(viewPortTarget->convertToNodeSpace(finger),
                                    way / viewPortTarget->getScale());
    Point position = operationStartPostition + way;
    boundPos(position);
    viewPortTarget->setPosition(position);
}

/** Trembling is no move. The first step only marks where the finger is. */
void ZVViewport::measureSpeed(const Touch* touch)
{
    const View* view = View::shared();
    const Point place = convertTouchToNodeSpace(touch);
    const Point step = place - lastMovePoint;
    // The view's mean scale turns points into pixels, and the DPI turns those into inches. At 300
    // DPI a step counts from one pixel on.
    const float pixels = step.length() * (view->getScaleX() + view->getScaleY()) / 2;
    // lastMovePoint stays as it is, so small moves add up until they count together.
    if (pixels / static_cast<float>(view->getDPI()) < countedInches)
        return;
    inertiaSpeed = movedSinceDown ? step : Point();
    // A zero limit means none. With a limit of (30, 30) a step of (20, -50) becomes (20, -30).
    if (maxInertiaSpeed != Point())
    {
        clamp(inertiaSpeed.x, -maxInertiaSpeed.x, maxInertiaSpeed.x);
        clamp(inertiaSpeed.y, -maxInertiaSpeed.y, maxInertiaSpeed.y);
    }
    lastMovePoint = place;
    movedSinceDown = true;
}

void ZVViewport::endScroll(const Touch* touch)
{
    if (inertiaEnabled)
    {
        schedule(&ZVViewport::intervalMove);
        touchMode = TouchMode::move;
    }
    isProcessingScroll = false;
    if (touchDelegate)
        touchDelegate->onEndScroll(viewPortTarget->convertToNodeSpace(touch->getLocation()));
}

void ZVViewport::intervalMove(float /*seconds*/)
{
    // Set by updatePosition(). The glide ends here without a word to the delegate.
    if (stopInertiaRequested)
    {
        unschedule(&ZVViewport::intervalMove);
        stopInertiaRequested = false;
        return;
    }
    // The move comes before the slowing, so the first step has the finger's full speed.
    applyPos(inertiaSpeed);
    inertiaSpeed = inertiaSpeed * friction;
    restedAfterGlide = rests(inertiaSpeed);
    if (!restedAfterGlide)
        return;
    tellHud(true);
    unschedule(&ZVViewport::intervalMove);
    touchMode = TouchMode::none;
    if (touchDelegate)
        touchDelegate->autoMoveEnd();
}

void ZVViewport::applyPos(const Point& delta)
{
    if (!hasTarget("applyPos"))
        return;
    Point position = viewPortTarget->getPosition() + delta;
    boundPos(position);
    viewPortTarget->setPosition(position);
    // The centre moves by the wanted delta even if the bounds held the target back. Its point in
    // the target is therefore read anew, so that the next applyZoom() starts from a matching pair.
    WSZoomCenter += delta;
    NSZoomCenter = viewPortTarget->convertToNodeSpace(WSZoomCenter);
}

void ZVViewport::unscheduleAll()
{
    // Takes the callback of a scroll along, as both are one sequence under this tag.
    if (viewPortTarget)
        viewPortTarget->stopActionByTag(scrollTag);
    unschedule(&ZVViewport::intervalMove);
    unschedule(&ZVViewport::intervalZoom);
    unschedule(&ZVViewport::zoomInOut);
    // The mode survives just while autoZoomActive is set and it is neither move nor zoom.
    if (touchMode == TouchMode::move || touchMode == TouchMode::zoom || !autoZoomActive)
        touchMode = TouchMode::none;
}

// Bounds

bool ZVViewport::boundPos(Point& position)
{
    // Reads the scale afresh, so a caller that changes it must do so before asking for bounds.
    // alignWithTargetCenter() uses the stored value later.
    if (hasTarget("boundPos"))
        curZoomScale = viewPortTarget->getScale();
    return adjustBoundPos(position, curZoomScale);
}

bool ZVViewport::adjustBoundPos(Point& position, float scale)
{
    if (!hasTarget("adjustBoundPos"))
        return true;
    const Size window = Director::shared()->getWinSize();
    // Scaling moves the target's lower-left corner by this much, as it scales about its anchor.
    const Point shift = viewPortTarget->getAnchorPointInPoints() * (1 - scale);
    // A view on the rim of a diamond needs half a window more.
    const Point margin = diamondBound ? Director::shared()->getWinCentre() : Point();
    const Point far = Point(worldBound.size.width, worldBound.size.height) + margin;
    // Stored with its sign turned, so the position runs from -lowLimit to highLimit. With a window
    // 1000 wide, a world of 3000 from 0, a scale of 0.5, no shift and no margin, lowLimit.x is 500
    // and x runs from -500 to 0.
    lowLimit = far * scale - Point(window.width, window.height) + shift;
    highLimit = (worldBound.origin + margin) * scale - shift;

    const Point wanted = position;
    clamp(position.x, -lowLimit.x, highLimit.x);
    clamp(position.y, -lowLimit.y, highLimit.y);
    // Compared before the diamond is applied, so a correction by its rim does not count as out of
    // bounds.
    outOfBounds = position != wanted;
    tellHud(outOfBounds);
    if (diamondBound)
        boundToDiamond(position, scale);
    return true;
}

/** On a 2:1 map the rim climbs one point in two. */
void ZVViewport::boundToDiamond(Point& position, float scale) const
{
    // These are corners of the diamond as positions of the target, not as points on the map.
    const Point top(highLimit.x - worldBound.size.width * scale / 2, highLimit.y);
    const Point bottom(top.x, highLimit.y - worldBound.size.height * scale);
    const bool isLow = position.y <= (top.y + bottom.y) / 2;
    const Point vertex = isLow ? bottom : top;
    const int dx = std::abs(static_cast<int>(vertex.x - position.x));
    const int dy = std::abs(static_cast<int>(vertex.y - position.y));
    // The position must lie at least half as far from the corner in y as in x. With the upper
    // corner at (-500, 100) and a position of (-300, 60), dx is 200 and dy 40, so y goes to 100 -
    // 100 = 0. x is never changed here.
    if (2 * dy < dx)
        position.y = vertex.y + static_cast<float>(isLow ? dx / 2 : -(dx / 2));
}

Point ZVViewport::getCurrentCenterGridPoint()
{
    if (!hasTarget("getCurrentCenterGridPoint"))
        return {};
    // The reverse of centOnPoint(): with the window's centre at 500, a position of -500 and a
    // scale of 0.5 this gives 2000, and 500 - 2000 * 0.5 is -500 again.
    return (Director::shared()->getWinCentre() - viewPortTarget->getPosition()) / viewPortTarget->getScale();
}

// Moves by code

/** Past its beginning the scene stays where it is; at its end it stops. */
Point ZVViewport::clampScroll(const Point& position) const
{
    const Size window = Director::shared()->getWinSize();
    // A wanted value above 0 keeps the current one instead of going to 0. With a window of 1000
    // and a scene of 3000 at a scale of 0.5 the lowest is -500, so -800 ends at -500.
    const auto clampAxis = [](float wanted, float current, float lowest)
    { return wanted > 0 ? current : std::max(wanted, lowest); };
    return {clampAxis(position.x, viewPortTarget->getPositionX(),
                      window.width - sceneSize.width * viewPortTarget->getScaleX()),
            clampAxis(position.y, viewPortTarget->getPositionY(),
                      window.height - sceneSize.height * viewPortTarget->getScaleY())};
}

void ZVViewport::scroll(const Point& position, CallAction* callback, float duration, bool eases)
{
    const Point end = clampScroll(position);
    unscheduleAll();
    // Set after unscheduleAll(), which may clear the mode.
    touchMode = TouchMode::move;
    // A negative duration means a jump, and the callback is not run.
    if (duration < 0)
    {
        viewPortTarget->setPosition(end);
        return;
    }
    ActionInterval* move = MoveTo::create(duration, end);
    if (eases)
        move = EaseOut::create(move, easeRate);
    // The callback follows the move within one sequence, so a scroll that is stopped early never
    // runs it.
    Sequence* steps = callback ? Sequence::create(move, callback) : Sequence::create(move);
    steps->setTag(scrollTag);
    viewPortTarget->runAction(steps);
}

void ZVViewport::scrollTo(const Point& position, CallAction* callback, bool animated)
{
    if (hasTarget("scrollTo"))
        scroll(position, callback, animated ? 0.4f : -1, true);
}

void ZVViewport::scrollBy(const Point& offset, CallAction* callback, float duration)
{
    // The offset is the way of the view over the scene, so the target goes the other way: an
    // offset of 100 takes it from -300 to -400.
    if (hasTarget("scrollBy"))
        scroll(viewPortTarget->getPosition() - offset, callback, duration, true);
}

void ZVViewport::scrollToSmooth(const Point& position, CallAction* callback, float duration)
{
    // Raised to 0 at least, so that this never becomes the jump without a callback.
    if (hasTarget("scrollToSmooth"))
        scroll(position, callback, std::max(0.f, duration), false);
}

void ZVViewport::moveTarget(const Point& position, bool animated, float duration)
{
    if (animated)
        viewPortTarget->runAction(MoveTo::create(duration, position));
    else
        viewPortTarget->setPosition(position);
}

void ZVViewport::centOnPoint(const Point& scenePoint, bool animated)
{
    if (!hasTarget("centOnPoint"))
        return;
    Point position = Director::shared()->getWinCentre() - scenePoint * viewPortTarget->getScale();
    boundPos(position);
    moveTarget(position, animated, 0.3f);
}

void ZVViewport::updatePosition(const Point& position, bool animated, float duration, bool bound,
                                bool stopInertia)
{
    if (!hasTarget("updatePosition"))
        return;
    stopInertiaRequested = stopInertia;
    // Stops a scroll by code as well, along with its callback.
    viewPortTarget->stopAllActions();
    Point end = position;
    if (bound)
        boundPos(end);
    moveTarget(end, animated, duration);
}

// Zooming

void ZVViewport::beginZoom(const Point& a, const Point& b)
{
    if (!hasTarget("beginZoom"))
        return;
    zoomFingersDistance = a.distance(b);
    // Where scrolling is blocked, the zoom keeps to the middle of the window, wherever the fingers
    // are.
    WSZoomCenter = isScrollBlocked() ? Director::shared()->getWinCentre() : (a + b) / 2;
    // The point of the target that lies under the centre now; applyZoom() keeps it there.
    NSZoomCenter = viewPortTarget->convertToNodeSpace(WSZoomCenter);
    zoomOldScale = viewPortTarget->getScale();
    operationStartPostition = viewPortTarget->getPosition();
    if (touchDelegate)
        touchDelegate->onBeginZoom(a, b);
}

void ZVViewport::stepZoom(const Point& a, const Point& b, float scale)
{
    if (!zoomEnabled || !hasTarget("stepZoom"))
        return;
    isProcessingZoom = true;
    if (scale == 0)
    {
        if (zoomFingersDistance <= 0)
            return; // two fingers on one spot tell nothing
        // Taken from the start of the pinch, so errors don't add up: fingers that go from 100 to
        // 150 points apart turn a scale of 0.8 into 1.2.
        scale = a.distance(b) / zoomFingersDistance * zoomOldScale;
        clamp(scale, zoomLimitationMin, zoomLimitationMax);
    }
    applyZoom(scale);
    if (touchDelegate)
        touchDelegate->onStepZoom(a, b);
}

void ZVViewport::applyZoom(float scale)
{
    if (!zoomEnabled || !hasTarget("applyZoom"))
        return;
    // The scale is set first, because the transform and the bounds below depend on it. If the
    // point under the centre then lands at 120 instead of 100, the position goes back by 20.
    viewPortTarget->setScale(scale);
    // The scene that holds the target may itself be scaled, as the city and the map are.
    const Node* scene = viewPortTarget->getParent();
    const Point centre = scene ? scene->convertToNodeSpace(WSZoomCenter) : WSZoomCenter;
    Point position =
        viewPortTarget->getPosition() + centre - viewPortTarget->nodeToParentTransform().apply(NSZoomCenter);
    boundPos(position);
    viewPortTarget->setPosition(position);
}

// Limits of 0.5 and 2 let a pinch go that far, but the scale then returns to between 0.6 and 1.6.
float ZVViewport::smallestRest() const
{
    return static_cast<float>(restingMin * zoomLimitationMin);
}

float ZVViewport::largestRest() const
{
    return static_cast<float>(restingMax * zoomLimitationMax);
}

void ZVViewport::endZoom()
{
    if (!hasTarget("endZoom"))
        return;
    const float scale = viewPortTarget->getScale();
    float end = scale;
    if (zoomSnapBackEnabled && scale >= largestRest())
        end = largestRest();
    else if (zoomSnapBackEnabled && scale < smallestRest())
        end = smallestRest();
    if (end != scale)
    {
        // From 2 back to 1.6 the first step is 0.4 / 19, about 0.021; intervalZoom() makes each
        // further one smaller.
        zoomSnapStep = static_cast<float>(std::abs(scale - end) / zoomSteps);
        touchMode = TouchMode::zoom;
        schedule(&ZVViewport::intervalZoom);
    }
    isProcessingZoom = false;
    // The delegate gets the scale at which the zoom will rest, which may not be reached yet.
    if (touchDelegate)
        touchDelegate->onEndZoom(end);
}

void ZVViewport::intervalZoom(float /*seconds*/)
{
    if (!zoomEnabled)
        return;
    applyPos(inertiaSpeed);
    inertiaSpeed = inertiaSpeed * friction;

    const float scale = viewPortTarget->getScale();
    const float low = smallestRest();
    const float high = largestRest();
    // Comparing floats exactly works because the last step sets the limit itself, through max or
    // min below.
    const bool settled = scale == low || scale == high || (scale > low && scale < high);
    // The scale may be at rest while the glide isn't; the schedule ends when both are.
    if (settled && rests(inertiaSpeed))
    {
        unschedule(&ZVViewport::intervalZoom);
        touchMode = TouchMode::none;
    }
    if (settled)
        return;
    applyZoom(scale > high ? std::max(scale - zoomSnapStep, high) : std::min(scale + zoomSnapStep, low));
    zoomSnapStep *= zoomFriction;
}

float ZVViewport::getMinZoom()
{
    if (!hasTarget("getMinZoom"))
        return 1;
    const Size window = Director::shared()->getWinSize();
    const Size& content = viewPortTarget->getContentSize();
    // The larger share wins, so that the world fills the window both ways: 1000 by 600 on a world
    // of 4000 by 2000 gives 0.25 and 0.3, hence 0.3.
    return std::max(content.width > 0 ? window.width / worldBound.size.width : 1,
                    content.height > 0 ? window.height / worldBound.size.height : 1);
}

void ZVViewport::doAutoZoom(const Point& point)
{
    if (!hasTarget("doAutoZoom"))
        return;
    const Point finger(32, 0);
    autoZoomActive = true;
    touchMode = TouchMode::zoom;
    // Plays a pinch with two fingers 64 points apart around the point, which sets the centre that
    // applyZoom() needs.
    beginZoom(point - finger, point + finger);
    autoZoomStep = static_cast<float>(std::abs(getResolutionRate() - viewPortTarget->getScale()) / zoomSteps);
    // Heads for position 0. From -225 the first step is 10, and the steps together would go a
    // little past 0 if the bounds let them.
    autoZoomPan = isScrollBlocked() ? Point() : -viewPortTarget->getPosition() / static_cast<float>(panSteps);
    schedule(&ZVViewport::zoomInOut);
}

void ZVViewport::zoomInOut(float /*seconds*/)
{
    const float neutral = getResolutionRate();
    const float scale = viewPortTarget->getScale();
    if (scale != neutral)
    {
        applyZoom(scale > neutral ? std::max(scale - autoZoomStep, neutral)
                                  : std::min(scale + autoZoomStep, neutral));
        autoZoomStep *= zoomFriction;
    }
    if (!rests(autoZoomPan))
    {
        applyPos(autoZoomPan);
        autoZoomPan = autoZoomPan * friction;
    }
    else if (scale == neutral)
    {
        unschedule(&ZVViewport::zoomInOut);
        touchMode = TouchMode::none;
    }
}

void ZVViewport::changeSceneZoom()
{
    if (!hasTarget("changeSceneZoom"))
        return;
    // Serves both as the change of scale and as the animation's seconds.
    constexpr float step = 0.2f;
    const Point oldPosition = viewPortTarget->getPosition();
    const float oldScale = viewPortTarget->getScale();
    // Where it ends is found by going there.
    scrollTo(oldPosition * ((oldScale - step) / oldScale), nullptr, false);
    applyZoom(oldScale - step);
    const Point position = viewPortTarget->getPosition();
    const float scale = viewPortTarget->getScale();
    // Put back within the same call, so the jump to the end is not drawn; the actions then go
    // there from the old place.
    viewPortTarget->setPosition(oldPosition);
    viewPortTarget->setScale(oldScale);
    viewPortTarget->runAction(Spawn::create(MoveTo::create(step, position), ScaleTo::create(step, scale)));
}

void ZVViewport::alignWithTargetCenter()
{
    if (!hasTarget("alignWithTargetCenter"))
        return;
    const Point scene(sceneSize.width, sceneSize.height);
    // The scale that boundPos() saw last, or the one from init() if it never ran.
    viewPortTarget->setScale(curZoomScale);
    viewPortTarget->setPosition(Director::shared()->getWinCentre() - scene / 2);
}
