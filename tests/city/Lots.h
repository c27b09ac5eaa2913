#pragma once

#include "engine/base/Geometry.h"
#include "engine/director/Director.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"

/** Where the shown city's building or lot lies. */
inline Point onScreen(int key)
{
    const Point place = shownCity()->getTileCenterPos(key);
    return shownCity()->onGetSceenPt(place.x, place.y);
}

/** Where the camera has gone, or -1 when that is no lot. */
inline int lotInMiddle()
{
    const Size window = Director::shared()->getWinSize();
    const auto distance = [&](int lot) {
        return onScreen(lot).distance({window.width / 2, window.height / 2});
    };
    int nearest = 1;
    for (int lot = 2; lot < 58; ++lot)
        nearest = distance(lot) < distance(nearest) ? lot : nearest;
    return distance(nearest) < 100 ? nearest : -1;
}
