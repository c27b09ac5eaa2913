/*
 * Checks where a tile panel puts its buttons, how its height grows with them and which touches
 * close it. A small subclass builds the panel without a tile, and the tests then ask it for
 * positions, widths and its parent.
 */
#include "kit/Game.h"

#include "engine/control/Button.h"
#include "engine/node/Scene.h"
#include "scene/world/BaseTileInfo.h"

namespace
{
class PanelWithButtons : public BaseTileInfo
{
public:
    static PanelWithButtons* create(unsigned count)
    {
        auto* panel = new PanelWithButtons;
        panel->autorelease();
        panel->init(true);
        // The height is set first, since setButtonCount adds 84 to it for a second row: with three
        // or four buttons, 400 becomes 484.
        panel->setBgHeight(400);
        panel->setButtonCount(count, true);
        return panel;
    }

private:
    PanelWithButtons() : BaseTileInfo(0u) {}
};
using TilePanel = Game;
} // namespace

TEST_F(TilePanel, ButtonsStandInPairsBelowAnOddOne)
{
    const struct
    {
        float height;
        std::vector<Point> places;
    } cases[] = {{400, {{0, 5}}},
                 {484, {{-128, -79}, {128, -79}, {0, 5}}},
                 {484, {{-128, 5}, {128, 5}, {-128, -79}, {128, -79}}}};
    for (const auto& [panelHeight, places] : cases)
    {
        const auto count = static_cast<unsigned>(places.size());
        const PanelWithButtons* panel = PanelWithButtons::create(count);
        EXPECT_EQ(panel->getBgHeight(), panelHeight);
        for (unsigned place = 1; place <= count; ++place)
            EXPECT_EQ(panel->getButton(place)->getPosition(), places[place - 1]) << place << " of " << count;
        // Two buttons of 244 with 12 between them are as wide as a single one: 244 + 12 + 244 =
        // 500.
        EXPECT_EQ(panel->getButton(count)->getPreferredSize().width, count % 2 == 1 ? 500 : 244);
        EXPECT_FALSE(panel->getButton(count + 1));
    }
}

TEST_F(TilePanel, OnlyATouchBesideItClosesIt)
{
    // Holds the panel once it has left the scene, so that getParent can still be asked.
    const CCSafeObject<PanelWithButtons> panel = PanelWithButtons::create(0);
    scene()->addChild(panel);
    touch(node(panel, "m_tileBg"));
    EXPECT_TRUE(panel->getParent());
    touch(Point(320, 100));
    EXPECT_FALSE(panel->getParent());
}
