/*
 * Reports how much memory the game holds in the city, and how much more it holds after the same
 * actions are repeated. The total is the sampled estimate from Heap plus the bytes of the textures
 * in the cache. City travels between the city and the world map, Panels opens and closes pages of
 * the album. Both do so before the first reading too, so that what is loaded once and kept doesn't
 * count as growth.
 */
#include "Bench.h"
#include "Heap.h"
#include "Measured.h"

#include "album/Album.h"
#include "controller/SceneController.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"
#include "scene/world/WorldMapView.h"

#include <algorithm>

namespace
{
std::vector<std::pair<double, std::string>> pictures()
{
    std::vector<std::pair<double, std::string>> all;
    // Covers the textures that the cache lists, in units of 2^20 bytes like those of Heap.
    for (const Texture* texture : TextureCache::shared()->getTextures())
        all.emplace_back(static_cast<double>(texture->getBytesInGL()) / (1 << 20), texture->getFileName());
    return all;
}

double sizeOf(const std::vector<std::pair<double, std::string>>& parts)
{
    double size = 0;
    for (const auto& [part, name] : parts)
        size += part;
    return size;
}

double sizeOfAll()
{
    return Heap::size() + sizeOf(pictures());
}

/** As after a log-in, on a GL that keeps what it is given. */
class City : public Measured<Player>
{
public:
    /** Pictures that nobody sees are gone by then. */
    City()
    {
        // Lets eight seconds pass in the game, in steps of half a second.
        for (int i = 0; i < 16; ++i)
            pass(500ms);
    }

    double growthByChanges(int changes)
    {
        // Two changes go before the first reading, so ten measured ones mean twelve in all.
        goThereAndBack(2);
        const double before = sizeOfAll();
        goThereAndBack(changes);
        return sizeOfAll() - before;
    }

private:
    void goThereAndBack(int times)
    {
        for (int i = 0; i < times; ++i)
        {
            SceneController::getInstance()->gotoScene(SceneController::sceneWorld);
            // The map may not exist yet when this is first asked, hence the check before
            // isLoading.
            await([] { return WorldMapView::instance() && !WorldMapView::instance()->isLoading(); });
            pass(2s);
            WorldMapView::instance()->leaveWorld();
            // Waits for both, the city's return and the map's end, so that the next change starts
            // from the same state.
            await([] { return city() && !WorldMapView::instance(); });
            pass(2s);
        }
    }
};

class Panels : public Measured<Album>
{
public:
    explicit Panels(const Chapter& chapter) : Measured(chapter) {}

    double growth(const Pages& pages)
    {
        // Opened twice before the first reading; only what the third time adds is returned.
        openAll(pages);
        openAll(pages);
        const double before = sizeOfAll();
        openAll(pages);
        return sizeOfAll() - before;
    }

private:
    void openAll(const Pages& pages)
    {
        for (const Page& page : pages)
        {
            page.open(*this);
            pass(800ms);
            awaitContent();
            closeAll();
        }
        pass(1s);
    }
};
} // namespace

BENCH("the city: the core's heap", 15)
{
    const City city;
    countAs("MB", Heap::size(), Heap::parts());
}

BENCH("the city: its pictures", 50)
{
    const City city;
    countAs("MB", sizeOf(pictures()), pictures());
}

BENCH("what ten changes between city and map leave in memory", 1)
{
    countAs("MB", City().growthByChanges(10));
}

BENCH("what forty panels leave in memory when they were open before", 1)
{
    const auto& chapters = Album::Chapter::all();
    // The search yields a place in a list of pointers, hence the two stars. The chapter must
    // exist, as the result isn't compared with the end.
    const Album::Chapter& alliance = **std::ranges::find(
        chapters, "alliance", [](const Album::Chapter* chapter) { return chapter->feature; });
    Album::Pages panels = alliance.pages;
    // Cuts the copy to its first forty pages. The chapter needs that many, as resize would fill up
    // a shorter list with empty ones.
    panels.resize(40);
    countAs("MB", Panels(alliance).growth(panels));
}
