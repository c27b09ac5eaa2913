#include "scene/cropscene/ShownCity.h"

#include "controller/SceneController.h"

ImperialScene* shownCity()
{
    SceneController* scenes = SceneController::getInstance();
    return scenes->currentSceneId == SceneController::sceneCity ? scenes->getImperialScene() : nullptr;
}
