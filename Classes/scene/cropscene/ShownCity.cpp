#include "scene/cropscene/ShownCity.h"

#include "controller/SceneController.h"
#include "scene/dragon/DragonScene.h"
#include "scene/world/WorldMapView.h"

ImperialScene* shownCity()
{
    SceneController* scenes = SceneController::getInstance();
    return scenes->currentSceneId == SceneController::sceneCity ? scenes->getImperialScene() : nullptr;
}

bool returnToCity()
{
    WorldMapView* map = WorldMapView::instance();
    DragonScene* valley = DragonScene::current();
    if (map)
        map->leaveWorld();
    else if (valley)
        valley->leaveDragonScene();
    return map || valley;
}
