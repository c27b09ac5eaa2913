/*
 * Tells which of city and world map is on screen, and leads the player to a place in the city.
 * From the map or the valley, goInCity leaves first and stores the place for the city to take up;
 * in the city it moves there at once.
 */
#include "scene/cropscene/ShownCity.h"

#include "controller/FunBuildController.h"
#include "controller/PopupViewController.h"
#include "controller/QuestController.h"
#include "controller/SceneController.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/dragon/DragonScene.h"
#include "scene/world/WorldMapView.h"

ImperialScene* shownCity()
{
    SceneController* scenes = SceneController::getInstance();
    return scenes->currentSceneId == SceneController::sceneCity ? scenes->getImperialScene() : nullptr;
}

WorldMapView* shownMap()
{
    const bool isOnMap = SceneController::getInstance()->currentSceneId == SceneController::sceneWorld;
    return isOnMap ? WorldMapView::instance() : nullptr;
}

bool returnToCity()
{
    // Both are read before leaving, so the result tells where the player was, whatever instance()
    // gives afterwards. When both exist, only the map is left.
    WorldMapView* map = WorldMapView::instance();
    DragonScene* valley = DragonScene::current();
    if (map)
        map->leaveWorld();
    else if (valley)
        valley->leaveDragonScene();
    return map || valley;
}

void goInCity(int place)
{
    PopupViewController::getInstance()->removeAllPopupView();
    if (returnToCity())
    {
        FunBuildController::getInstance()->m_gotoType = place;          // it goes on there
        QuestController::getInstance()->m_goTargetAfterWorld = nullptr; // an earlier wish, still due
    }
    else if (ImperialScene* city = shownCity())
        city->onMoveToBuildAndPlay(place, false, 0, 0);
}
