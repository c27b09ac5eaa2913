#pragma once

#include "engine/base/Geometry.h"

class Touch;

/** Who hears what fingers do on a viewport. Points are in the scene's space unless said otherwise. */
class ITouchDelegate
{
public:
    virtual bool onBeginScroll(const Point& /*point*/) { return true; }
    /** `delta` since the drag began. */
    virtual void onStepScroll(const Point& /*point*/, const Point& /*delta*/) {}
    virtual void onEndScroll(const Point& /*point*/) {}

    virtual void onSingleTouchBegin(const Point& /*point*/) {}
    /** A tap: the finger did not wander. */
    virtual void onSingleTouchEnd(const Point& /*point*/) {}

    // The two fingers, in window space
    virtual void onBeginZoom(const Point& /*a*/, const Point& /*b*/) {}
    virtual void onStepZoom(const Point& /*a*/, const Point& /*b*/) {}
    /** With the scale at which it will settle. */
    virtual void onEndZoom(float /*scale*/) {}

    /** A glide came to rest. */
    virtual void autoMoveEnd() {}

    // Each comes right after its namesake with a point
    virtual void onSingleTouchBegin(Touch* /*touch*/) {}
    virtual void onSingleTouchEnd(Touch* /*touch*/) {}

protected:
    ~ITouchDelegate() = default;
};
