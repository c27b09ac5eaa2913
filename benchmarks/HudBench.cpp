#include "Bench.h"

#include "controller/SceneController.h"
#include "engine/base/RefObject.h"
#include "view/popup/UIComponent.h"

BENCH("a second of the full head-up display", 5)
{
    const AutoreleasePool pool;
    SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
    UIComponent* hud = UIComponent::getInstance();
    hud->onSceneChanged(nullptr);
    measure(
        [&]
        {
            const AutoreleasePool round;
            hud->onEnterFrame(1);
            hud->updateTime(1);
            hud->updateFreeBuff(1);
        });
    UIComponent::purgeData();
}
