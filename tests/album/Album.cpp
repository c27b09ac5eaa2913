/*
 * Opens the pages of each chapter in several looks and fails where something is wrong with them.
 * Constructing a chapter registers one test for each look; when it runs, it sets up a player on
 * the server and then takes page after page: go to its scene, open it, wait for its content,
 * examine it, close everything. Logged errors gather in a list behind a lock, and gaps in the
 * tables are found by how far a growing text has come; both are told at the end of each page,
 * while its name is still on the trace.
 */
#include "album/Album.h"
#include "controller/PopupViewController.h"

#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ZVViewport.h"
#include "engine/base/Clock.h"
#include "engine/base/Missing.h"
#include "engine/control/TableView.h"
#include "engine/director/Director.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/files/UserDefaults.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/node/Scene.h"
#include "kit/Ask.h"
#include "kit/BackKey.h"
#include "kit/Find.h"
#include "kit/InFrench.h"
#include "kit/OnTablet.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/PopupBaseView.h"

#include <gmock/gmock.h>

#include <iostream>
#include <regex>
#include <sstream>

using testing::HasSubstr;
using testing::Not;

namespace
{
constexpr auto flight = 800ms; // whatever flies in has arrived

// The list is made at the first call, so a chapter that is a global of another file can enter
// itself whatever the order in which files are initialized.
std::vector<const Album::Chapter*>& chapters()
{
    static std::vector<const Album::Chapter*> all;
    return all;
}

// A page is named by its view's class, which a space and more words may follow: "Cover again"
// gives "Cover". Without a space, find returns npos and the whole name is taken.
std::string classOf(const Album::Page& page)
{
    return page.name.substr(0, page.name.find(' '));
}

/** The compiler writes a class as its length and its name. */
bool isOfClass(const Node* node, const std::string& name)
{
    // Cover is "5Cover" as a global class, while inside a namespace its name ends in "5CoverE".
    // The length keeps MyCover, written "7MyCover", from passing for it.
    const std::string type = typeid(*node).name();
    const std::string written = std::to_string(name.size()) + name;
    return type == written || type.ends_with(written + "E");
}

// Takes the first match that is visible along with its parents, so a hidden view of the same class
// does not count; null if there is none.
Node* findByClass(Node* root, const std::string& name)
{
    for (Node* node : findAll<Node>(root))
    {
        if (isOfClass(node, name) && node->isVisibleInTree())
            return node;
    }
    return nullptr;
}

class InEnglish : public Album
{
    using Album::Album;
    void TestBody() override { showAll(); }
};

/** From a field that is not set. */
bool namesNothing(const std::string& gap)
{
    // An empty text or a zero leaves its mark in the line: a picture's name put together from
    // nothing ends as " .png".
    return gap.ends_with(" ") || gap.ends_with(" 0") || gap.ends_with(" .png") ||
           gap.find("frame _") != std::string::npos;
}

/** A tall telephone, whose window is 640 by 1387 units. */
class InFrenchOnATallTelephone : public InFrench<Album>
{
    using InFrench::InFrench;
    Size pixels() const override { return {640, 1387}; }
    void TestBody() override { showAll(); }
};

class OnHDTablet : public OnTablet<Album>
{
    using OnTablet::OnTablet;
    void TestBody() override { showAll(); }
};

/** A tablet of the same shape that has not loaded the HD pack: 640 by 853 units, with the telephones'
 * layouts. */
class OnSmallTablet : public Album
{
    using Album::Album;
    Size pixels() const override { return {768, 1024}; }
    void TestBody() override { showAll(); }
};

/** A dialog without buttons. */
class Cover : public PopupBaseView
{
public:
    static Cover* create() { return createWith<Cover>(&PopupBaseView::init); }
};

/** Each page lies below a dialog, its lists reload, and no touch reaches it. */
class UnderADialog : public Album
{
    using Album::Album;

    void TestBody() override
    {
        for (const Page& page : pagesToShow())
        {
            SCOPED_TRACE(page.name);
            turnTo(page);
            pass(flight);
            awaitContent();
            // Pages that lie above dialogs are opened and closed like the others, but a cover
            // could not shield them and they get no touches.
            if (isBelowPopups(find(page)))
            {
                const Cover* cover = open<Cover>();
                // Reloading comes before the touch delegates are collected, so that cells made
                // under the cover are tried as well.
                for (TableView* list : findAll<TableView>(scene()))
                    list->reloadData();
                touchEverywhere(cover);
            }
            closeAll();
            tellErrors(false);
        }
    }

