/*
 * Measures what the head-up display does in one second of play: its three periodic updates, then
 * new resource amounts and the layout of the five labels that show text.
 */
#include "Bench.h"
#include "Measured.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "engine/base/BoxedValue.h"
#include "kit/Hud.h"

BENCH("a second of the full head-up display", 5)
{
    class ShownHud : public Measured<HudGame>
    {
    public:
        UIComponent* display() const { return hud; }
    };
    const ShownHud game;
    UIComponent* hud = game.display();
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
            // The remainder keeps the amounts below 900000 however many rounds are run: 898000 +
            // 3500 = 901500 becomes 1500.
            for (int* amount : {&resources.wood, &resources.food, &resources.iron, &resources.stone})
                *amount = (*amount + 3500) % 900000; // each time another text
            hud->onCityResoureceUpdate(BoxedBool::create(true));
            // Without asking for the sizes, the cost of the new texts would stay out of the
            // measurement.
            for (const CCLabelQJ* label : labels)
                keep(label->getContentSize()); // laid out only when it is looked at
        });
}
