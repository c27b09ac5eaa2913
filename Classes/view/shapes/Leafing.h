#pragma once

class Touch;
class TouchDelegate;

/**
 * Where a row of pages comes to rest when the finger has left it, as the row's offset: a swipe turns to the
 * next page, a shorter move to the nearest. The ends are the view's own.
 */
int restingPage(float offset, const Touch* touch, int pageWidth, int shortestSwipe = 20);

/**
 * For a view that moves its pages itself: what lies under the finger is no longer pressed once it goes
 * sideways. The view has to be asked before what its pages bring along, so its touch priority is 0.
 */
void releaseUnder(Touch* touch, TouchDelegate* pages);
