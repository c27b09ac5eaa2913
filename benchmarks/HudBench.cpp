#include "Bench.h"

#include "controller/SceneController.h"
#include "engine/base/BoxedValue.h"
#include "engine/node/Node.h"
#include "model/GlobalData.h"
#include "view/popup/UIComponent.h"

BENCH("a second of the full head-up display", 5)
{
    const AutoreleasePool pool;
    SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
    UIComponent* hud = UIComponent::getInstance();
    hud->onSceneChanged(nullptr);
    hud->m_testFeedBackNode->setVisible(true);
    ResourceInfo& resources = GlobalData::shared()->resourceInfo;
    measure(
        [&]
        {
            const AutoreleasePool round;
            hud->onEnterFrame(1);
            hud->updateTime(1);
            hud->updateFreeBuff(1);
            for (int* amount : {&resources.wood, &resources.food, &resources.iron, &resources.stone})
                *amount += 3500;
            hud->onCityResoureceUpdate(BoxedBool::create(true));
        });
    UIComponent::purgeData();
}
