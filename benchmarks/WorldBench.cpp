/*
 * Measures the world map: single frames at rest and scrolling, the worst frame of a fling, the way
 * in from the city, and the nodes that a long journey leaves behind. `Kingdom` first fills the map
 * through the local server or lets marches appear, then drives frames through the measuring
 * functions. Each timed measurement stands between `leaveGL` and `makeCurrent`. Whatever only sets
 * the scene goes into the prepare callbacks, whose time is not counted.
 */
#include "Bench.h"
#include "Measured.h"

#include "controller/SceneController.h"
#include "engine/base/Clock.h"
#include "kit/OnMap.h"
#include "kit/ServerData.h"
#include "scene/world/WorldArea.h"

#include <random>
#include <thread>

namespace
{
constexpr int marchCount = 200;
constexpr Point fastestGlide = {-25, 12}; // in a frame

int countNodes(const Node* node)
{
    int count = 1;
    for (const Node* child : node->getChildren())
        count += countNodes(child);
    return count;
}

class Kingdom : public Measured<OnMap>
{
public:
    /**
     * Round the player's city, each square of four tiles holds a city under an alliance's flag, two fields or
     * a monster and a field. The marches are all over that area: half of them armies of four kinds.
     */
    void crowd()
    {
        std::string things;
        const auto put = [&](std::vector<Point>& list, const Point& tile, const std::string& members)
        {
            things += (things.empty() ? "" : ",") + thing(tile, members + R"(, "rt": 2000000000)");
            list.push_back(tile);
        };
        std::vector<Point> cities, fields, monsters;
        for (const unsigned index : WorldMapView::getCurrentTile(ownCity, WorldArea::longSide,
                                                                 WorldArea::shortSide, world->mapWidth))
        {
            const Point tile = WorldController::getPointByIndex(index);
            // Only tiles with two even coordinates go on; each stands for a square of four and
            // also fills its neighbour at (-1, -1), so that no two squares claim the same tile.
            if (static_cast<int>(tile.x) % 2 != 0 || static_cast<int>(tile.y) % 2 != 0)
                continue;
            // Both coordinates are even, so the halving is exact. In row 4, x = 10 gives 18 / 2 %
            // 3 = 0, a city; x = 12 gives 1, two fields; x = 14 gives 2, a field and a monster.
            // Two rows on, the pattern is shifted by two lots.
            const int lot = static_cast<int>(tile.x + tile.y * 2) / 2 % 3;
            const std::string field = R"("t": 3, "t1": "3", "l": 2, "v": 20000)";
            if (lot == 0)
            {
                put(cities, tile,
                    json(R"("t": 1, "l": 12, "flag": 12, "ai": "a2", "asn": "WLF", "aic": "Wolf", "o": ?)",
                         "Lord " + std::to_string(index)));
                continue;
            }
            put(fields, tile, field);
            if (lot == 1)
                put(fields, tile - Point(1, 1), field);
            else
                put(monsters, tile - Point(1, 1), R"("t": 9, "t1": "700201", "mchp": 100, "mmhp": 100)");
        }
        showArea(things, marchesBetween(cities, fields));
        pass(3s); // the particles are all out
        // 100 is the number of armies, the marches with an even index in `marchesBetween`. Another
        // count would mean that the frames measured next are not those of the intended crowd.
        ASSERT_EQ(map()->m_marchSprites.size(), marchCount / 2u);
    }

    void sendNeighbours()
    {
        for (int i = 0; i < 3; ++i)
            Server::happens("outing");
        // Time for the three outings to arrive; without the check below, a frame with fewer
        // marches would pass for a fast one.
        pass(3s);
        ASSERT_EQ(world->marchInfo.size(), 3u);
    }

