/*
 * Moves the game's controller through simulated time and checks its work at each second, its
 * waiting sign and its answer to a return to the foreground. The tests write deadlines into the
 * shared GlobalData, let seconds pass, and then read the outcome there, in the notifications a
 * Listener heard, in the scene's children or in the requests the test server received.
 */
#include "controller/GameController.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/SceneController.h"
#include "engine/base/Clock.h"
#include "engine/node/Node.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "model/GlobalData.h"
#include "model/MonthCardInfo.h"
#include "model/ServerDay.h"

#include <gmock/gmock.h>

using testing::IsEmpty;
using testing::SizeIs;

class GameControllerTest : public Game
{
protected:
    static GameController* game() { return GameController::getInstance(); }
};

TEST_F(GameControllerTest, MidnightBringsTheFreeThingsOfTheNewDay)
{
    constexpr int day = 24 * 60 * 60;
    constexpr int midnight = 20000 * day;
    GlobalData* data = GlobalData::shared();
    // 7202 seconds before midnight, with two hours added by the zone, leave 2 seconds: the first
    // pass(1s) stops short of midnight, and the next pass crosses it.
    data->setWorldTime(midnight - 2 * 3600 - 2, 2); // 23:59:58 in the server's own zone
    data->generalConfig.singleRndGenFreeMax = 3;
    data->lordInfo.feedCount = 5;

    game()->addMidnightObserver(0);
    const size_t observers = game()->timeObserverCount();
    // A second call must not register another observer, or the midnight work would be done twice.
    game()->addMidnightObserver(0);
    EXPECT_EQ(game()->timeObserverCount(), observers);
    pass(1s);
    EXPECT_EQ(data->generalConfig.singleRndGenFreeNum, 0);
    pass(2s);
    EXPECT_EQ(data->generalConfig.singleRndGenFreeNum, 3);
    EXPECT_EQ(data->lordInfo.feedCount, 0);
    pass(4s);
    // The event now ends with the last second of the new day, midnight + 86399.
    EXPECT_EQ(data->timedEvents[1].endTime, midnight + day - 1);
}

TEST_F(GameControllerTest, TheServersDayEndsForEverybodyAtOnceWhateverIsOpen)
{
    constexpr int day = 24 * 60 * 60;
    GlobalData* data = GlobalData::shared();
    MonthCardInfo card(nullptr);
    card.buy = card.accepted = true;
    card.count = 30;
    data->monthCards.emplace("c", card);
    const int now = serverTime();
    data->nextDayTime = now + 2;
    const Listener mornings({newDay});
    game()->onTime(0);
    EXPECT_THAT(mornings.heard, IsEmpty());
    // The day runs from nextDayTime - 86400 up to, but not including, nextDayTime: now + 2 is
    // tomorrow already, and now - 86400 lies 2 seconds before the start.
    EXPECT_TRUE(isToday(now) && !isToday(now + 2) && !isToday(now - day));

    pass(3s);
    EXPECT_THAT(mornings.heard, SizeIs(1));
    EXPECT_FALSE(data->monthCards.at("c").accepted);
    EXPECT_TRUE(!isToday(now) && isToday(now + 2));

    // The clock jumps three days at once. It then stands near now + 3 days + 4 s, past the
    // boundary at now + 2 + 3 days, so the next one is now + 2 + 4 days.
    Clock::pass(3 * day);
    pass(1s);
    EXPECT_THAT(mornings.heard, SizeIs(2)) << "once for all the days that were missed";
    EXPECT_EQ(data->nextDayTime, now + 2 + 4 * day);
}

namespace
{
/** Counts the seconds up to a moment, and begins anew after it. */
class Watcher : public RefObject
{
public:
    void watch()
    {
        GameController::getInstance()->addTimeObserver(midnightTimeStamp, this, &Watcher::tick,
                                                       &Watcher::finish);
    }

    std::vector<int> seconds;
    int finished = 0;

private:
    void tick(RefObject*, int left) { seconds.push_back(left); }
    void finish(RefObject*)
    {
        ++finished;
        // Registers again from inside the controller's own callback, so the controller must cope
        // with a new observer while it is serving this one.
        watch();
    }
};
} // namespace

TEST_F(GameControllerTest, ObserversOfAMomentHearEachSecondAndItsEndOnce)
{
    GlobalData* data = GlobalData::shared();
    Watcher watcher;
    watcher.watch();
    data->timedEvents[7] = {midnightTimeStamp, worldTime() + 2};
    // Both events share the watcher's key. This one is over from the start and goes without a
    // finish() of its own: finished is 1, not 2.
    data->timedEvents[8] = {midnightTimeStamp, 0};
    pass(5s);
    std::erase(watcher.seconds, 2); // heard only when a second begins just now
    EXPECT_EQ(watcher.seconds, (std::vector{1, 0}));
    EXPECT_EQ(watcher.finished, 1);
    EXPECT_FALSE(data->timedEvents.contains(7) || data->timedEvents.contains(8));
    EXPECT_TRUE(game()->timeObserverExisted(midnightTimeStamp, &watcher));
    // The watcher lives on the stack, so the controller must let go of it before the test returns.
    game()->removeTimeObserver(midnightTimeStamp, &watcher);
}

TEST_F(GameControllerTest, TheWaitSignLeavesByItselfAndWithTheLogOut)
{
    const int before = scene()->getChildrenCount();
    game()->showWaitInterface();
    game()->showWaitInterface();
    pass(100ms);
    EXPECT_EQ(scene()->getChildrenCount(), before + 1);
    picture("WaitInterface");
    pass(61s);
    EXPECT_EQ(scene()->getChildrenCount(), before);

    game()->showWaitInterface();
    GameController::purgeData();
    EXPECT_EQ(scene()->getChildrenCount(), before);
}

TEST_F(GameControllerTest, TheWayBackToTheGameDependsOnTheTimeAway)
{
    struct
    {
        int seconds;
        bool paid;
        size_t logouts;
        // Both counts are totals since the test began. After 59 s the data are reloaded; after 600
        // s with a payment running neither total moves; after 61 s without one a log-out is sent.
        size_t reloads;
    } const cases[] = {{59, false, 0, 1}, {600, true, 0, 1}, {61, false, 1, 1}};
    GlobalData* data = GlobalData::shared();
    data->playerInfo.uid = "7";
    SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
    for (const auto& visit : cases)
    {
        data->enterBackgroundTime = worldTime() - visit.seconds;
        data->paymentRunning = visit.paid;
        post("applicationWillEnterForeground");
        frame();
        EXPECT_EQ(server.sent("logout").size(), visit.logouts) << visit.seconds;
        EXPECT_EQ(server.sent("login.init").size(), visit.reloads) << visit.seconds;
        EXPECT_EQ(server.sent("world.user.march").size(), 0u) << visit.seconds;
        EXPECT_FALSE(data->paymentRunning);
    }
    SceneController::getInstance()->currentSceneId = SceneController::sceneLoading;
}