    /** Notices and the tutorial lie above them. */
    bool isBelowPopups(Node* view) const
    {
        // Climbs to the direct child of the scene that holds the view, since that one's tag tells
        // the level. The result is null, and so false, for a view that is missing or not in the
        // scene.
        while (view && view->getParent() != scene())
            view = view->getParent();
        return view && view->getTag() >= 0 && view->getTag() <= SceneController::levelPopup;
    }

    std::vector<TouchDelegate*> delegatesBelow(const Cover* cover) const
    {
        std::vector<TouchDelegate*> below;
        for (TouchDelegate* delegate : findAll<TouchDelegate>(scene()))
        {
            auto* node = dynamic_cast<Node*>(delegate);
            const bool isOfCover = node == cover || node->getParent() == cover;
            // Delegates without a handler at the dispatcher get no touches and are left out, as
            // are the cover and its direct children.
            if (!isOfCover && isBelowPopups(node) && TouchDispatcher::shared()->findHandler(delegate))
                below.push_back(delegate);
        }
        return below;
    }

    void touchEverywhere(const Cover* cover) const
    {
        // The grid starts half a step from the edge: a window of 640 by 1136 gets 10 columns, from
        // 32 to 608, and 18 rows, so 180 touches.
        constexpr float step = 64;
        TouchDispatcher* dispatcher = TouchDispatcher::shared();
        const std::vector<TouchDelegate*> below = delegatesBelow(cover);
        const Size window = Director::shared()->getWinSize();
        for (float y = step / 2; y < window.height; y += step)
            for (float x = step / 2; x < window.width; x += step)
            {
                Touch finger(0, {x, y});
                dispatcher->touchesBegan({&finger});
                for (TouchDelegate* delegate : below)
                {
                    // Looked up anew for each touch, because an earlier one may have removed the
                    // handler; the delegate itself is read only if the dispatcher still knows it.
                    // Claims are read while the finger is down, before the touch ends.
                    const TouchHandler* handler = dispatcher->findHandler(delegate);
                    if (handler && !handler->claimed.empty())
                        ADD_FAILURE() << typeid(*delegate).name() << " answers at " << x << ", " << y;
                }
                dispatcher->touchesEnded({&finger});
                // A touch that closed the cover makes the rest meaningless. The assertion leaves
                // just this method, so the following pages still get their turn.
                ASSERT_EQ(PopupViewController::getInstance()->getCurrentPopupView(), cover);
            }
    }
};

/** Each panel makes room for another one. Meanwhile all times of its player run out, and the back key brings
 * it back. */
class BehindAPanel : public Album
{
    using Album::Album;

    void TestBody() override
    {
        bool hasRunOut = false;
        for (const Page& page : pagesToShow())
        {
            SCOPED_TRACE(page.name);
            // Bringing a panel back takes five days of the player's time, so the next page needs a
            // new player. Pages without a panel leave the player as he was and save the login.
            if (hasRunOut)
                beginAnew();
            turnTo(page);
            pass(flight);
            awaitContent();
            PopupBaseView* panel = findPanel();
            hasRunOut = panel;
            if (panel)
                hideAndBringBack(panel);
            closeAll();
            tellErrors();
        }
    }

    // Called by beginPlayer before the chapter's preparation. The orders start works that take
    // time, so that these come to their end while a panel is hidden.
    void giveOrders() override
    {
        constexpr std::pair<const char*, const char*> orders[] = {
            {"build.upgrade", R"({"uuid": "415000-26", "gold": 0})"},
            {"d.build.upgrade", R"({"uuid": "d2", "gold": 0})"},
            {"science.research", R"({"itemId": 750000, "gold": 0})"},
            {"hospital.cure", R"({"107000": 10})"},
            {"fort.build", R"({"id": 107900, "num": 10})"},
            {"create.tool", R"({"itemId": 200701})"},
            {"equipment.create", R"({"uuid": "", "itemId": 1001015, "tools": [201012, 201032], "gold": 0})"},
            {"world.march", R"({"type": 0, "point": 614135, "soldiers": {"107000": 50}})"}, // to a farm
        };
        // A refused order would start nothing, and the test would pass without having tried that
        // work's end.
        for (const auto& [command, params] : orders)
            EXPECT_THAT(askServer(command, params), Not(HasSubstr("errorCode"))) << command;
    }

    // A page may open a popup that is no panel, or none; the result is null then, and the page is
    // merely opened and closed.
    PopupBaseView* findPanel() const
    {
        const std::vector<PopupBaseView*> shown = findAll<PopupBaseView>(scene());
        const auto panel = std::ranges::find_if(shown, &PopupBaseView::getInFlag);
        return panel == shown.end() ? nullptr : *panel;
    }