    void measureFrames(const Point& scrolling)
    {
        constexpr int frames = 60;
        leaveGL();
        measureEach(frames,
                    [&](int frame)
                    {
                        // Half of the frames scroll forth and half back: (5, 2) leads 150 and 60
                        // away and then home again. So each round starts at the same place,
                        // however often `measureEach` repeats it. With no scrolling the map's
                        // position is not even set.
                        if (scrolling != Point())
                            scrollBy(scrolling * (frame < frames / 2 ? 1 : -1));
                        frameUpToGL();
                    });
        makeCurrent();
    }

    /** As fast as the map glides, over both alliances' ground, while the local server sends the areas. */
    void measureFling()
    {
        leaveGL();
        measureWorst(
            400,
            [this](int)
            {
                scrollBy(fastestGlide);
                frameWithReplies();
            },
            [this](int frame)
            {
                // The callback comes before each frame, but only the first puts the map back to
                // the start, so that each of the rounds flies over the same way.
                if (frame == 0)
                    lookAt(ownCity - Point(30, 1));
            });
        makeCurrent();
        // Had the areas not arrived in time, the fling would have crossed empty ground and its
        // figure would be too low.
        EXPECT_TRUE(world->findTile(at(ownFortress))) << "the areas on the way have not come";
    }

    /** From the switch until the area round the city is drawn, with all frames between. */
    void measureEntering()
    {
        leaveGL();
        measure(
            [this]
            {
                enter();
                // Bounded, so that a map that never finishes loading fails at the assertion
                // instead of hanging the run.
                for (int frame = 0; frame < 600 && (!map() || map()->isLoading()); ++frame)
                    frameWithReplies();
                ASSERT_TRUE(map() && !map()->isLoading());
            },
            [this] { goToCity(); });
        makeCurrent();
    }

    void measureWorstFrameOfEntering()
    {
        leaveGL();
        measureWorst(
            300,
            [this](int frame)
            {
                if (frame == 0)
                    enter();
                frameWithReplies();
            },
            [this](int frame)
            {
                if (frame == 0)
                    goToCity();
            });
        makeCurrent();
        // The 300 frames must suffice to finish loading; otherwise the worst frame may lie beyond
        // them.
        EXPECT_TRUE(map() && !map()->isLoading());
    }

    // Compares the node count after ten areas with the count at the end, so that what the map
    // keeps from the start does not matter. With fewer than ten areas nothing is subtracted and
    // the whole count comes back.
    int countNodesLeftByJourney(int areas)
    {
        int afterTen = 0;
        for (int step = 0; step < areas; ++step)
        {
            // Row by row through the kingdom
            lookAt({static_cast<float>(100 + step % 100 * 10), static_cast<float>(400 + step / 100 * 60)});
            if (step == 9)
                afterTen = countNodesOfBareMap();
        }
        return countNodesOfBareMap() - afterTen;
    }

private:
    /** The map keeps hundreds of objects that it has drawn. Two areas full of fields push them all out, and
     * are emptied then. */
    int countNodesOfBareMap()
    {
        // Both places are filled before either is emptied: the fields of the second push out what
        // the first has left, and the empty areas then clear the fields themselves.
        for (const bool isFull : {true, false})
            for (const Point& place : {Point(200, 1100), Point(1000, 1100)})
            {
                lookAt(place);
                std::string fields;
                // Read only after `lookAt`, since the fields have to lie round the tile that the
                // map is laid out for now.
                for (const unsigned index :
                     WorldMapView::getCurrentTile(map()->m_map->m_layoutCenterTile, WorldArea::longSide,
                                                  WorldArea::shortSide, world->mapWidth))
                    fields += (fields.empty() ? "" : ",") +
                              thing(WorldController::getPointByIndex(index),
                                    R"("t": 3, "t1": "3", "l": 2, "v": 20000, "rt": 2000000000)");
                showArea(isFull ? fields : "");
            }
        return countNodes(map());
    }

    static void scrollBy(const Point& way) { map()->m_map->setPosition(map()->m_map->getPosition() + way); }

