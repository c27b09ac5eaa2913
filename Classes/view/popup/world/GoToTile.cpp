#include "view/popup/world/GoToTile.h"

#include "Ext/Everyday.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "scene/world/WorldMapView.h"

static void goToTile(int index, const Point& tile, int startIndex)
{
    WorldController::getInstance()->openTileAfterLoad = index;
    SceneController* scenes = SceneController::getInstance();
    if (scenes->currentSceneId != SceneController::sceneWorld)
        scenes->gotoScene(SceneController::sceneWorld, false, true, startIndex);
    else if (WorldMapView* map = WorldMapView::instance())
        map->gotoHomeTile(tile);
}

void goToTileAndOpenIt(int index)
{
    goToTile(index, WorldController::getPointByIndex(index), index);
}

void goToTileAndOpenIt(int index, const Point& tile)
{
    goToTile(index, tile, WorldController::getIndexByPoint(tile));
}

void putOffIntroduction()
{
    UserDefaults* saved = UserDefaults::shared();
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
    SceneController* scenes = SceneController::getInstance();
    if (scenes->currentSceneId != SceneController::sceneWorld)
    {
        putOffIntroduction();
        scenes->gotoScene(SceneController::sceneWorld, false, true, index);
    }
    else if (WorldMapView* map = WorldMapView::instance())
        map->gotoHomeTile(WorldController::getPointByIndex(index), true);
    PopupViewController::getInstance()->removeAllPopupView();
}
