/*
 * Plays the city impatiently: leaves it, logs out or presses buttons in the middle of works, then
 * checks that nothing is left over. RoughPlayer holds the two checks that the other tests lean on:
 * expectSitesOfWork compares buildings with their sites and time bars, and expectNothingStuck goes
 * back to the city and tries to scroll and tap it. RoughWork orders a construction, an upgrade and
 * a demolition from one table and follows them to their end, while Monkey draws its actions from a
 * seeded generator. Time has to pass between an action and its check, because states between idle
 * and at work count as failures.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "controller/FunctionOpenController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/node/Scene.h"
#include "kit/BackKey.h"
#include "kit/Find.h"
#include "kit/FullCity.h"
#include "kit/Player.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/SceneTransition.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/FunBuildState.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/dialogs/WaitInterface.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

#include <cstdlib>
#include <random>
#include <set>

namespace
{
// A key is the building's type times 1000 plus its slot: 415000040 is type 415000 in slot 40, just
// as the construction below orders it.
constexpr int castle = 400000000;
constexpr int academy = 403000003;
constexpr int tent = 410000038;
constexpr int farm = 415000033;
constexpr int newFarm = 415000040;

/** A player who does not wait for the game. */
class RoughPlayer : public Player
{
protected:
    void SetUp() override
    {
        Player::SetUp();
        Director::shared()->setVisitingScene(wantsPictures()); // drawing would take most of the time
    }

    static FunBuildController* buildings() { return FunBuildController::getInstance(); }
    static FunBuildBtnsView* ring() { return UIComponent::getInstance()->getFunBuildBtnview(); }
    static std::vector<int> keys()
    {
        // A copy of the keys, so that callers can loop over them while buildings come and go.
        std::vector<int> all;
        for (const auto& [key, building] : GlobalData::shared()->buildingMap)
            all.push_back(key);
        return all;
    }
    template <class Kind>
    std::vector<Kind*> all() const
    {
        return findAll<Kind>(scene());
    }

    /** The camera jumps there; the answer is where the place shows. */
    static Point lookAt(int key, float zoom = 0.7f)
    {
        const Point above = city()->getTileCenterPos(key);
        // Aims below the centre of the tile by 0.16 of the screen's height, 160 units at a height
        // of 1000. Both camera moves and the answer use this same place, so a touch on the answer
        // hits what the camera was sent to.
        const Point place(above.x, above.y - 0.16f * height);
        city()->onMoveToPos(place.x, place.y, 2, 0, zoom, true);
        city()->onMoveToPosDir(place.x, place.y, width / 2, 0.55f * height, 0, true);
        return city()->convertToWorldSpace(city()->onGetSceenPt(place.x, place.y));
    }
    /** Also where a tap would press its bubble. */
    void openRing(int key)
    {
        lookAt(key);
        // The building is asked directly, without a finger. It must have a node in the city, for
        // the result is used unchecked.
        city()->getFunBuildById(key)->showFunList();
        pass(400ms);
    }
    void visitElsewhere(Seconds time)
    {
        SceneController* scenes = SceneController::getInstance();
        // The drawing switch is remembered here and put back after the new city has been made.
        const bool draws = Director::shared()->isVisitingScene();
        scenes->doLastSceneClear(SceneController::sceneWorld);
        // No world scene is built: the old scene is cleared, the controller is told that it is in
        // the world, and the city is then made anew. A time of zero leaves and comes back at once.
        scenes->currentSceneId = SceneController::sceneWorld;
        wait(time);
        scenes->doSceneInit(SceneController::sceneCity, false, true, false, -1, MapType::none);
        Director::shared()->setVisitingScene(draws);
    }
    void logOutAndIn()
    {
        logInAnew();
        // The new login may bring its own setting for drawing, so the one from SetUp is made
        // again.
        Director::shared()->setVisitingScene(wantsPictures());
    }