    static void enter() { SceneController::getInstance()->gotoScene(SceneController::sceneWorld); }
    void goToCity()
    {
        pass(2s);
        map()->leaveWorld();
        // The map has to be gone as well as the city there, or the next entry could still find the
        // old map and take it for loaded.
        await([] { return city() && !map(); });
        pass(2s);
    }

    /** Taking the replies counts; waiting for the server and the workers takes no processor time. */
    void frameWithReplies()
    {
        // Gives the other threads two real milliseconds in each frame, while the game's clock
        // moves on by a sixtieth of a second.
        std::this_thread::sleep_for(2ms);
        beforeFrame();
        Clock::pass(1. / 60);
        frameUpToGL();
    }

    /** Each is somewhere on a way that takes hours. */
    std::string marchesBetween(const std::vector<Point>& cities, const std::vector<Point>& fields) const
    {
        // Must be `long long`: multiplied by up to 79 below, it exceeds 32 bits.
        constexpr long long duration = 36000000;
        const std::string army =
            R"("tType": 1, "army": [{"armId": 0, "total": 20000}, {"armId": 1, "total": 900},
                                    {"armId": 2, "total": 900}, {"armId": 3, "total": 20000}])";
        const std::string gatherers = R"("tType": 3)";
        const std::string scout = R"("tType": 1, "mType": 1)";
        // Has the default seed, so each run gets the same marches and the figures can be compared.
        std::mt19937 chance;
        std::string marches;
        for (int i = 0; i < marchCount; ++i)
        {
            // Of ten marches five are armies, one is a scout and four are gatherers. All three
            // strings are const, so `kind` refers to one of them without a copy, and the
            // comparison of addresses below depends on that.
            const std::string& kind = i % 2 == 0 ? army : i % 10 == 1 ? scout : gatherers;
            const size_t home = chance() % cities.size();
            // Gatherers go to a field, the others to a city that is not their own: with 5 cities
            // and home 3, the offsets 1 to 4 lead to 4, 0, 1 and 2. There must be at least two
            // cities and one field.
            const Point target = &kind == &gatherers
                                     ? fields[chance() % fields.size()]
                                     : cities[(home + 1 + chance() % (cities.size() - 1)) % cities.size()];
            // Between 20 and 79 percent of the way is done: march 0 started 7,200,000 ago and has
            // 28,800,000 to go, so none arrives during a measurement.
            const auto start = static_cast<long long>(world->getTime()) - duration * (20 + i % 60) / 100;
            marches +=
                (i == 0 ? "" : ", ") +
                json(R"({"uuid": ?, "oType": 2, "sp": ?, "dp": ?, "st": ?, "et": ?, ...})",
                     "m" + std::to_string(i), at(cities[home]), at(target), start, start + duration, kind);
        }
        return marches;
    }
};
} // namespace

BENCH("the world: a frame of a crowded area with 200 marches, up to the GL", 8)
{
    Kingdom game;
    game.crowd();
    game.picture("bench-world");
    game.measureFrames({0, 0});
}

// A limit of 0 means none: the figure is printed but cannot fail the run.
BENCH("the world: a quiet frame", 0)
{
    Kingdom().measureFrames({0, 0});
}

BENCH("the world: a frame round the city while three neighbours are on their way", 4)
{
    Kingdom game;
    game.sendNeighbours();
    game.measureFrames({0, 0});
}

BENCH("the world: the same while it scrolls", 12)
{
    Kingdom game;
    game.crowd();
    game.measureFrames({5, 2});
}

BENCH("the world: the worst frame of a fling", 40)
{
    Kingdom().measureFling();
}

BENCH("the world: entering it from the city", 300)
{
    Kingdom().measureEntering();
}

BENCH("the world: the worst frame of entering it", 60)
{
    Kingdom().measureWorstFrameOfEntering();
}

// The limit counts nodes here, not loops, so a single node more is already too many.
BENCH("the world: after 1,000 areas, more than after ten", 0.5)
{
    countAs("nodes", Kingdom().countNodesLeftByJourney(1000));
}
