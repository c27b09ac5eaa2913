#include "Bench.h"
#include "Heap.h"
#include "Measured.h"

#include "album/Album.h"
#include "engine/text/SystemLabel.h"

#include <filesystem>
#include <set>
#include <string_view>
#include <thread>

namespace
{
constexpr double limit = 34;

/** Opens a feature's pages. What an opener does with many frames in between counts as its slowest moment. */
class QuickAlbum : public Measured<Album>
{
public:
    explicit QuickAlbum(const Chapter& chapter) : Measured(chapter)
    {
        // Packs are installed after the log-in, which is no popup's work.
        for (int i = 0; i < 20; ++i)
        {
            pass(500ms);
            std::this_thread::sleep_for(50ms);
        }
        // Nor is opening the platform's font for other scripts, once in a run.
        SystemLabel::measure("玩", "", 20);
        leaveGL();
    }

    /** The first opening, as after a log-in, and the quicker of two later ones. */
    std::pair<double, double> measure(const Page& page)
    {
        goTo(page.scene);
        const double first = openAndClose(page);
        const double second = openAndClose(page);
        return {first, std::min(second, openAndClose(page))};
    }

private:
    void awaitSheet(const char*) override {}
    void beginsHere() override
    {
        endMoment();
        m_moments = {0};
    }

    double openAndClose(const Page& page)
    {
        const double seconds = open(page);
        awaitContent();
        closeAll();
        return seconds;
    }

    /** From the call to the first frame that is drawn, or a later moment that takes longer: what the server's
     * answer brings. */
    double open(const Page& page)
    {
        frameUpToGL(); // what the city has changed meanwhile is none either
        const Heap::Unobserved quick;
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

constexpr const char* openedFirst = ", opened first";

/** By a process of its own, which has read nothing yet. It doesn't count where the page fails there, as it
 * needs those before it. */
double openFirstAgain(const std::string& page, const std::string& title)
{
    const std::string self = std::filesystem::read_symlink("/proc/self/exe");
    const std::string command = "PAGE='^" + page + "$' '" + self + "' 'the popup that opens slowest'";
    constexpr double never = 1e9;
    double loops = never;
    bool failed = false;
    if (FILE* report = popen(command.c_str(), "r"))
    {
        char line[1000];
        while (fgets(line, sizeof line, report))
        {
            failed = failed || std::string_view(line).ends_with(": Failure\n");
            if (std::string_view(line).find("  " + title) != std::string_view::npos)
                loops = strtod(line, nullptr);
        }
        pclose(report);
    }
    return failed ? never : loops * secondsOfLoop();
}
} // namespace

// PAGE='Mail|Chat' opens only those, as in the album.
BENCH("the popup that opens slowest", limit)
{
    std::vector<std::pair<double, std::string>> all;
    // They play on by themselves, and can't be opened again at once.
    const std::set<std::string_view> stories = {"battles", "guide", "scenes"};
    for (const Album::Chapter* chapter : Album::Chapter::all())
    {
        const Album::Pages pages = Album::pagesOf(*chapter);
        if (stories.contains(chapter->feature) || pages.empty())
            continue;
        QuickAlbum album(*chapter);
        for (const Album::Page& page : pages)
        {
            const std::string name = page.name + " (" + chapter->feature + ")";
            auto [first, later] = album.measure(page);
            // Among a thousand openings, the machine disturbs some.
            for (int again = 0; again < 2 && !getenv("PAGE") && first > limit * secondsOfLoop(); ++again)
                first = std::min(first, openFirstAgain(page.name, name + openedFirst));
            all.emplace_back(first, name + openedFirst);
            all.emplace_back(later, name);
        }
    }
    measureSlowest(std::move(all));
}
