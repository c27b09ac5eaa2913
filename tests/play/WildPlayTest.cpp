#include "Ext/CCSafeNotificationCenter.h"
#include "Net/NetController.h"
#include "Net/command/LogoutCommand.h"
#include "Net/push/SessionPushes.h"
#include "album/Album.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/TargetGuideDianceController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Clock.h"
#include "engine/control/EditBox.h"
#include "engine/director/Director.h"
#include "engine/director/Scheduler.h"
#include "engine/node/Scene.h"
#include "engine/platform/JavaBridge.h"
#include "engine/tilemap/TileMapFile.h"
#include "kit/BackKey.h"
#include "kit/Feature.h"
#include "kit/Find.h"
#include "kit/InFrench.h"
#include "kit/LivingObjects.h"
#include "kit/OnTablet.h"
#include "kit/Speak.h"
#include "model/GlobalData.h"
#include "scene/LoadingScene.h"
#include "scene/SceneTransition.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/hud/UIComponent.h"

#include <gtest/gtest-spi.h>

#include <cmath>
#include <cstdlib>
#include <iostream>
#include <random>

namespace
{
/**
 * A player who touches whatever he sees, on a bad line, in a full city. He is curious: what he has seldom
 * touched comes first, and now and then he finds a page of the album open. WILD_SEED and WILD_STEPS make
 * other and longer runs; with WILD_CHAPTER=army he often opens pages, and only that chapter's.
 */
class WildPlay : public Album
{
protected:
    WildPlay() : Album(*Chapter::all().front()) {}

    void begin() override
    {
        Server::setClock(Clock::milliseconds());
        enrich();
        Player::begin();
    }
    void TearDown() override
    {
        Server::behaves();
        Director::shared()->setVisitingScene(true);
        Album::TearDown();
    }
    void beforeFrame() override
    {
        Album::beforeFrame();
        if (m_opens && top() && (m_opened.empty() || m_opened.back().getObject() != top()))
            m_opened.emplace_back(top());
    }

    /** With DRIFT=1 he doesn't leave, and what the game believes is compared at times. */
    static bool stays() { return std::getenv("DRIFT"); }
    static int setting(const char* name, int usual)
    {
        const char* value = std::getenv(name);
        return value ? wholeOf(value) : usual;
    }
    int below(size_t count) { return static_cast<int>(m_dice() % count); }
    static Size window() { return Director::shared()->getWinSize(); }
    Point anywhere() { return {float(below(size_t(window().width))), float(below(size_t(window().height)))}; }
    /** The server forgets what he did, and gives him what all pages need. */
    static void enrich()
    {
        Server::beginsAs("album");
        for (const Chapter* chapter : Chapter::all())
            prepare(*chapter);
    }
    static bool isLoading()
    {
        return SceneController::getInstance()->currentSceneId == SceneController::sceneLoading ||
               findIn<SceneTransition>(Director::shared()->getRunningScene());
    }
    static std::string topName()
    {
        const auto* popup = top();
        return popup ? nameOfClass(*popup)
                     : "scene " + std::to_string(SceneController::getInstance()->currentSceneId);
    }
    static std::string nameOfClass(const RefObject& object)
    {
        const std::string name = typeid(object).name();
        return name.substr(name.find_first_not_of("0123456789"));
    }
    static void tell(const std::string& what) { std::cout << "wild: " << what << std::endl; }

