#pragma once

#include "Ext/ITouchDelegate.h"
#include "engine/node/Layer.h"

#include <map>

class CallAction;

/**
 * The camera of a scene that is larger than the window. Fingers drag, throw and pinch its target, which stays
 * within the world's bound; taps go to the delegate.
 *
 * Window space is the screen's, scene space the target's own.
 */
class ZVViewport : public Layer
{
public:
    enum class TouchMode
    {
        none = 0,
        single = 1, // one finger, tap or drag
        move = 3,   // a glide or a move by code
        pinch = 4,
        zoom = 5 // springing back after a pinch, or zooming by itself
    };

    static ZVViewport* create();
    bool init() override;
    void onEnter() override;
    void onExit() override;

    // What the owner sets. Neither target nor delegate is kept.
    void setViewPortTarget(Node* target) { viewPortTarget = target; }
    Node* getViewPortTarget() const { return viewPortTarget; }
    void setSceneSize(int width, int height)
    {
        sceneSize = {static_cast<float>(width), static_cast<float>(height)};
    }

    virtual float getCurZoomScale() { return curZoomScale; }
    virtual void setCurZoomScale(float scale) { curZoomScale = scale; }
    virtual float getTouchSlot() { return touchSlot; }
    virtual void setTouchSlot(float slot) { touchSlot = slot; }
    /** One finger neither drags nor reports its landing, and pinches zoom about the window's centre. */
    virtual bool getForceStopScroll() { return forceStopScroll; }
    virtual void setForceStopScroll(bool stop) { forceStopScroll = stop; }
    /** False does the same. */
    virtual bool getMovable() { return movable; }
    virtual void setMovable(bool can) { movable = can; }
    virtual bool getTouchable() { return touchable; }
    virtual void setTouchable(bool can) { touchable = can; }
    virtual float getZoomLimitationMin() { return zoomLimitationMin; }
    virtual void setZoomLimitationMin(float scale) { zoomLimitationMin = scale; }
    virtual float getZoomLimitationMax() { return zoomLimitationMax; }
    virtual void setZoomLimitationMax(float scale) { zoomLimitationMax = scale; }
    virtual TouchMode getTouchMode() { return touchMode; }
    virtual void setTouchMode(TouchMode mode) { touchMode = mode; }
    /** Where each finger landed, in window space, by touch id. */
    virtual const std::map<int, Point>& getFingerMap() { return fingerMap; }
    virtual void setFingerMap(const std::map<int, Point>& fingers) { fingerMap = fingers; }
    virtual const Point& getScrollStartPoint() { return scrollStartPoint; }
    virtual void setScrollStartPoint(const Point& point) { scrollStartPoint = point; }
    virtual const Point& getOperationStartPostition() { return operationStartPostition; }
    virtual void setOperationStartPostition(const Point& position) { operationStartPostition = position; }
    virtual float getZoomFingersDistance() { return zoomFingersDistance; }
    virtual void setZoomFingersDistance(float distance) { zoomFingersDistance = distance; }
    /** The zoom's centre in scene space. */
    virtual const Point& getNSZoomCenter() { return NSZoomCenter; }
    virtual void setNSZoomCenter(const Point& point) { NSZoomCenter = point; }
    /** The zoom's centre in window space. */
    virtual const Point& getWSZoomCenter() { return WSZoomCenter; }
    virtual void setWSZoomCenter(const Point& point) { WSZoomCenter = point; }
    virtual float getZoomOldScale() { return zoomOldScale; }
    virtual void setZoomOldScale(float scale) { zoomOldScale = scale; }
    /** Scene units. */
    virtual const Rect& getWorldBound() { return worldBound; }
    virtual void setWorldBound(const Rect& bound) { worldBound = bound; }
    virtual bool getIsProcessingScroll() { return isProcessingScroll; }
    virtual bool getIsProcessingZoom() { return isProcessingZoom; }
    virtual bool getIsLongClickCheckingScheduled() { return isLongClickCheckingScheduled; }
    virtual bool getIsScrollBegan() { return isScrollBegan; }
    virtual void setIsScrollBegan(bool began) { isScrollBegan = began; }
    virtual ITouchDelegate* getTouchDelegate() { return touchDelegate; }
    void setTouchDelegate(ITouchDelegate* delegate) { touchDelegate = delegate; }
    virtual bool getIsAutoZoom() { return isAutoZoom; }
    virtual void setIsAutoZoom(bool zoom) { isAutoZoom = zoom; }

