/*
 * Settles a sideways drag on a page and takes the touch from other delegates.
 */
#include "view/shapes/Leafing.h"

#include "Ext/GUI/TouchInside.h"
#include "engine/input/Touch.h"
#include "engine/input/TouchDispatcher.h"

int restingPage(float offset, const Touch* touch, int pageWidth, int shortestSwipe)
{
    const int way = static_cast<int>(touch->getStartLocation().x - touch->getLocation().x);
    // The cast below cuts towards zero. With pages of 600 and offset -700, a long swipe left gives
    // -1300 / 600, so page offset -1200.
    const int step = way > shortestSwipe ? -pageWidth : way < -shortestSwipe ? 0 : -pageWidth / 2;
    return static_cast<int>((offset + static_cast<float>(step)) / static_cast<float>(pageWidth)) * pageWidth;
}

void releaseUnder(Touch* touch, TouchDelegate* pages)
{
    if (movedX(touch) > movedY(touch))
        TouchDispatcher::shared()->cancelTouchExcept(touch, pages);
}