    /** Each work has its site and its time bar, and nothing else has. */
    void expectSitesOfWork()
    {
        size_t works = 0;
        for (FunBuild* node : all<FunBuild>())
        {
            const FunBuildInfo* building = node->getBuildInfo();
            // A node without a building counts as idle and therefore must not show any work.
            const int state = building ? building->state : FunBuildInfo::idle;
            const bool isAtWork = state == FunBuildInfo::constructing || state == FunBuildInfo::upgrading ||
                                  state == FunBuildInfo::demolishing;
            // A state in between, such as a work that is finished but not yet cleared away, fails
            // here.
            EXPECT_TRUE(isAtWork || state == FunBuildInfo::idle)
                << "slot " << node->getTag() << ": " << state;
            EXPECT_EQ(node->showsWork(), isAtWork) << "slot " << node->getTag();
            works += isAtWork;
        }
        // Equal counts also catch a bar that has outlived its building, which the loop over the
        // buildings cannot see.
        EXPECT_EQ(std::ranges::count_if(all<FunBuildState>(), &FunBuildState::isOfWork), works);
    }

    /** The back key leads to the city, which scrolls and answers a tap. */
    void expectNothingStuck()
    {
        // Eight presses at most, so that a popup that ignores the back key ends in a failure and
        // not in an endless loop.
        for (int i = 0; i < 8 && popups() > 0; ++i)
        {
            pressBackKey();
            pass(600ms);
        }
        pass(500ms);
        ASSERT_EQ(popups(), 0);
        ASSERT_TRUE(city());
        EXPECT_TRUE(all<WaitInterface>().empty());
        EXPECT_FALSE(city()->getUnMoveScence());
        EXPECT_TRUE(isNodeVisible(node(UIComponent::getInstance(), "m_worldBtn")));
        EXPECT_EQ(GlobalData::shared()->buildButtonsShown, ring()->isVisible());

        // The finger lands 90 units left of the castle, then moves 40 to the right. The screen
        // position of the map's origin before and after tells whether the city followed.
        const Point place = lookAt(castle) - Point(90, 0); // beside its bubble
        const Point before = city()->onGetSceenPt(0, 0);
        land({place});
        slide({place + Point(40, 0)}, 50ms);
        pass(100ms);
        lift();
        EXPECT_NE(city()->onGetSceenPt(0, 0), before) << "the city does not scroll";
        // Used twice with ||, so the second tap is made only if the first has not left the ring
        // open.
        const auto opensRing = [this]
        {
            touch(lookAt(castle));
            pass(500ms);
            return ring()->isShow(castle);
        };
        // The first tap may close it, or end the castle's work for nothing.
        if (record(castle).state == FunBuildInfo::idle)
            EXPECT_TRUE(opensRing() || opensRing()) << "the castle answers no tap";
        // Closes the ring that the taps opened, so that the next step starts from a bare city.
        ring()->onHideShadow(true);
    }
};

// In the middle of a work

struct Work
{
    const char* name;
    int key;
    // Places the order and tells whether it was accepted. As a plain function pointer it takes
    // only lambdas that capture nothing.
    bool (*start)();
    int levelAfter; // more than before; a demolished building has none
};
// Tests also pick from this by index: 0 is the construction and 1 the upgrade, so the order of the
// rows must stay.
const Work works[] = {
    {"construction", newFarm,
     [] { return FunBuildController::getInstance()->startOpenFunBuild(415000, 40, 0, false, 0, 0); }, 1},
    {"upgrade", academy,
     [] { return FunBuildController::getInstance()->startUpFunBuild(academy, 0, false, 0); }, 1},
    {"demolition", tent, [] { return FunBuildController::getInstance()->startDestroyBuild(tent); }, -1}};

class RoughWork : public RoughPlayer
{
protected:
    static int levelOf(int key)
    {
        const FunBuildInfo* building = buildings()->getFunbuildById_2(key);
        // No building is level 0, which is both where a construction starts and where a demolition
        // ends.
        return building ? building->level : 0;
    }
    void order(const Work& work)
    {
        if (work.key == tent)
            record(tent).destroyTime = 30;
        // Must be worked out before the start. An academy of level 5 is expected at 6, an empty
        // slot at 0 + 1 = 1, and the demolished tent at 0.
        m_level = work.levelAfter < 0 ? 0 : levelOf(work.key) + work.levelAfter;
        m_finishes = server.sent("queue.finish").size();
        ASSERT_TRUE(work.start());
    }
    void expectEnd(const Work& work)
    {
        wait(10min);
        pass(3s);
        EXPECT_EQ(levelOf(work.key), m_level);
        // One more than before the order: a work that ends twice, say once in the old city and
        // once in the new, fails just like one that does not end.
        EXPECT_EQ(server.sent("queue.finish").size(), m_finishes + 1);
        EXPECT_EQ(QueueController::getInstance()->getQueueQidByKey(std::to_string(work.key)), 0);
        expectSitesOfWork();
    }

