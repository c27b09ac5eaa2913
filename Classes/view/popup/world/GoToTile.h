#pragma once

#include "engine/base/Geometry.h"

/** Shows the tile on the world map, from any scene; its ring opens once its area has come. */
void goToTileAndOpenIt(int index);
/** The same where the index may be one of another map: `tile` is where it lies there. */
void goToTileAndOpenIt(int index, const Point& tile);
/** The map's introduction, if it is still due, waits for the next visit. */
void putOffIntroduction();
