#include "view/popup/world/GoToTile.h"

#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "scene/world/WorldMapView.h"

void goToTileAndOpenIt(int index)
{
    WorldController::getInstance()->openTileAfterLoad = index;
    SceneController* scenes = SceneController::getInstance();
    if (scenes->currentSceneId != SceneController::sceneWorld)
        scenes->gotoScene(SceneController::sceneWorld, false, true, index);
    else if (WorldMapView* map = WorldMapView::instance())
        map->gotoTilePoint(WorldController::getPointByIndex(index), false);
}