    void hideAndBringBack(PopupBaseView* panel)
    {
        // The class is kept as text because the panel itself may be gone by the time it is sought
        // again.
        const std::string type = typeid(*panel).name();
        const CCSafeObject<Cover> cover = openPanel<Cover>();
        EXPECT_FALSE(isOnStage(type));
        wait(5 * 24h); // events and offers take three days
        pass(2s);
        // Each press may close something that has come above the cover; the loop ends once the
        // cover has left the stage, or after five presses, so that a stubborn popup cannot hold up
        // the test.
        for (int i = 0; i < 5 && cover->isRunning(); ++i) // what has come by itself lies above it
            pressBackKey();
        EXPECT_TRUE(isOnStage(type));
        pass(2s);
    }

    /** Some panels give way to a new one of their kind. */
    bool isOnStage(const std::string& type) const
    {
        return std::ranges::any_of(findAll<PopupBaseView>(scene()),
                                   [&](const PopupBaseView* popup) { return typeid(*popup).name() == type; });
    }
};

// Names the suite after feature and look, as in "Album/Mail/French". GoogleTest wants one fixture
// class for all tests of a suite, so the look has to be in its name. The fixture is made when the
// test runs, from the chapter's address kept here.
template <class Look>
void addTest(const Album::Chapter* chapter, const char* look)
{
    testing::RegisterTest(("Album/" + chapter->feature + "/" + look).c_str(), "Opens", nullptr, nullptr,
                          __FILE__, __LINE__, [chapter]() -> Look* { return new Look(*chapter); });
}
} // namespace

// The chapter enters its own address in the list and in the tests, so it must stay in place until
// they have run, and it must be constructed before the tests start.
Album::Chapter::Chapter(const char* name, const Pages& all, const Preparation& first)
    : feature(name), pages(all), preparation(first)
{
    chapters().push_back(this);
    addTest<InEnglish>(this, "English");
    addTest<InFrenchOnATallTelephone>(this, "French");
    addTest<OnHDTablet>(this, "Tablet");
    addTest<UnderADialog>(this, "UnderADialog");
    addTest<BehindAPanel>(this, "BehindAPanel");
    // Any value turns this look on, even an empty one, since just the variable's presence is
    // asked.
    if (getenv("SMALL_TABLETS"))
        addTest<OnSmallTablet>(this, "SmallTablet");
}

const std::vector<const Album::Chapter*>& Album::Chapter::all()
{
    return chapters();
}

// The server's clock and player are made ready before the base class begins, the clock first,
// because the orders given for the player count their times from it.
void Album::begin()
{
    Server::setClock(Clock::milliseconds()); // or what he has would begin today, and end in years
    beginPlayer();
    Player::begin();
}

void Album::beginPlayer()
{
    Server::beginsAs("album");
    giveOrders();
    prepare(m_chapter); // which may take away what the orders cost
}

void Album::prepare(const Chapter& chapter)
{
    if (!chapter.preparation.player.empty())
        Server::changesPlayer(chapter.preparation.player);
}

// The base class comes first, as the player's uid is needed for the key of the setting. What was
// logged before the sink is set does not reach the album.
void Album::SetUp()
{
    Player::SetUp();
    UserDefaults::shared()->setInt(GlobalData::shared()->playerInfo.uid + "isFirstPop", 1); // no introduction
    Log::setSink(hear, this); // so that a page gets the blame
    // The text of gaps only grows, so its length now marks where this test's own gaps begin.
    m_gapsBefore = Missing::getAll().size();
    beginPages();
}

// Errors of the chapter's preparation are told here, before a page is opened, or the first page
// would get the blame for them.
void Album::beginPages()
{
    if (m_chapter.preparation.begin)
        m_chapter.preparation.begin(*this);
    closeAll();
    tellErrors();
}

// Gives the running test a fresh player: the server's data is replaced before the new login, and
// the chapter's own preparation is repeated after it.
void Album::beginAnew()
{
    beginPlayer();
    logInAgain();
    beginPages();
}

// The views are let go before the base class takes the game down, and errors are told last, so
// that those of the taking down are heard too.
void Album::TearDown()
{
    m_added.clear();
    Player::TearDown();
    tellErrors();
}

// The variable PAGE narrows the album to names in which its pattern is found anywhere: "^Bag"
// keeps those that begin with Bag. Unset, it becomes an empty pattern, which fits every name.
Album::Pages Album::pagesOf(const Chapter& chapter)
{
    const char* wanted = getenv("PAGE");
    const std::regex only(wanted ? wanted : "");
    Pages pages = chapter.pages;
    std::erase_if(pages, [&](const Page& page) { return !std::regex_search(page.name, only); });
    return pages;
}

