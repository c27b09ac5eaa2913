#include "Bench.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "controller/SceneController.h"
#include "engine/base/BoxedValue.h"
#include "engine/node/Node.h"
#include "model/GlobalData.h"
#include "view/popup/hud/UIComponent.h"

BENCH("a second of the full head-up display", 5)
{
    const AutoreleasePool pool;
    SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
    UIComponent* hud = UIComponent::getInstance();
    hud->onSceneChanged(nullptr);
    hud->m_testFeedBackNode->setVisible(true);
    ResourceInfo& resources = GlobalData::shared()->resourceInfo;
    const CCLabelQJ* const labels[] = {hud->m_wood, hud->m_food, hud->m_iron, hud->m_stone,
                                       hud->m_lblTestFeedBack};
    measure(
        [&]
        {
            const AutoreleasePool round;
            hud->onEnterFrame(1);
            hud->updateTime(1);
            hud->updateFreeBuff(1);
            for (int* amount : {&resources.wood, &resources.food, &resources.iron, &resources.stone})
                *amount = (*amount + 3500) % 900000; // each time another text
            hud->onCityResoureceUpdate(BoxedBool::create(true));
            for (const CCLabelQJ* label : labels)
                keep(label->getContentSize()); // laid out only when it is looked at
        });
    UIComponent::purgeData();
}
