/*
 * Plays hires, speed-ups, cancelled jobs and stamina taps the way a player does, while the answers
 * to the orders come late, get lost or refuse. Builder supplies the gestures: a tap on a building
 * opens its ring, whose buttons lead to the upgrade, the gold question or the items popup. Many
 * tests give survivesMishaps or its InAdvance form a command, the steps that send it and, where
 * needed, a preparation, then compare what the player owns, the queue and the building record.
 * Others hold, lose or push answers themselves, and there the order of those calls is what counts.
 */
#include "Ext/Everyday.h"
#include "controller/FunBuildController.h"
#include "controller/FunctionOpenController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/SpeedUpControl.h"
#include "kit/Player.h"
#include "kit/Told.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/queues/PropSpeedupView.h"
#include "view/popup/settings/InnerSettingView.h"

namespace
{
constexpr int castle = 400000000;   // its upgrade takes an hour and a half
constexpr int academy = 403000003;  // some minutes, of which the last five are free
constexpr int barracks = 423000009; // trains for ten minutes more

// Queue ids
constexpr int firstBuilder = 1101;
constexpr int secondBuilder = 1102;
constexpr int training = 4201;

class Builder : public Player
{
protected:
    static QueueController* queues() { return QueueController::getInstance(); }
    // Asking for an id the map lacks adds an empty queue instead of failing.
    static QueueInfo& queue(int qid) { return GlobalData::shared()->queueMap[qid]; }
    // The job's whole length from its start, not the time that is left, so it stays the same while
    // the clock runs and shrinks when something shortens the job.
    static int length(int qid) { return static_cast<int>(queue(qid).updateTime - queue(qid).startTime); }
    static UIComponent* hud() { return UIComponent::getInstance(); }
    static Node* ring() { return hud()->getFunBuildBtnview(); }

    // The ASSERT at the end leaves this function alone when the upgrade hasn't begun; the calling
    // test runs on.
    void upgrade(int key)
    {
        tapPlace(key);
        tap(ring(), "m_btn1");
        tap(top<BuildUpgradeView>(), "m_upBtn");
        pass(1s);
        ASSERT_EQ(record(key).state, FunBuildInfo::upgrading);
    }
    auto upgrading(int key)
    {
        // Makes the preparation that survivesMishaps takes. The key is copied, since the argument
        // is gone by the time the steps run.
        return [=, this] { upgrade(key); };
    }

    void upgradeUntilFree(int key)
    {
        upgrade(key);
        // Stops with 240 s left, a minute inside the five that are free. The wait is worked out
        // from the record's end, so it fits a job of another length too.
        wait(1s * (record(key).updateTime - worldTime() - 240));
        pass(1s);
    }