    int m_level = 0;
    size_t m_finishes = 0;
};

TEST_F(RoughWork, GoesOnWhenThePlayerLeavesAtAnyOfItsStages)
{
    // Leaves right after the order, after one second and after three and a half, to meet the work
    // at different points of its beginning.
    for (const Seconds stage : {0.0s, 1.0s, 3.5s})
    {
        for (const Work& work : works)
        {
            SCOPED_TRACE(std::string(work.name) + " after " + std::to_string(stage.count()));
            order(work);
            pass(stage);
            visitElsewhere(0s);
            pass(3500ms);
            expectSitesOfWork();
            expectEnd(work);
        }
        expectNothingStuck();
        // The next stage builds in slot 40 and tears down the tent again, so the login comes
        // before it and not after the last check alone.
        logOutAndIn();
    }
}

TEST_F(RoughWork, EndsWhenThePlayerComesBackAfterItsTime)
{
    for (const Work& work : works)
    {
        SCOPED_TRACE(work.name);
        order(work);
        pass(1s);
        // The work's time runs out while there is no city to show it, so the end has to be caught
        // up with on the return.
        visitElsewhere(10min);
        expectEnd(work);
    }
}

TEST_F(RoughWork, LeavesNothingBehindAtALogOutOrAReturn)
{
    for (const Work& work : works)
    {
        SCOPED_TRACE(work.name);
        order(work);
        pass(1s);
        // The same work goes on through both rounds: first the city is left and entered again,
        // then the player logs out.
        for (const bool logsOut : {false, true})
        {
            // A ring is open, the camera on its way and a finger down.
            openRing(castle);
            city()->onMoveToPosCenter(1000, 1000, 2);
            land({lookAt(castle)});
            logsOut ? logOutAndIn() : visitElsewhere(0s);
            EXPECT_FALSE(ring()->isVisible());
            // This finger went down in the old city; its move and its lift reach the new one,
            // which must not trip over them.
            slide({Point(300, 600)});
            lift();
            pass(3500ms);
            expectNothingStuck();
            expectSitesOfWork();
        }
    }
}

TEST_F(RoughWork, ItsRingAndItsQuestionEndWithIt)
{
    for (const Work& work : works)
    {
        SCOPED_TRACE(work.name);
        GlobalData::shared()->freeSpeedUpTime = 0;
        order(work);
        pass(3500ms);
        openRing(work.key);
        ASSERT_TRUE(ring()->isShow(work.key));
        // The ring stays open while the work ends, and has to close without a touch.
        expectEnd(work);
        EXPECT_FALSE(ring()->isVisible());
    }
    order(works[1]);
    pass(1s);
    openRing(academy);
    tap(ring(), "m_btn1");
    // Held here, so that the question can still be answered after the work's end has closed it.
    const CCSafeObject<PopupBaseView> question = PopupViewController::getInstance()->getCurrentPopupView();
    ASSERT_TRUE(question);
    expectEnd(works[1]);
    const int gold = GlobalData::shared()->playerInfo.gold;
    press(question, "keyPressedBtnOk");
    // A late yes must neither ask the server to speed up a finished work nor cost gold.
    EXPECT_TRUE(server.sent("queue.ccd").empty());
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, gold);
}

TEST_F(RoughWork, ARentedBuilderStaysRentedWhenItsWorkEnds)
{
    QueueController::getInstance()->rentQueue(1102, 172800, true);
    pass(1s);
    // The upgrade is started only once the construction has been accepted; then both run side by
    // side.
    ASSERT_TRUE(works[0].start() && works[1].start());
    pass(1s);
    wait(10min);
    pass(2s);
    EXPECT_EQ(belongings()["queue 1102"], "idle, rented");
}