    /** The middles of all that shows something, on the screen, or of the buttons alone. */
    static void collect(Node* node, bool onlyButtons, std::vector<Point>& places)
    {
        if (!node->isVisible())
            return;
        const Size size = node->getContentSize();
        const auto* button = dynamic_cast<Control*>(node);
        const bool isWanted =
            onlyButtons ? button && button->isEnabled() : button || node->getChildren().empty();
        if (size.width > 8 && size.height > 8 && isWanted)
        {
            const Point middle = node->convertToWorldSpace({size.width / 2, size.height / 2});
            if (middle.x > 0 && middle.x < window().width && middle.y > 0 && middle.y < window().height)
                places.push_back(middle);
        }
        for (Node* child : node->getChildren())
            collect(child, onlyButtons, places);
    }
    /** The buttons round a building or a tile, or null. */
    Node* ring()
    {
        const WorldMapView* map = WorldMapView::instance();
        if (map && map->m_infoPopupLayer && !map->m_infoPopupLayer->getChildren().empty())
            return map->m_infoPopupLayer;
        auto* buttons = findIn<FunBuildBtnsView>(scene());
        return buttons && buttons->isVisibleInTree() ? buttons : nullptr;
    }
    void touchSomething()
    {
        Node* shown = top();
        if (!shown && below(3))
            shown = ring();
        std::vector<Point> places;
        collect(shown ? shown : scene(), below(stays() ? 5 : 2), places);
        if (places.empty())
            return;
        const std::string where = topName();
        Point chosen;
        int least = INT_MAX;
        for (int i = 0; i < 5; ++i)
        {
            const Point place = places[below(places.size())];
            const int before = m_touched[{where, int(place.x / 32), int(place.y / 32)}];
            if (before < least)
            {
                least = before;
                chosen = place;
            }
        }
        ++m_touched[{where, int(chosen.x / 32), int(chosen.y / 32)}];
        tell("touch " + std::to_string(int(chosen.x)) + ", " + std::to_string(int(chosen.y)));
        touch(chosen);
        if (below(4) == 0)
            type();
    }
    void type()
    {
        const char* texts[] = {"", "7", "100000000000", "Owl 李", "<b>[a]</b> %d {0}\n", "-1"};
        EditBox::inputEnded(texts[below(std::size(texts))], true);
    }
    void touchABuilding()
    {
        const int slot = below(60);
        const int key = slot == freeYard || slot == freeField ? slot : fullCity::keyAt(slot);
        tell("building " + std::to_string(key));
        const Point above = city()->getTileCenterPos(key);
        const Size size = window();
        const float y = above.y - 0.16f * size.height;
        city()->onMoveToPosDir(above.x, y, size.width / 2, 0.55f * size.height, 0, true);
        touch(city()->convertToWorldSpace(city()->onGetSceenPt(above.x, y)));
    }
    static void pressBack()
    {
        const bool asksToQuit = popups() == 0;
        pressBackKey();
        if (asksToQuit && popups() > 0)
            pressBackKey();
    }
    void logOut()
    {
        Director::shared()->resume(); // who was thrown out has started the game anew
        LogoutCommand::resetClient();
        m_prepared.clear();
        if (below(2))
            arrive();
    }
    /** Pages of the album invent things, of which the server knows nothing. */
    void hearTheTruth()
    {
        LogoutCommand::resetClient();
        arrive();
    }
    /** What no tap leads to, or seldom. An opener may ask for something that he has sold or closed meanwhile.
     */
    void openAPage()
    {
        if (Director::shared()->isPaused())
            logOut();
        arrive();
        if (HasFatalFailure())
            return;
        closeAll();
        const auto& chapters = Chapter::all();
        const auto wanted = std::ranges::find_if(chapters, [](const Chapter* each)
                                                 { return m_wanted && each->feature == m_wanted; });
        const Chapter* chapter = wanted == chapters.end() ? chapters[below(chapters.size())] : *wanted;
        const Page& page = chapter->pages[below(chapter->pages.size())];
        tell("page " + page.name);
        goTo(page.scene);
        testing::TestPartResultArray ignored;
        const testing::ScopedFakeTestPartResultReporter reporter(
            testing::ScopedFakeTestPartResultReporter::INTERCEPT_ONLY_CURRENT_THREAD, &ignored);
        Belongings before;
        m_opens = true;
        try
        {
            if (m_prepared.insert(chapter).second && chapter->preparation.begin)
            {
                chapter->preparation.begin(*this);
                if (stays())
                    hearTheTruth();
                goTo(page.scene);
            }
            before = Feature::beliefs();
            page.open(*this);
        }
        catch (const std::out_of_range&)
        {
            tell("what it needs is not there");
        }
        m_opens = false;
        m_opened.clear();
        const Belongings after = Feature::beliefs();
        if (stays() && after != before)
        {
            const auto changed = std::ranges::mismatch(after, before).in1;
            tell("changed by the page: " + (changed == after.end() ? "" : changed->first));
            hearTheTruth();
        }
        pass(300ms);
    }
    /** He lets the loading scene do its work, and tries again when it asks. */
    void arrive()
    {
        await(
            [this]
            {
                if (isLoading() && top() && top()->getTag() == LoadingScene::alertTag)
                    press(top(), "keyPressedBtnOk");
                return GlobalData::shared()->initFinished && !isLoading();
            });
        ASSERT_FALSE(isLoading());
    }
    /** For another page of the shell, after which he finds the game as it was, or to do something else. */
    void leaveTheApp()
    {
        constexpr const char* renderer = "org/glintbox/lib/GlintboxRenderer";
        const bool readsAPage = below(2);
        const int seconds = below(120);
        tell(std::string(readsAPage ? "a page" : "away") + " for " + std::to_string(seconds) + " s");
        GlobalData::shared()->externalPageOpen = readsAPage;
        JavaBridge::run({renderer, "nativeOnPause", "()V"});
        wait(1s * seconds);
        JavaBridge::run({renderer, "nativeOnResume", "()V"});
        pass(300ms);
        Director::shared()->setVisitingScene(false);
    }
    void changeScene()
    {
        if (popups() == 0 && !isLoading())
            touch(node(UIComponent::getInstance(), "m_worldBtn"));
        pass(2s);
    }