    /** The first tap on an upgrade goes to its bubble, which asks the alliance for help. */
    void openRing(int key)
    {
        tapPlace(key);
        // A tap on a building whose ring is already open can begin the tapping gesture, so the
        // second tap is made only if this building's ring isn't shown.
        if (!city()->isListShow() || city()->getShowListBuildId() != key)
            tapPlace(key);
    }
    void payToEnd(int key)
    {
        // The price in gold is worked out from these factors, so they are set before the button is
        // tapped.
        GlobalData::shared()->goldTimeFactors = {{"k1", 70}, {"k2", 100}};
        openRing(key);
        tap(ring(), "m_btn1");
        sayYes();
    }
    /** The popup stays open after a speed-up that has left time. */
    PropSpeedupView* openItems(int key)
    {
        // With a popup open the ring isn't touched, and the one on top is handed back. The result
        // can be null, which pickHours checks.
        if (popups() == 0)
        {
            openRing(key);
            tap(ring(), "m_btn5");
        }
        return top<PropSpeedupView>();
    }
    void pickHours(PropSpeedupView* items)
    {
        ASSERT_TRUE(items);
        // Chooses the one-hour item by its place in the list. The point is measured inside the
        // node and has to be converted; with another layout a different item would lie under the
        // finger.
        touch(node(items, "m_nodeProp1")->convertToWorldSpace({225, 155}));
        pass(500ms);
    }
};

using HiringMishaps = Builder;

TEST_F(HiringMishaps, TheSecondBuilderFromHisCell)
{
    survivesMishaps("queue.rent",
                    [this]
                    {
                        picture("BuilderLocked");
                        tap(hud(), "m_buildNode2");
                        picture("BuilderQuestion");
                        sayYes();
                        picture("BuilderAwaited");
                    });
    // Of 1500 gold the hire takes 250, and it takes them once.
    EXPECT_EQ(belongings()["gold"], "1250");
    upgrade(castle);
    tap(hud(), "m_buildNode2"); // the quest is at the castle, where the other one works
    EXPECT_EQ(takeHints(), "");
    // The castle keeps the first builder busy, so this upgrade can begin only if the hired one
    // really takes work.
    upgrade(academy);
    picture("BuildersAtWork");
    EXPECT_EQ(queue(secondBuilder).key, std::to_string(academy));
}

using OpeningMishaps = Builder;

TEST_F(OpeningMishaps, AQueueThatIsOpened)
{
    survivesMishaps("queue.open", [] { queues()->startOpenQueue("q2"); });
    EXPECT_EQ(belongings()["queue 1102"], "idle, rented");
}

TEST_F(OpeningMishaps, TheWorkshopsQueue)
{
    survivesMishaps("queue.tool", [] { queues()->refreshMateQueue(0); });
}

using ItemHurryMishaps = Builder;

TEST_F(ItemHurryMishaps, AnHourOffAnUpgrade)
{
    survivesMishapsInAdvance(
        "queue.ccd",
        [this]
        {
            // An attempt that started from a job already shortened would be noticed here.
            EXPECT_EQ(length(firstBuilder), 5400);
            EXPECT_EQ(record(castle).updateTime, queue(firstBuilder).updateTime);
            PropSpeedupView* items = openItems(castle);
            pickHours(items);
            // The popup proposes two items for 5400 s. One fewer takes off 3600 s, which leaves a
            // job of 1800 s instead of ending it.
            tap(items, "m_subBtn");
            picture("SpeedUpItems");
            tap(items, "m_useBtn");
            picture("SpeedUpItemsAwaited");
        },
        upgrading(castle));
    EXPECT_EQ(belongings()["item 200202"], "5");
    EXPECT_EQ(length(firstBuilder), 1800);
    // The city's record and the queue each keep the end of the job, and a speed-up has to move
    // both.
    EXPECT_EQ(record(castle).updateTime, queue(firstBuilder).updateTime);
}

TEST_F(ItemHurryMishaps, WhoOpensTheItemsAgainBeforeTheAnswerUsesNoMore)
{
    upgrade(castle);
    server.holds("queue.ccd");
    // The second round orders while the first order is still held, and it must take nothing: one
    // item is gone, not two, and 3600 s are off, not 7200.
    for (int i = 0; i < 2; ++i)
    {
        PropSpeedupView* items = openItems(castle);
        pickHours(items);
        tap(items, "m_subBtn");
        tap(items, "m_useBtn");
        closeAll(1s);
    }
    // Opened before the answer is released, so the same popup lives through the answer and has to
    // work again afterwards.
    PropSpeedupView* items = openItems(castle);
    server.releases("queue.ccd");
    pass(2s);
    EXPECT_EQ(belongings()["item 200202"], "5");
    EXPECT_EQ(length(firstBuilder), 1800);
    tap(items, "m_subBtn");
    tap(items, "m_useBtn");
    EXPECT_LT(length(firstBuilder), 1800) << "then it goes on";
}

TEST_F(ItemHurryMishaps, ItemsThatEndAnUpgrade)
{
    survivesMishapsInAdvance(
        "queue.ccd",
        [this]
        {
            PropSpeedupView* items = openItems(castle);
            pickHours(items);
            // Without a tap on m_subBtn both items go, 7200 s for a job of 5400 s, so the popup
            // asks first. Yes ends the job and leaves 4 items, where one hour alone leaves 5.
            tap(items, "m_useBtn");
            picture("SpeedUpItemsTooMany");
            sayYes();
        },
        upgrading(castle));
    EXPECT_EQ(belongings()["item 200202"], "4");
    EXPECT_EQ(record(castle).level, 9);
}

using GoldHurryMishaps = Builder;

TEST_F(GoldHurryMishaps, GoldThatEndsAnUpgrade)
{
    survivesMishapsInAdvance(
        "queue.ccd", [this] { payToEnd(castle); }, upgrading(castle));
    EXPECT_LT(GlobalData::shared()->playerInfo.gold, 1500);
    EXPECT_EQ(record(castle).level, 9);
}

TEST_F(GoldHurryMishaps, WhoHasJustUsedItemsPaysOnlyForTheRest)
{
    const auto pay = [this]
    {
        openRing(castle);
        tap(ring(), "m_btn1");
        sayYes();
    };
    upgrade(castle);
    server.holds("queue.ccd");
    PropSpeedupView* items = openItems(castle);
    pickHours(items);
    tap(items, "m_subBtn");
    tap(items, "m_useBtn");
    closeAll(5s);
    // Empties the hints so far, so that the comparison below sees what the payment alone has said.
    takeHints();
    pay();
    picture("PaymentThatWaits");
    EXPECT_EQ(takeHints(), localText("orderWaits"));
    EXPECT_EQ(record(castle).state, FunBuildInfo::upgrading);
    server.releases("queue.ccd");
    pass(2s);
    // Read after the held answer has come, so the difference is the second payment. It pays for
    // the 1800 s that are left of 5400.
    const int gold = player().gold;
    pay();
    pass(3s);
    EXPECT_EQ(record(castle).level, 9);
    EXPECT_NEAR(gold - player().gold, 33, 1) << "for half an hour, not for one and a half";
}

TEST_F(GoldHurryMishaps, ARefusedEndLeavesTheWorkRunning)
{
    const std::string refusal = R"({"errorCode": "102152"})";
    // Carries over the rounds: each refused end is followed by the regular one, which makes level
    // 9, then 10, then 11.
    int level = 8;
    // At once, while the city shows the end, and after that.
    for (const int seconds : {0, 1, 5})
    {
        SCOPED_TRACE(seconds);
        const double power = GlobalData::shared()->playerInfo.buildingPower;
        upgrade(castle);
        const int end = static_cast<int>(record(castle).updateTime);
        // With 0 seconds the refusal answers the order directly. Otherwise the order is held for a
        // while, its answer is lost, and the refusal arrives as a push.
        if (seconds == 0)
            server.replies("queue.ccd", refusal);
        else
            server.holds("queue.ccd");
        payToEnd(castle);
        if (seconds > 0)
        {
            pass(1s * seconds);
            server.loses("queue.ccd");
            server.pushes("queue.ccd", refusal);
        }
        pass(3s);
        // What the early end has changed must be back: the level with state 4, the end to within a
        // second, the builder's job and the power.
        EXPECT_EQ(belongings()["building 400000000"], "level " + std::to_string(level) + ", state 4");
        EXPECT_NEAR(record(castle).updateTime, end, 1);
        EXPECT_EQ(queue(firstBuilder).key, std::to_string(castle));
        EXPECT_EQ(GlobalData::shared()->playerInfo.buildingPower, power);
        // Longer than what is left, so the job now ends by itself. The level and its power must be
        // counted once, although a refused end came before.
        wait(2h);
        pass(5s);
        ++level;
        EXPECT_EQ(belongings()["building 400000000"], "level " + std::to_string(level) + ", state 0");
        EXPECT_EQ(queue(firstBuilder).key, "");
        EXPECT_EQ(GlobalData::shared()->playerInfo.buildingPower, power + record(castle).powers[level]);
        Server::tell(R"({"do": "reply", "cmd": "queue.ccd"})");
    }
}

TEST_F(GoldHurryMishaps, ARefusedEndLeavesTheWallAsStrongAsItWas)
{
    const int defence = GlobalData::shared()->cityDefenceValue;
    auto* buildings = FunBuildController::getInstance();
    ASSERT_TRUE(buildings->startUpFunBuild(FunBuildController::wallKey, 0, false, 0));
    pass(1s);
    server.holds("queue.ccd");
    ASSERT_TRUE(buildings->costCD(FunBuildController::wallKey, "", 1, 0));
    pass(3s);
    // The defence rises while the order is still held. Without this check the last one could pass
    // with nothing to take back.
    EXPECT_GT(GlobalData::shared()->cityDefenceValue, defence);
    server.loses("queue.ccd");
    server.pushes("queue.ccd", R"({"errorCode": "102152"})");
    pass(3s);
    EXPECT_EQ(GlobalData::shared()->cityDefenceValue, defence);
}

TEST_F(GoldHurryMishaps, TheLastMinutesForNothing)
{
    // The preparation leaves 240 s, which are free, so a tap on the builder in the HUD ends the
    // job and the gold stays at 1500.
    survivesMishapsInAdvance(
        "queue.ccd", [this] { tap(hud(), "m_buildNode"); }, [this] { upgradeUntilFree(academy); });
    EXPECT_EQ(belongings()["gold"], "1500");
    EXPECT_EQ(record(academy).level, 6);
}

using TrainingHurryMishaps = Builder;

TEST_F(TrainingHurryMishaps, WithAnItem)
{
    survivesMishapsInAdvance("queue.ccd",
                             [this]
                             {
                                 // Of these 900 s ten minutes are left, so two items of 300 s are
                                 // proposed. One tap on m_subBtn leaves one, and the job is 600 s
                                 // long afterwards.
                                 EXPECT_EQ(length(training), 900);
                                 PropSpeedupView* items = openItems(barracks);
                                 tap(items, "m_subBtn");
                                 tap(items, "m_useBtn");
                             });
    EXPECT_EQ(belongings()["item 200201"], "23");
    EXPECT_EQ(length(training), 600);
}

TEST_F(TrainingHurryMishaps, WithGold)
{
    survivesMishaps("queue.ccd", [this] { payToEnd(barracks); });
    EXPECT_EQ(queue(training).key, "");
}

using EndingMishaps = Builder;

TEST_F(EndingMishaps, ACancelledUpgrade)
{
    survivesMishaps(
        "queue.cancel", [] { queues()->startCancelQueue(firstBuilder); }, upgrading(castle));
    EXPECT_EQ(record(castle).level, 8);
    EXPECT_EQ(record(castle).state, FunBuildInfo::idle);
}

// The city has finished the work by itself, so there is nothing to take back.
TEST_F(EndingMishaps, AnUpgradeWhoseTimeIsOver)
{
    survivesMishapsInAdvance(
        "queue.finish",
        [this]
        {
            // Outlasts the academy's work. The new level and the idle queue are checked within the
            // steps, so the city has to show them whatever becomes of queue.finish.
            wait(10min);
            pass(3s);
            EXPECT_EQ(belongings()["building 403000003"], "level 6, state 0");
            EXPECT_EQ(belongings()["queue 1101"], "idle");
        },
        upgrading(academy));
    EXPECT_TRUE(server.sent("build.info").empty());
}

TEST_F(EndingMishaps, AnAnswerAboutTheLastJobLeavesTheNextAlone)
{
    upgradeUntilFree(academy);
    server.holds("queue.ccd");
    tap(hud(), "m_buildNode");
    pass(3s);
    // Held as well, so the academy's end is still unanswered when the same builder takes up the
    // castle. The late answer must not end the castle's job.
    server.holds("build.upgrade");
    upgrade(castle);
    server.releases("queue.ccd");
    server.releases("build.upgrade");
    pass(2s);
    EXPECT_EQ(belongings()["building 400000000"], "level 8, state 4");
    EXPECT_EQ(queue(firstBuilder).key, std::to_string(castle));
}

class TappingMishaps : public Builder
{
protected:
    void prepare()
    {
        FunctionOpenController::share()->openFunction("stamina_speedup");
        server.replies("al.callhelp", "{}"); // no member helps: only the taps shorten the job
        upgrade(castle);
    }
    /** The first tap opens the ring, the next begins the gesture. */
    void beginTapping(int key)
    {
        // Ten seconds let the gesture of an earlier attempt run out; a touch id of -1 means that
        // none is going on. Otherwise the taps below would count for the old one.
        wait(7s);
        pass(3s);
        EXPECT_EQ(SpeedUpControl::getInstance()->getTouchID(), -1) << "the last gesture goes on";
        openRing(key);
        tapPlace(key);
    }
};

TEST_F(TappingMishaps, ATapThatSavesAMinute)
{
    survivesMishaps(
        "building.click",
        [this]
        {
            EXPECT_EQ(length(firstBuilder), 5400);
            beginTapping(castle);
        },
        [this] { prepare(); });
}

TEST_F(TappingMishaps, TheBarsFollowTheTapsUntilTheFingerRests)
{
    prepare();
    beginTapping(castle);
    // The second tap after the one in beginTapping; the touch in the middle of the screen is the
    // third. At a minute each the job shrinks from 5400 to 5220 s.
    tapPlace(castle);
    picture("SpeedUpBar");
    touch(Point(width / 2, height / 2));
    pass(100ms);
    picture("SpeedUpTap");
    pass(1s);
    EXPECT_EQ(length(firstBuilder), 5400 - 3 * 60);
    Node* bar = node(city(), "m_speedUpContainer")->getParent()->getParent();
    EXPECT_TRUE(bar->isVisible());
    // Seven seconds without a tap end the gesture, which hides the bar and sets the touch id back
    // to -1.
    wait(6s);
    pass(1s);
    EXPECT_FALSE(bar->isVisible());
    EXPECT_EQ(SpeedUpControl::getInstance()->getTouchID(), -1);
}

using CollectingTapMishaps = TappingMishaps;

TEST_F(CollectingTapMishaps, ATapOnAnIdleFarm)
{
    constexpr int farm = 415000033;
    // The tap before may find a harvest ripe, which is not what is counted here.
    Server::tell(R"({"do": "reply", "cmd": "build.collect", "params": {}})");
    survivesMishaps(
        "res.building.click", [this] { beginTapping(farm); },
        [] { FunctionOpenController::share()->openFunction("stamina_speedup"); });
}

using QueuePopups = Builder;

TEST_F(QueuePopups, ALogOutTakesEachOfThemAway)
{
    const std::function<void()> openings[] = {
        [this] { tap(hud(), "m_buildNode2"); }, [this] { openItems(barracks); },
        [this] { tap(openItems(barracks), "m_useBtn"); }, // asks whether so many are meant
    };
    for (const auto& open : openings)
    {
        // Taken before the popup opens, since opening it and losing it in a log-in must change
        // nothing the player has.
        const Belongings before = belongings();
        open();
        EXPECT_GT(popups(), 0);
        logInAnew();
        EXPECT_EQ(belongings(), before);
    }
}

TEST_F(QueuePopups, NoItemIsUsedOnceTheRestHasBecomeFree)
{
    upgrade(castle);
    tap(openItems(castle), "m_useBtn");
    Node* panel = openPanel<InnerSettingView>();
    pass(2s);
    EXPECT_TRUE(top<YesNoDialog>()) << "a panel that opens below it ends nothing";
    // Leaves less than 200 of the 5400 s, inside the free five minutes, so the items popup closes
    // and takes its question along.
    wait(5200s);
    pass(2s);
    EXPECT_EQ(top(), panel) << "the question whether so many are meant goes with the items";
    EXPECT_EQ(server.sent("queue.ccd").size(), 0u);
}

TEST_F(QueuePopups, TheItemsCloseWhenTheServerEndsTheJobEarly)
{
    PropSpeedupView* items = openItems(barracks);
    tap(items, "m_subBtn");
    queue(training).type = QueueInfo::forging; // of whose end no queue id tells
    server.holds("queue.ccd");
    tap(items, "m_useBtn");
    // The popup's own order gets no answer, so the pushed end is what has to close it.
    server.loses("queue.ccd");
    server.pushes("queue.ccd", R"({"qid": 1, "type": 1, "finished": true})");
    pass(2s);
    EXPECT_EQ(popups(), 0);
}
} // namespace