void Album::showAll()
{
    for (const Page& page : pagesToShow())
        show(page);
}

void Album::show(const Page& page)
{
    SCOPED_TRACE(page.name);
    turnTo(page);
    pass(flight);
    awaitContent();
    // turnTo has switched drawing off; it must be on again for one frame before the view is
    // measured and its picture taken.
    Director::shared()->setVisitingScene(true);
    frame();
    Node* view = find(page);
    EXPECT_TRUE(view) << "it is not on stage";
    if (view)
        check(view);
    // The picture is taken even when the view was not found, as it may show what stood there
    // instead.
    picture(page.name);
    closeAll();
    tellErrors();
}

void Album::turnTo(const Page& page)
{
    std::cout << "album: " << page.name << std::endl; // a crash leaves no trace
    goTo(page.scene);
    Director::shared()->setVisitingScene(false); // drawing would take most of the time
    page.open(*this);
}

Node* Album::find(const Page& page) const
{
    return findByClass(scene(), classOf(page));
}

void Album::awaitSheet(const char* file)
{
    await([file] { return SpriteFrameCache::shared()->isFileLoaded(file); });
}

// Changes the scene if another one is shown, and waits until the change is done and a world map
// has loaded. Popups that came up on arrival are closed, so the page starts on an empty scene.
void Album::goTo(int wanted)
{
    SceneController* scenes = SceneController::getInstance();
    if (scenes->currentSceneId == wanted)
        return;
    scenes->gotoScene(wanted);
    await([&] { return scenes->currentSceneId == wanted; });
    pass(2s);
    if (WorldMapView::instance())
        await([] { return !WorldMapView::instance()->isLoading(); });
    closeAll();
}

int Album::building(int type)
{
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
    {
        // The first three of a key's nine digits are the type: 415000033 / 1000000 gives 415. The
        // first building of that type in the map's order is taken.
        if (key / 1000000 == type)
            return key;
    }
    ADD_FAILURE() << "the city has no building " << type;
    return 0;
}

// Popups go through their controller, which closeAll empties. Another view is hung into the scene
// directly and has to be noted, or it would stay there under the pages that follow; for it,
// fillsScreen has no effect.
void Album::add(Node* view, bool fillsScreen)
{
    auto* popup = dynamic_cast<PopupBaseView*>(view);
    if (popup && fillsScreen)
        PopupViewController::getInstance()->addPopupInView(popup);
    else if (popup)
        PopupViewController::getInstance()->addPopupView(popup);
    else
    {
        m_added.push_back(view);
        scene()->addChild(view);
    }
}

// Waits at most ten times 200 ms, two seconds of the game, and goes on as soon as nothing is
// awaited.
void Album::awaitContent()
{
    for (int i = 0; i < 10 && isWaiting(); ++i)
        pass(200ms);
    EXPECT_FALSE(isWaiting()) << "it waits for the server in vain";
}

