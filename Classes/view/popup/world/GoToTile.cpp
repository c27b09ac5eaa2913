/*
 * Takes the player to a tile, either by moving the world map that is already shown or by changing
 * to the world scene with the tile's index. What should happen on arrival is left in
 * WorldController's fields, and these are set before the journey starts, so that they are there
 * however soon the map reads them.
 */
#include "view/popup/world/GoToTile.h"

#include "Ext/Everyday.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/WorldMapView.h"

void goToTile(int index)
{
    if (WorldMapView* map = shownMap())
        map->gotoHomeTile(WorldController::getPointByIndex(index));
    else
        SceneController::getInstance()->gotoScene(SceneController::sceneWorld, false, true, index);
}

void goToTile(const Point& tile)
{
    if (WorldMapView* map = shownMap())
        map->gotoHomeTile(tile);
    else
        goToTile(WorldController::getIndexByPoint(tile));
}

void goToTileAndOpenIt(int index)
{
    WorldController::getInstance()->openTileAfterLoad = index;
    goToTile(index);
}

void goToTileAndOpenIt(int index, const Point& tile)
{
    WorldController::getInstance()->openTileAfterLoad = index;
    goToTile(tile);
}

void putOffIntroduction()
{
    UserDefaults* saved = UserDefaults::shared();
    // The key holds the uid, so each player on the device has a mark of their own; once it is set,
    // later calls do nothing.
    const std::string introduced = player().uid + "isFirstPop";
    if (saved->getInt(introduced) != 0)
        return;
    WorldController::getInstance()->isGotoWorldPending = true;
    saved->setInt(introduced, 1);
    saved->flush();
}

void goToPlaceBuilding(WorldCityType kind, int index)
{
    WorldController* world = WorldController::getInstance();
    world->isPlacingTerritory = true;
    world->placeTerritoryType = kind;
    world->placeTerritoryIndex = index;
    world->openTileAfterLoad = index;
    if (WorldMapView* map = shownMap())
        map->gotoHomeTile(WorldController::getPointByIndex(index), true);
    else
    {
        // Needed only when the scene changes; a map already on show is just moved.
        putOffIntroduction();
        goToTile(index);
    }
    PopupViewController::getInstance()->removeAllPopupView();
}
