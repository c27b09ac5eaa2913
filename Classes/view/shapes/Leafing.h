#pragma once

class Touch;

/**
 * Where a row of pages comes to rest when the finger has left it, as the row's offset: a swipe turns to the
 * next page, a shorter move to the nearest. The ends are the view's own.
 */
int restingPage(float offset, const Touch* touch, int pageWidth, int shortestSwipe = 20);
