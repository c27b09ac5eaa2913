#pragma once

#include "engine/base/Geometry.h"
#include "model/WorldTypes.h"

/** Shows the tile on the world map, from any scene. */
void goToTile(int index);
void goToTile(const Point& tile);
/** The same; the tile's ring opens once its area has come. */
void goToTileAndOpenIt(int index);
/** For an index that may be one of another map: `tile` is where it lies there. */
void goToTileAndOpenIt(int index, const Point& tile);
/** The map's introduction, if it is still due, waits for the next visit. */
void putOffIntroduction();
/**
 * Closes everything and shows the tile, from any scene; once its area has come, the player places an
 * alliance's building there. Of which uid, resource or flag, `WorldController` has been told.
 */
void goToPlaceBuilding(WorldCityType kind, int index);