    /** Somebody attacks him, comes by, joins his alliance ... He often waits to see what comes of it. */
    void letOthersAct()
    {
        const std::shared_ptr<JsonItem> answer = JsonItem::parse(Server::tell(R"({"do": "stories"})"));
        const JsonItem* stories = JsonItem::getItem(answer.get(), "stories");
        const std::string story =
            JsonItem::asText(JsonItem::getItem(stories, below(JsonItem::getSize(stories))));
        const int methods[] = {0, 1, 4}; // an army, scouts, a rally
        const int targets[] = {0, 0, 3}; // his city, or his gatherers
        const std::string params =
            json(R"({"type": ?, "defType": ?, "seconds": ?})", methods[below(std::size(methods))],
                 targets[below(std::size(targets))], 1 + below(120));
        tell("others: " + story + ' ' + params);
        // Not through the kit, for which a refusal is a failure: often it can't happen now.
        JavaBridge::call<std::string>({"Shell", "control", "(Ljava/lang/String;)Ljava/lang/String;"}, "",
                                      json(R"({"do": "happen", "what": ?, "params": ...})", story, params));
        pass(300ms);
        if (below(2))
            wait(1s * below(300));
    }

    void act()
    {
        Director::shared()->setVisitingScene(
            false); // drawing would take most of the time, and a log-in turns it on
        const std::string top = topName();
        m_stay = top == m_top ? m_stay + 1 : 0;
        m_top = top;
        const bool isBored = popups() > 0 && m_stay > 6 + below(8);
        const int roll = isBored ? 170 : below(stays() ? 185 : m_wanted ? 250 : 220);
        if (isBored && GuideController::share()->isInTutorial())
            logOut(); // some pages begin one, and the back key is dead there
        else if (roll >= 200 || (stays() && !isBored && below(m_wanted ? 4 : 8) == 0))
            openAPage();
        else if (roll < 12)
        {
            const std::string mode = roll < 8 ? "refusing" : "silent";
            tell(mode);
            Server::behaves(mode);
            touchSomething();
            pass(300ms);
            if (roll >= 10)
                giveUp();
            Server::behaves();
        }
        else if (stays() && popups() == 0 && city() && !ring() && below(2))
            touchABuilding(); // what costs something begins there
        else if (roll < 125)
            touchSomething();
        else if (roll < 150 && popups() == 0 && city())
            touchABuilding();
        else if (roll < 160)
        {
            tell("drag");
            drag(anywhere(), anywhere(), 50ms);
        }
        else if (roll < 185)
        {
            tell("back");
            pressBack();
        }
        else if (roll < 188)
        {
            leaveTheApp();
        }
        else if (roll < 191)
        {
            tell("wait");
            wait(1s * below(400));
            Server::happens(); // whatever others do by then
        }
        else if (roll < 195)
        {
            tell("other scene");
            changeScene();
        }
        else if (roll < 197)
        {
            tell("drop");
            Server::dropsLine();
        }
        else if (roll < 198)
        {
            tell("kick");
            Server::tell(R"({"do": "kick"})");
        }
        else
        {
            tell("log out");
            logOut();
        }
        if (below(15) == 0)
            letOthersAct();
        for (int frames = below(2) ? 30 : below(20); frames >= 0 && scene(); --frames)
            frame();
        if (!scene())
            restart();
    }
    /** He has left the game, and starts it again. */
    void restart()
    {
        tell("restart");
        tellErrors(false);
        m_prepared.clear();
        PopupViewController::purgeData();
        NetController::shared()->clearAllRequest(); // with the views that waited, which know the models
        LogoutCommand::purgeModels();
        NetController::shared()->setIsLogout(false);
        Director::shared()->resume();
        Game::begin();
        forgetErrors(); // a process that ends purges nothing, so nobody there misses the scene
        arrive();
    }

    /** Pictures and layouts that have been read are kept for the next time. */
    static bool isKept(const std::string& name)
    {
        return name == "SpriteFrame" || name == "Texture" || name.starts_with("std::") ||
               name.starts_with("llvm::");
    }