    // Moves by code. Positions are the target's; the callback, which may be null, runs after an animated
    // move.
    void scrollTo(const Point& position, CallAction* callback, bool animated);
    /** A negative duration jumps. */
    void scrollBy(const Point& offset, CallAction* callback, float duration);
    void scrollToSmooth(const Point& position, CallAction* callback, float duration);
    void centOnPoint(const Point& scenePoint, bool animated);
    /** `stopInertia` ends the glide that runs, or else the next one. */
    void updatePosition(const Point& position, bool animated, float duration, bool bound, bool stopInertia);
    /** Within the bounds. */
    void applyPos(const Point& delta);
    /** Ends every motion of the camera. */
    void unscheduleAll();
    /** The scene's point under the window's centre. */
    Point getCurrentCenterGridPoint();

    // Bounds: moves the position to where the target may stand.
    bool boundPos(Point& position);
    bool adjustBoundPos(Point& position, float scale);

    // Zooming; fingers in window space
    void beginZoom(const Point& a, const Point& b);
    /** A scale of 0 follows the fingers. */
    void stepZoom(const Point& a, const Point& b, float scale);
    void endZoom();
    /** The zoom's centre stays where it is on the screen. */
    void applyZoom(float scale);
    /** The smallest scale at which the world's bound fills the window. */
    float getMinZoom();
    /** Back to scale 1 about a point of the window. */
    void doAutoZoom(const Point& point);
    void changeSceneZoom();
    void alignWithTargetCenter();
    /** The neutral scale. */
    static float getResolutionRate() { return 1; }

    /** At the current scale. */
    Size getMapSize() const { return mapSize * curZoomScale; }
    void setMapSize(const Size& size) { mapSize = size; }
    /** Milliseconds; wraps round. */
    static int getNowTime();
    void delayShowUI(float seconds);
    void teardown();

    void ccTouchesBegan(const TouchSet& touches, TouchEvent* event) override;
    void ccTouchesMoved(const TouchSet& touches, TouchEvent* event) override;
    void ccTouchesEnded(const TouchSet& touches, TouchEvent* event) override;
    void ccTouchesCancelled(const TouchSet& touches, TouchEvent* event) override;

    bool inertiaEnabled = true;      // a drag ends in a glide
    bool zoomSnapBackEnabled = true; // a pinch springs back to a comfortable scale
    bool moveLocked = false;         // moves of fingers are ignored, taps are not
    bool zoomEnabled = true;
    bool diamondBound = false; // the view also stays inside the diamond of a 2:1 map
    Point maxInertiaSpeed;     // of a glide along each axis, in points a frame; none while it is (0, 0)

private:
    bool hasTarget(const char* operation) const;
    RefObject* owner() const;
    bool isScrollBlocked() const { return forceStopScroll || !movable; }

    /** Whether the finger has left the place where it landed. */
    bool moveableCheck(const Touch* touch) const;
    void beginScroll(const Point& finger);
    void stepScroll(const Touch* touch);
    void measureSpeed(const Touch* touch);
    void endScroll(const Touch* touch);
    void endTap(Touch* touch);
    void endDrag(const Touch* touch);
    bool endPendingZoom();

    void boundToDiamond(Point& position, float scale) const;
    Point clampScroll(const Point& position) const;
    void scroll(const Point& position, CallAction* callback, float duration, bool eases);
    void moveTarget(const Point& position, bool animated, float duration);

    // The scales between which a pinch leaves the scene
    float smallestRest() const;
    float largestRest() const;

    // Every frame, as long as it takes
    void intervalMove(float seconds);
    void intervalZoom(float seconds);
    void zoomInOut(float seconds);

    Point lowLimit; // the target stands between -lowLimit and highLimit
    Point highLimit;
    bool outOfBounds = false;
    bool restedAfterGlide = false;
    float curZoomScale = 1;
    float touchSlot = 0;
    bool forceStopScroll = false;
    bool movable = true;
    bool touchable = true;
    float zoomLimitationMin = 0;
    float zoomLimitationMax = 0;
    TouchMode touchMode = TouchMode::none;
    std::map<int, Point> fingerMap;
    Point scrollStartPoint;        // window space
    Point operationStartPostition; // of the target
    float zoomFingersDistance = 0;
    Point NSZoomCenter;
    Point WSZoomCenter;
    float zoomOldScale = 1;
    Rect worldBound;
    bool isProcessingScroll = false;
    bool isProcessingZoom = false;
    bool isLongClickCheckingScheduled = false;
    bool isScrollBegan = false;
    ITouchDelegate* touchDelegate = nullptr;
    Node* viewPortTarget = nullptr;
    bool isAutoZoom = true;
    Size mapSize;
    Point touchDownPoint;
    int lastMoveTime = 0;
    Point lastMovePoint;
    Point inertiaSpeed; // points a frame
    bool movedSinceDown = false;
    Point autoZoomPan;
    float autoZoomStep = 0;
    bool autoZoomActive = false;
    float zoomSnapStep = 0;
    bool zoomEndPending = false;
    bool stopInertiaRequested = false;
    Size sceneSize;
};