TEST_F(RoughWork, TakesThePlaceOfAHarvestAndLeavesNoBarWhenRefused)
{
    // Looks up the farm's node at each call, since the harvest's bubble comes and goes.
    const auto offersHarvest = []
    { return city()->getFunBuildById(farm)->getGuideNode("collect") != nullptr; };
    ASSERT_TRUE(offersHarvest());
    for (const Seconds untilRefusal : {0.0s, 2.0s})
    {
        // With the answer held back, the work already shows although the server has not agreed.
        // The held answer is then dropped and an error sent in its place, once immediately and
        // once after two seconds.
        server.holds("build.upgrade");
        ASSERT_TRUE(buildings()->startUpFunBuild(farm, 0, false, 0));
        pass(untilRefusal);
        expectSitesOfWork();
        EXPECT_FALSE(offersHarvest());
        server.loses("build.upgrade");
        server.pushes("build.upgrade", R"({"errorCode": "102152"})");
        pass(4s);
        expectSitesOfWork();
        EXPECT_TRUE(offersHarvest());
    }
}

TEST_F(RoughWork, KeepsItsBarWhenAnEarlierBubbleIsCalledOff)
{
    order(works[1]);
    pass(2s);
    // This message names only the building, not which bubble is meant, and the bar of the running
    // work must survive it.
    post(FunBuildController::removeState, academy);
    pass(1s);
    expectSitesOfWork();
}

// Every button

using RoughRing = RoughPlayer;

TEST_F(RoughRing, NoButtonOfAnyBuildingLeavesTheGameStuck)
{
    FunctionOpenController::share()->openFunction("stamina_speedup");
    fullCity::visit();
    Director::shared()->setVisitingScene(wantsPictures());
    pass(1s);
    std::set<int> types;
    for (const int key : keys())
    {
        // Keys of one type share the quotient: 415000033 and 415000040 both give 415000, so one
        // farm stands for both.
        if (!types.insert(key / 1000).second)
            continue;
        for (const std::string number : {"1", "2", "3", "4", "5", "6"})
        {
            SCOPED_TRACE("button " + number + " of " + std::to_string(key));
            // After a press the ring has been closed by expectNothingStuck; after a skipped number
            // it is still open.
            if (!ring()->isShow(key))
                openRing(key);
            if (number == "1")
                picture("Ring-" + std::to_string(key));
            if (!node(ring(), "m_btn" + number + "Node")->isVisible())
                continue;
            tap(ring(), "m_btn" + number, 300ms);
            expectNothingStuck();
        }
    }
}

TEST_F(RoughRing, ASceneThatCannotBeMadeLeadsBackToTheCity)
{
    constexpr int noSuchScene = 3;
    // Keeps the old city alive, so that the new one cannot be given the same address and pass for
    // it in the comparison.
    const CCSafeObject<ImperialScene> left = city();
    SceneController::getInstance()->gotoScene(noSuchScene);
    pass(5s);
    EXPECT_NE(city(), left.getObject());
    expectNothingStuck();
}

TEST_F(RoughRing, ClosesUnderADialog)
{
    openRing(academy);
    YesNoDialog::show("Sure?");
    EXPECT_FALSE(ring()->isVisible());
}

TEST_F(RoughRing, ATouchThatBeganTooSoonTapsNoBuilding)
{
    touch(lookAt(academy));
    pass(200ms);
    ring()->onHideShadow(true);
    // The finger lands just after the ring was sent away and lifts half a second later; that lift
    // must not count as a tap that opens a ring.
    land({Point(100, 800)});
    pass(500ms);
    lift();
    pass(500ms);
    EXPECT_FALSE(ring()->isVisible());
}

// Whatever comes

constexpr const char* slowCommands[] = {"build.create",  "build.upgrade", "build.destroy",
                                        "build.collect", "queue.ccd",     "queue.finish"};

/** MONKEY_SEED and MONKEY_STEPS make other and longer runs. */
class Monkey : public RoughPlayer
{
protected:
    static int setting(const char* name, int usual)
    {
        const char* value = std::getenv(name);
        return value ? wholeOf(value) : usual;
    }
    // Gives 0 to count - 1, and count must not be zero. A plain remainder yields the same number
    // with every standard library, which the standard distributions do not promise.
    int below(size_t count) { return static_cast<int>(m_dice() % count); }
    Point anywhere() { return {static_cast<float>(below(width)), static_cast<float>(below(height))}; }
    int anyBuilding()
    {
        std::vector<int> all = keys();
        // Buildings that are on record but have no node in the city cannot be looked at, so they
        // are left out of the draw.
        std::erase_if(all, [](int key) { return !city()->getFunBuildById(key); });
        return all[below(all.size())];
    }