    /** Who was thrown out can only leave, and start the game again. */
    void leaveWhenThrownOut()
    {
        if (!hasSessionEnded())
            return;
        touch(node(top(), "m_btnOk"));
        frame();
        ASSERT_FALSE(scene());
        restart();
    }

    void goHome()
    {
        tell("home");
        ASSERT_NO_FATAL_FAILURE(leaveWhenThrownOut());
        if (GuideController::share()->isInTutorial())
            logOut();
        ASSERT_NO_FATAL_FAILURE(arrive());
        pass(1s);
        for (int i = 0; i < 12 && (popups() > 0 || !city()); ++i)
        {
            if (GuideController::share()->isInTutorial())
            {
                GuideController::share()->setGuide("");
                GuideController::share()->clearGuideData(); // the next log-in would go on with it
            }
            const int before = popups();
            if (before > 0)
                pressBack();
            else
                changeScene();
            pass(1s);
            if (before > 0 && popups() > before) // whether he really wants to leave
                tap(top(), "m_btnOk");
            if (!scene())
                restart();
            ASSERT_NO_FATAL_FAILURE(arrive());
        }
        ASSERT_EQ(popups(), 0) << topName();
        ASSERT_TRUE(city());
        // Some pages of the album set a goal of the tutorial, which would go on once it is reached.
        TargetGuideDianceController::purgeData();
        GuideController::share()->setGuide("");
        GuideController::share()->clearGuideData();
        pass(1s);
    }

    /** What there is of each kind. */
    struct Living
    {
        std::map<std::string, int> objects = countLivingObjects();
        int observers = CCSafeNotificationCenter::sharedNotificationCenter()->countObservers();
        int timers = Scheduler::shared()->countTimers();
    };

    void play(int steps)
    {
        tell("seed " + std::to_string(setting("WILD_SEED", 1)));
        ParticleController::purgeCache();
        for (const char* ground : {"WorldMap.tmx", "WorldMap1.tmx"})
            TileMapFile::read(ground); // once read, they are kept
        logInAgain();
        pass(5s);
        const std::string language = LocalController::shared()->getLanguageFileName();
        const Living before;
        const double began = Clock::now();
        steps = setting("WILD_STEPS", steps);
        for (int step = 1; step <= steps && !HasFatalFailure(); ++step)
        {
            const std::string place = "step " + std::to_string(step) + " on " + topName();
            SCOPED_TRACE(place);
            tell(place);
            act();
            tellErrors(false);
            if (step % (stays() ? 50 : 100) == 0 || step == steps)
            {
                giveUp();
                goHome();
                EXPECT_FALSE(isWaiting());
                if (stays())
                {
                    wait(2min); // or somebody's march would arrive during the log-in
                    compareWithServer();
                }
            }
        }
        closeAll();
        speak(language); // he may have chosen another, whose labels are of other classes
        // At the same hour: torches burn by night.
        wait(24h - 1s * std::fmod(Clock::now() - began, 86400));
        enrich();
        ParticleController::purgeCache();
        logInAgain();
        pass(5s);
        const Living after;
        EXPECT_LE(after.observers, before.observers + 8);
        EXPECT_LE(after.timers, before.timers + 8);
        for (const auto& [name, count] : after.objects)
        {
            const auto found = before.objects.find(name);
            const int earlier = found == before.objects.end() ? 0 : found->second;
            // What is made once stays, and an icon more may hang on the display.
            if (!isKept(name))
                EXPECT_LE(count, earlier + earlier / 20 + 16) << name;
        }
    }

private:
    static inline const char* const m_wanted = std::getenv("WILD_CHAPTER");
    std::mt19937 m_dice{static_cast<unsigned>(setting("WILD_SEED", 1))};
    std::map<std::tuple<std::string, int, int>, int> m_touched;
    std::set<const Chapter*> m_prepared; // since the last log-in
    /** What opens a page goes on with it, though something else may have closed it meanwhile. */
    std::vector<CCSafeObject<Node>> m_opened;
    bool m_opens = false;
    std::string m_top;
    int m_stay = 0;
};

class WildPlayInFrench : public InFrench<WildPlay>
{
};

class WildPlayOnTablet : public OnTablet<WildPlay>
{
};

TEST_F(WildPlay, EndsInTheCityWithNothingLeftOver)
{
    play(200);
}

TEST_F(WildPlayInFrench, EndsInTheCityWithNothingLeftOver)
{
    play(100);
}

TEST_F(WildPlayOnTablet, EndsInTheCityWithNothingLeftOver)
{
    play(100);
}
} // namespace
