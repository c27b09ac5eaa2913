#include "Bench.h"
#include "Measured.h"

#include "album/Album.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"

#include <set>
#include <string_view>

namespace
{
/** Opens a feature's pages. What an opener does with many frames in between counts as its slowest moment. */
class QuickAlbum : public Measured<Album>
{
public:
    explicit QuickAlbum(const Chapter& chapter) : Measured(chapter) { leaveGL(); }

    double measure(const Page& page)
    {
        goTo(page.scene);
        open(page);
        pass(800ms);
        awaitContent();
        // Reading them again would take most of the time.
        const std::vector<CCSafeObject<Texture>> sheets = loadedSheets();
        closeAll();
        double best = 1e9;
        for (int round = 0; round < 2; ++round)
        {
            best = std::min(best, open(page));
            closeAll();
        }
        return best;
    }

private:
    void awaitSheet(const char*) override {}

    static std::vector<CCSafeObject<Texture>> loadedSheets()
    {
        constexpr int lastSheet = 2000;
        std::vector<CCSafeObject<Texture>> sheets;
        for (const std::string kind : {"Common", "General", "Imperial", "World"})
        {
            for (int i = 0; i <= lastSheet; ++i)
            {
                const std::string file = kind + "/" + kind + "_" + std::to_string(i) + ".png";
                if (Texture* sheet = TextureCache::shared()->textureForKey(file))
                    sheets.emplace_back(sheet);
            }
        }
        return sheets;
    }

    /** From the call to the first frame that is drawn, or a later moment that takes longer: what the server's
     * answer brings. */
    double open(const Page& page)
    {
        m_moments = {0};
        m_began = threadSeconds();
        page.open(*this);
        endMoment();
        frameUpToGL();
        endMoment();
        pass(800ms);
        endMoment();
        double longest = 0;
        for (size_t i = 1; i < m_moments.size(); ++i)
            longest = std::max(longest, m_moments[i - 1] + m_moments[i]);
        return longest;
    }
    void beforeFrame() override
    {
        endMoment();
        Measured::beforeFrame();
        m_began = threadSeconds();
    }
    void endMoment()
    {
        m_moments.push_back(threadSeconds() - m_began);
        m_began = threadSeconds();
    }

    std::vector<double> m_moments; // between frames
    double m_began = 0;
};
} // namespace

BENCH("the popup that opens slowest", 160)
{
    std::vector<std::pair<double, std::string>> all;
    // They play on by themselves, and can't be opened again at once.
    const std::set<std::string_view> stories = {"battles", "guide", "scenes"};
    for (const Album::Chapter* chapter : Album::Chapter::all())
    {
        if (stories.contains(chapter->feature))
            continue;
        QuickAlbum album(*chapter);
        for (const Album::Page& page : chapter->pages)
            all.emplace_back(album.measure(page), page.name + " (" + chapter->feature + ")");
    }
    measureSlowest(std::move(all));
}