    void tapAButton()
    {
        Node* popup = top();
        // A popup on top takes precedence over an open ring, and the ring over the rest of the
        // scene. The cast gives both branches one type.
        std::vector<Button*> buttons = findAll<Button>(popup                 ? popup
                                                       : ring()->isVisible() ? static_cast<Node*>(ring())
                                                                             : scene());
        std::erase_if(buttons, [](Button* button) { return !isNodeVisible(button) || !button->isEnabled(); });
        if (buttons.empty())
            return;
        Button* button = buttons[below(buttons.size())];
        const Size size = button->getContentSize();
        touch(button->convertToWorldSpace({size.width / 2, size.height / 2}));
    }
    void pinch()
    {
        land({anywhere()});
        land({anywhere()});
        slide({anywhere(), anywhere()}, 50ms);
        // One finger of the two, picked at random, lifts a frame before the other.
        lift(below(2));
        frame();
        lift();
    }

    void act()
    {
        // The limits are running sums: a roll of 0 to 35 taps a button, so 36 in 100. A roll of 36
        // to 57 taps a building, but under a popup it falls through to the touch anywhere, which
        // then has 34 in 100 instead of 12.
        const int roll = below(100);
        if (roll < 36)
            tapAButton();
        else if (roll < 58 && popups() == 0)
            touch(lookAt(below(3) ? anyBuilding() : below(ImperialScene::slotCount - 1)));
        else if (roll < 70)
            touch(anywhere());
        else if (roll < 78)
            drag(anywhere(), anywhere(), 50ms);
        else if (roll < 82)
            pinch();
        else if (roll < 91)
        {
            const bool asksToQuit = popups() == 0;
            pressBackKey();
            // With no popup open, the back key may bring up the question whether to quit; the
            // second press takes it away again.
            if (asksToQuit && popups() > 0)
                pressBackKey();
        }
        else if (roll < 93)
            server.holds(slowCommands[below(std::size(slowCommands))]);
        else if (roll < 96)
            wait(1s * below(200));
        else if (roll < 97)
            buildings()->startDestroyBuild(anyBuilding());
        else if (roll < 98)
            FunctionOpenController::share()->openFunction("stamina_speedup");
        else if (below(4))
            visitElsewhere(1s * below(100));
        else
            logOutAndIn();
        // Half of the pauses last 400 ms, the others from 0 to 280 ms in steps of 20.
        pass(below(2) ? 400ms : 20ms * below(15));
        // The gate may have closed behind it, and it knows its way only in the city.
        await(
            []
            {
                // This condition also acts: if the monkey has got out to the world map, it is sent
                // home, and the wait goes on until the city stands and no transition covers it.
                if (WorldMapView* map = WorldMapView::instance(); map && map->isRunning())
                    SceneController::getInstance()->gotoScene(SceneController::sceneCity);
                return city() && !findIn<SceneTransition>(Director::shared()->getRunningScene());
            });
    }

    std::mt19937 m_dice{static_cast<unsigned>(setting("MONKEY_SEED", 1))};
};

TEST_F(Monkey, BreaksNothing)
{
    for (int step = 1, steps = setting("MONKEY_STEPS", 200); step <= steps && !HasFailure(); ++step)
    {
        SCOPED_TRACE("step " + std::to_string(step));
        act();
        if (step % 50 != 0)
            continue;
        // Answers held back by earlier steps have to come first, or their works would still hang
        // in between when the checks look.
        for (const char* command : slowCommands)
            server.releases(command);
        pass(4s);
        expectNothingStuck();
        pass(1100ms);
        expectSitesOfWork();
        if (HasFailure())
        {
            // Drawing is usually off in these runs, so it is switched on for the picture. The seed
            // in the name tells how to repeat the run.
            Director::shared()->setVisitingScene(true);
            picture("Monkey-" + std::to_string(setting("MONKEY_SEED", 1)));
        }
    }
}
} // namespace