/** What can be told without eyes. In lists and on maps, which are moved, texts may lie anywhere. */
void Album::check(Node* view)
{
    struct Text
    {
        std::string text;
        Rect place;
    };
    std::vector<Text> texts;
    const std::vector<ZVViewport*> maps = findAll<ZVViewport>(view);
    const Size window = Director::shared()->getWinSize();
    const bool isTall = window.height > height;
    // A lambda cannot call itself by name, so it is handed to itself as the first argument and
    // walks down the tree that way.
    const auto collect = [&](auto& self, Node* node) -> void
    {
        const auto* list = dynamic_cast<TableView*>(node);
        if (list && list->getDirection() == ScrollDirection::vertical && node->isVisible() && isTall)
        {
            // The upper edge of a vertical list must lie within the window, with 2 units to spare.
            // Lists to the right of the window are passed over. This has to precede the return
            // below, which ends the walk at whatever scrolls.
            const Point top = node->convertToWorldSpace({0, list->getViewSize().height});
            EXPECT_TRUE(top.x >= window.width || top.y < window.height + 2) << "a list has grown upward";
        }
        if (!node->isVisible() || dynamic_cast<ScrollView*>(node) || dynamic_cast<ClippingNode*>(node) ||
            dynamic_cast<CCClipNode*>(node) ||
            std::ranges::count(maps, node, &ZVViewport::getViewPortTarget) > 0)
            return;
        const auto* label = dynamic_cast<LabelProtocol*>(node);
        const auto* colored = dynamic_cast<ColorProtocol*>(node);
        const bool isSeen = !colored || colored->getDisplayedOpacity() > 0; // some take turns at one place
        if (label && isSeen && *label->getString() &&
            !dynamic_cast<CCLabelQJ*>(node)) // that one holds another
        {
            const Size size = node->getContentSize();
            // Two opposite corners are taken into the window's coordinates, so the scale and place
            // of the parents are counted in.
            const Point from = node->convertToWorldSpace({0, 0});
            const Point to = node->convertToWorldSpace({size.width, size.height});
            texts.push_back({label->getString(), {from.x, from.y, to.x - from.x, to.y - from.y}});
        }
        for (Node* child : node->getChildren())
            self(self, child);
    };
    // Tablets lack the layouts of most panels, and a scene's texts lie where the camera has them.
    if (dynamic_cast<PopupBaseView*>(view) && !CCCommonUtils::isIosAndroidPad())
        collect(collect, view);
    for (size_t i = 0; i < texts.size(); ++i)
    {
        const auto& [text, place] = texts[i];
        EXPECT_EQ(text.find("{0}"), std::string::npos) << "a value is missing in: " << text;
        EXPECT_TRUE(place.minX() > -2 && place.maxX() < window.width + 2 && place.minY() > -2 &&
                    place.maxY() < window.height + 2)
            << "the screen cuts off: " << text;
        // Comparing with earlier texts alone takes each pair once and no text with itself.
        for (size_t k = 0; k < i; ++k)
        {
            const auto& [other, there] = texts[k];
            const float w = std::min(place.maxX(), there.maxX()) - std::max(place.minX(), there.minX());
            const float h = std::min(place.maxY(), there.maxY()) - std::max(place.minY(), there.minY());
            const float area =
                std::min(place.size.width * place.size.height, there.size.width * there.size.height);
            // Both sides are tested for themselves, as two negative ones would give a positive
            // area. Up to 30 percent of the smaller text may be covered: for one of 100 by 20 that
            // is 600, so a shared 40 by 20 fails and 25 by 20 passes. Equal texts may lie on each
            // other.
            if (text != other && w > 0 && h > 0 && w * h > 0.3f * area)
                ADD_FAILURE() << "texts lie on each other: " << text << " | " << other;
        }
    }
}

void Album::closeAll()
{
    for (const CCSafeObject<Node>& node : m_added)
        node->removeFromParent();
    m_added.clear();
    // A popup that waited may appear once the others are gone, so there are up to five rounds with
    // a pause for it to come.
    for (int i = 0; i < 5 && popups() > 0; ++i) // some have others wait behind them
    {
        PopupViewController::getInstance()->removeAllPopupView();
        pass(100ms);
    }
    EXPECT_EQ(popups(), 0) << "a popup comes back for ever";
}

void Album::tellErrors(bool isInOrder)
{
    std::vector<std::string> errors;
    {
        // The list is swapped out under the lock and told without it; what is logged meanwhile
        // stays for the next call.
        const std::lock_guard guard(m_errorLock);
        errors.swap(m_errors);
    }
    for (const std::string& error : errors)
    {
        // Out of order, as below a dialog, pictures from sheets that are not loaded are forgiven;
        // other errors still count.
        if (isInOrder || error.find("no loaded sheet has") == std::string::npos)
            ADD_FAILURE() << "the core logged: " << error;
    }
    // With the mark at 120 and a text of 150 characters, the last 30 are told and the mark moves
    // to 150, so no gap is told twice.
    const std::string gaps = Missing::getAll().substr(m_gapsBefore);
    m_gapsBefore += gaps.size();
    std::istringstream lines(gaps);
    for (std::string line; std::getline(lines, line);)
    {
        if (isInOrder || !namesNothing(line))
            ADD_FAILURE() << "the tables lack " << line;
    }
}

// Drops the logged messages but leaves the mark for the tables' gaps where it is, so those are
// still told.
void Album::forgetErrors()
{
    const std::lock_guard guard(m_errorLock);
    m_errors.clear();
}

// The log's sink is a plain function, so the album comes back as the pointer given to setSink.
// Errors are kept whatever they say, warnings only if they speak of a layout file.
void Album::hear(LogLevel level, const char* text, void* album)
{
    // Layouts only warn when a picture of theirs is in no loaded sheet.
    if (level != LogLevel::error &&
        (level != LogLevel::warning || std::string_view(text).find(".ccbi") == std::string::npos))
        return;
    auto* self = static_cast<Album*>(album);
    const std::lock_guard guard(self->m_errorLock);
    self->m_errors.emplace_back(text);
}
