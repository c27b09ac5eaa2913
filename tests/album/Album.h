#pragma once

#include "controller/SceneController.h"
#include "kit/FullCity.h"
#include "kit/Player.h"

#include <mutex>

/**
 * The album: every popup and scene with plausible content, one after the other in the same game. Each feature
 * has a file with its pages, and each look (a telephone in English, a tall one in French, an HD tablet) is a
 * test: `./test 'Album/items*'`. With PICTURES=DIR each page leaves a picture, PAGE='Tips|Help' shows only
 * those with that in their name, and with SMALL_TABLETS=1 there is one more look, a tablet without the HD
 * pack, whose window is a quarter lower than a telephone's.
 *
 *     const Album::Pages pages = {
 *         {"TipsView", [](Album& a) { a.open<TipsView>("Every soldier eats.", 0); }},
 *     };
 *     const Album::Chapter chapter("dialogs", pages);
 *
 * What opens a page takes the real way where that is short: a button's handler, a controller, the view's own
 * `create` with a real record of the player. The frame waits until nothing waits for the server any more,
 * looks at what is shown, and closes it.
 */
class Album : public Player
{
public:
    struct Page
    {
        /** The class that must be on stage then. What follows a space tells several pages of it apart. */
        std::string name;
        std::function<void(Album&)> open;
        /** The scene behind it. Pages of one scene stand together, as each change takes its time. */
        int scene = SceneController::sceneCity;
    };
    using Pages = std::vector<Page>;
    struct Preparation
    {
        /** Members of the player's document on the local server, set before he logs in; see
         * `shell/server/init/`. */
        std::string player;
        /** In the city, after each log-in. One look logs in anew after each panel, so that no page can rely
         * on what another has done. */
        std::function<void(Album&)> begin;
    };
    /** A feature's pages. Enters itself, and its tests. */
    struct Chapter
    {
        Chapter(const char* feature, const Pages& pages, const Preparation& preparation = {});
        static const std::vector<const Chapter*>& all();

        const std::string feature;
        const Pages pages;
        const Preparation preparation;
    };

    explicit Album(const Chapter& chapter) : m_chapter(chapter) {}

    /** Where nothing stands yet in his city, which `shell/server/accounts/album.json` lists. */
    static constexpr int freeYard = 5;
    static constexpr int freeField = 40;

    // What opens a page
    /** A popup lies in the middle, on top of the others; anything else lies on the scene. */
    template <class View, class... Args>
    View* open(Args&&... args)
    {
        beginsHere();
        return shown(View::create(std::forward<Args>(args)...), false);
    }
    /** A popup that fills the screen. */
    template <class View, class... Args>
    View* openPanel(Args&&... args)
    {
        beginsHere();
        return shown(View::create(std::forward<Args>(args)...), true);
    }
    /** A popup that lies on the scene itself, where no other knows of it. */
    template <class View, class... Args>
    View* openOnScene(Args&&... args)
    {
        beginsHere();
        View* view = View::create(std::forward<Args>(args)...);
        EXPECT_TRUE(view) << "no view";
        if (view)
        {
            m_added.push_back(view);
            scene()->addChild(view);
        }
        return view;
    }
    /** For a picture that comes late. Where nothing reaches the GL, it never does. */
    virtual void awaitSheet(const char* file);
    /** What came before was only the way there, and no part of opening the page. `open` and its like say so
     * by themselves; where a tap opens the page, a long way there ends with it. */
    virtual void beginsHere() {}
    void goTo(int scene);
    /** The first building of that type, which has four digits less than its key; see `fullCity::types`. */
    static int building(int type);
    using Game::server;
    using Player::city;
    using Player::logInAgain;
    using Player::tap;
    using Player::tapPlace;
    using Player::top;
    using Player::wait;
    using Screen::await;
    using Screen::node;
    using Screen::pass;
    using Screen::press;
    using Screen::scene;
    using Screen::touch;

    /** All, or those that PAGE asks for. */
    static Pages pagesOf(const Chapter& chapter);

    // The whole of it
    void SetUp() override;
    void TearDown() override;
    /** Goes to its scene and opens it. */
    void turnTo(const Page& page);
    /** Opens it, looks at it, and closes it. */
    void show(const Page& page);
    void showAll();

protected:
    void begin() override;
    Pages pagesToShow() const { return pagesOf(m_chapter); }
    /** What the chapter's pages need the server's player to have. */
    static void prepare(const Chapter& chapter);
    /** What the server's player has going when he logs in. */
    virtual void giveOrders() {}
    /** He logs in as before the first page, whatever has become of him. */
    void beginAnew();
    void awaitContent();
    void closeAll();
    /** Fails the test for each error in the log so far, and for what the tables lack. Where pages are left in
     * the middle of things, their fields may be unset and their sheets gone. */
    void tellErrors(bool isInOrder = true);
    void forgetErrors();
    /** What the page has opened, null when it is not on stage. */
    Node* find(const Page& page) const;

private:
    void beginPlayer();
    void beginPages();
    template <class View>
    View* shown(View* view, bool fillsScreen)
    {
        EXPECT_TRUE(view) << "no view";
        if (view)
            add(view, fillsScreen);
        return view;
    }
    void add(Node* view, bool fillsScreen);
    void check(Node* view);
    static void hear(LogLevel level, const char* text, void* album);

    const Chapter& m_chapter;
    std::vector<CCSafeObject<Node>> m_added;
    std::mutex m_errorLock;
    std::vector<std::string> m_errors;
    size_t m_gapsBefore = 0;
};
