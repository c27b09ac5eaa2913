#pragma once

class ImperialScene;
class WorldMapView;

/** Null while the city is not what the player sees. */
ImperialScene* shownCity();
/** Null while the world map is not what the player sees. */
WorldMapView* shownMap();
/** From the world map or the dragon valley. False when the player is in neither. */
bool returnToCity();
/** From anywhere, closing all popups: to a building, to the highest of a type or a place for one, or to a
 * slot. */
void goInCity(int place);
