#include "Bench.h"
#include "Measured.h"

#include "Ext/CCBatchNode.h"
#include "kit/FullCity.h"
#include "kit/Player.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/Person.h"
#include "view/popup/items/BackpackView.h"

namespace
{
constexpr int figures = 40;
constexpr int buildingsDepth = 199; // of the batch that most buildings stand in

/** The running game with its display, all slots built, troops on the march and a ship in the port, seen from
 * as far away as the camera goes. */
class BusyCity : public Measured<Player>
{
public:
    BusyCity()
    {
        GlobalData::shared()->playerInfo.allianceInfo.uid = "ours";
        fullCity::visit();
        pass(3s);
        for (const int barracks : {423000009, 424000010, 425000011, 426000012})
        {
            FunBuildController::getInstance()->m_soldiersShown[barracks / 1000] = 100000;
            city()->onPlayMoveTroops(barracks);
        }
        lookAt(ImperialScene::cityWidth / 2.f, ImperialScene::cityHeight / 2.f);
        addFigures();
        pass(5s); // the particles are all out
    }

    using Player::city;

    void measureFrames(const Point& scrolling)
    {
        constexpr int frames = 60;
        leaveGL();
        measureEach(frames,
                    [&](int frame)
                    {
                        m_ground->setPosition(m_ground->getPosition() +
                                              scrolling * (frame < frames / 2 ? 1 : -1));
                        frameUpToGL();
                    });
        makeCurrent();
    }

    /** A second of the open city, and of one that a panel hides. */
    void measureUnderPanel()
    {
        constexpr int frames = 60;
        const auto second = [this]
        {
            for (int i = 0; i < frames; ++i)
                frameUpToGL();
        };
        leaveGL();
        measureInRunsOf("seconds of the open city", second);
        makeCurrent();
        openPanel<BackpackView>(0, BackpackView::speedUps);
        pass(2s);
        frame(); // the first one that is drawn learns that nothing shows through
        leaveGL();
        measure(second);
        makeCurrent();
    }

    /** The most that any view takes on a way across the city. */
    unsigned countDrawCalls()
    {
        unsigned most = 0;
        for (float x = 0; x <= ImperialScene::cityWidth; x += 400)
        {
            for (const float y : {0.f, ImperialScene::cityHeight / 2.f, 1.f * ImperialScene::cityHeight})
            {
                lookAt(x, y);
                pass(300ms);
                most = std::max(most, Director::shared()->getDrawCalls());
            }
        }
        return most;
    }

private:
    static void lookAt(float x, float y) { city()->moveToPosQ(x, y, 2, 0, 0.35f, true, false); }

    /** Among the buildings, at every depth. */
    void addFigures()
    {
        Node* mark = Node::create();
        city()->addToMovingLayer(mark);
        m_ground = mark->getParent();
        Node* buildings = nullptr;
        for (Node* layer : m_ground->getChildren())
        {
            if (layer->getZOrder() == buildingsDepth && dynamic_cast<CCBatchNode*>(layer))
                buildings = layer;
        }
        ASSERT_TRUE(buildings);
        const std::vector<Point> round = {{100, -50}, {100, 50}, {-100, 50}, {-100, -50}};
        for (int i = 0; i < figures; ++i)
        {
            const int slot = ImperialScene::slotCount - 1 - i;
            const Node* lot = node(city(), "m_node" + std::to_string(slot));
            m_figures.emplace_back(Person::create(static_cast<int>(lot->getPositionX()),
                                                  static_cast<int>(lot->getPositionY()), buildings,
                                                  lot->getZOrder() * 1000, round, 3, 0, 0));
            ASSERT_TRUE(m_figures.back());
        }
    }

    Node* m_ground = nullptr;
    std::vector<CCSafeObject<Person>> m_figures;
};
} // namespace

BENCH("a frame of the full city, up to the GL", 3)
{
    BusyCity game;
    game.picture("bench-city");
    game.measureFrames({0, 0});
}

BENCH("a frame of the full city while it scrolls", 3)
{
    BusyCity().measureFrames({5, 2});
}

BENCH("a second of the full city under a panel", 0.5)
{
    BusyCity().measureUnderPanel();
}

BENCH("a frame of the full city, at its worst", 100)
{
    countAs("draw calls", BusyCity().countDrawCalls());
}

BENCH("a second's tick of the full city", 10)
{
    BusyCity game;
    measure(
        []
        {
            const AutoreleasePool round;
            BusyCity::city()->onEnterFrame(1);
        });
}
