/*
 * Drives the shared scheduler with chosen frame lengths and compares the calls that arrive, in
 * order, with those expected. Workers register their methods, tick() serves updates and then
 * timers, and each worker notes the call before running the hook a test gave it. Those hooks
 * change registrations or end objects in the middle of a frame. The last test does the same to
 * observers of the notification centre.
 */
#include "engine/director/Scheduler.h"
#include "engine/base/GLThread.h"
#include "engine/director/NotificationCentre.h"

#include <gmock/gmock.h>

#include <ctime>
#include <functional>
#include <thread>

using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;

namespace
{
/** Writes each of its calls to a list, then does what the test wants. */
class Worker : public RefObject
{
public:
    explicit Worker(std::string name = "", std::vector<std::string>* calls = nullptr)
        : m_name(std::move(name)), m_calls(calls)
    {
    }
    ~Worker() override
    {
        if (atEnd)
            atEnd();
    }

    void tick(float seconds) { called("tick", seconds, onTick); }
    void other(float seconds) { called("other", seconds, onOther); }
    void update(float seconds) override { called("update", seconds, onUpdate); }

    std::function<void()> onTick;
    std::function<void()> onOther;
    std::function<void()> onUpdate;
    std::function<void()> atEnd;
    std::vector<float> elapsed;

private:
    // The hook runs last, when the call is already on record. It is a reference to the worker's
    // own member, so a hook must neither assign itself anew nor destroy its worker while it runs.
    void called(const char* what, float seconds, const std::function<void()>& then)
    {
        elapsed.push_back(seconds);
        if (m_calls)
            m_calls->push_back(m_name + what);
        if (then)
            then();
    }

    std::string m_name;
    std::vector<std::string>* m_calls;
};

class SchedulerTest : public testing::Test
{
protected:
    // The scheduler outlives the test, so what is still registered for the three workers is taken
    // off before the next test starts.
    void TearDown() override
    {
        for (Worker* worker : {&a, &b, &c})
            scheduler.unscheduleAll(worker);
    }
    void pass(float seconds, float frame = 0.1f)
    {
        // Comparing with half a frame absorbs rounding: 0.5 s in frames of 0.1 s gives five ticks,
        // even if a tiny remainder is left over.
        for (float left = seconds; left > frame / 2; left -= frame)
            scheduler.tick(frame);
    }

    Scheduler& scheduler = *Scheduler::shared();
    std::vector<std::string> calls;
    Worker a{"a ", &calls};
    Worker b{"b ", &calls};
    Worker c{"c ", &calls};
};
} // namespace

TEST_F(SchedulerTest, RepeatCountDelayAndIntervalGiveTheCallsNamed)
{
    const struct
    {
        float interval;
        unsigned repeat;
        float delay;
        std::vector<int> frames; // of 0.1 s in which a call comes, the first is 1
    } cases[] = {
        {0, 0, 0, {1}},
        {0, 2, 0, {1, 2, 3}},
        {0, 1, 0.5f, {5, 6}},
        {0.3f, 0, 0, {3}},
        {0.3f, 2, 0, {3, 6, 9}},
        {0.3f, 1, 0.2f, {2, 5}},
        {1, Scheduler::forever, 0, {10}},
        {0.4f, Scheduler::forever, 0.1f, {1, 5, 9}},
        {0.25f, Scheduler::forever, 0, {3, 5, 8, 10}},
    };
    // A delay stands in for the first interval, and the repeat count comes on top of the first
    // call. So 0.3, 1, 0.2 calls at 0.2 s and 0.5 s, frames 2 and 5. An interval of 0.25 falls due
    // at 0.25, 0.5, 0.75 and 1 s, hence frames 3, 5, 8 and 10.
    for (const auto& one : cases)
    {
        std::vector<int> frames;
        scheduler.schedule(&Worker::tick, &a, one.interval, one.repeat, one.delay);
        for (int frame = 1; frame <= 10; ++frame)
        {
            calls.clear();
            scheduler.tick(0.1f);
            if (!calls.empty())
                frames.push_back(frame);
            EXPECT_LE(calls.size(), 1u);
        }
        EXPECT_EQ(frames, one.frames) << one.interval << ' ' << one.repeat << ' ' << one.delay;
        EXPECT_EQ(scheduler.isScheduled(&Worker::tick, &a), one.repeat == Scheduler::forever);
        scheduler.unschedule(&Worker::tick, &a);
    }
}

TEST_F(SchedulerTest, ALongFrameGivesOneCallWithAllTheTimeAndTheRhythmStays)
{
    scheduler.schedule(&Worker::tick, &a, 1);
    // The times 1, 2 and 3 fall into one frame and give one call with 3.5 s. The next is due at 4
    // s, half a second later, and the tick to 4.5 s brings none.
    scheduler.tick(3.5f);
    scheduler.tick(0.5f);
    scheduler.tick(0.5f);
    EXPECT_THAT(a.elapsed, ElementsAre(FloatNear(3.5f, 1e-5f), FloatNear(0.5f, 1e-5f)));
}

TEST_F(SchedulerTest, IntervalsDoNotDriftOverAnHour)
{
    scheduler.schedule(&Worker::tick, &a, 1);
    // These are 216000 frames. If each interval took one frame too many, 61 in place of 60, about
    // 60 calls would be missing at the end.
    for (int frame = 0; frame < 3600 * 60; ++frame)
        scheduler.tick(1.0f / 60);
    EXPECT_EQ(a.elapsed.size(), 3600u);
}

TEST_F(SchedulerTest, SchedulingAgainOnlyChangesTheInterval)
{
    scheduler.schedule(&Worker::tick, &a, 1);
    pass(0.5f);
    // The half second already passed still counts, so the call comes at 1 s and not at 1.5 s.
    scheduler.schedule(&Worker::tick, &a, 1);
    pass(0.5f);
    EXPECT_EQ(calls.size(), 1u);
    scheduler.schedule(&Worker::tick, &a, 0.2f);
    pass(0.4f);
    EXPECT_EQ(calls.size(), 3u);

    // Unscheduling first starts it anew.
    scheduler.schedule(&Worker::other, &b, 1);
    pass(0.5f);
    scheduler.unschedule(&Worker::other, &b);
    scheduler.schedule(&Worker::other, &b, 1);
    calls.clear();
    scheduler.unschedule(&Worker::tick, &a);
    pass(0.9f);
    EXPECT_THAT(calls, IsEmpty());
    pass(0.1f);
    EXPECT_THAT(calls, ElementsAre("b other"));
}

TEST_F(SchedulerTest, CallsOfOneFrameComeInTheOrderOfTheirTimesAfterTheUpdatesByPriority)
{
    scheduler.schedule(&Worker::tick, &a, 0, 0, 0.9f);
    scheduler.schedule(&Worker::tick, &b, 0, 0, 0.5f);
    scheduler.schedule(&Worker::other, &c, 0, 0, 0.9f);
    scheduler.schedule(&Worker::other, &b, 0.9f, 0);
    scheduler.scheduleUpdate(&a, 5);
    scheduler.scheduleUpdate(&b, -5);
    scheduler.scheduleUpdate(&c, 5);
    // One long frame makes everything due. Updates come first, -5 before 5, and equal priorities
    // keep the order of registration. Then b's delay of 0.5 goes ahead of the three timers due at
    // 0.9, which again follow their registration, whether the 0.9 is a delay or an interval.
    scheduler.tick(2);
    EXPECT_THAT(calls,
                ElementsAre("b update", "a update", "c update", "b tick", "a tick", "c other", "b other"));
}

TEST_F(SchedulerTest, TimersBearChangeInsideTheirCalls)
{
    // a ends b, which is due after it, starts c for the next frame and itself anew with another interval.
    a.onTick = [&]
    {
        scheduler.unscheduleAll(&b);
        scheduler.schedule(&Worker::tick, &c, 0, 0);
        scheduler.scheduleUpdate(&c);
        scheduler.unschedule(&Worker::tick, &a);
        scheduler.schedule(&Worker::tick, &a, 0.3f);
    };
    scheduler.schedule(&Worker::tick, &a, 0.1f);
    scheduler.schedule(&Worker::tick, &b, 0.1f);
    // b is due in this same frame but is taken off before its turn. c waits for the next frame,
    // even though its interval is 0.
    scheduler.tick(0.1f);
    EXPECT_THAT(calls, ElementsAre("a tick"));
    scheduler.tick(0.1f);
    EXPECT_THAT(calls, ElementsAre("a tick", "c update", "c tick"));
    scheduler.unscheduleAll(&c);
    a.onTick = nullptr;
    calls.clear();
    // a was started anew in the first frame and has 0.1 s behind it from the second, so 0.2 s more
    // complete its 0.3.
    pass(0.2f);
    EXPECT_THAT(calls, ElementsAre("a tick"));

    // A call that ends with its last repeat may ask for another one.
    calls.clear();
    b.onTick = [&] { scheduler.scheduleOnce(&Worker::tick, &b, 0.1f); };
    scheduler.scheduleOnce(&Worker::tick, &b);
    scheduler.unscheduleAll(&a);
    pass(0.3f);
    EXPECT_EQ(calls.size(), 3u);
}

TEST_F(SchedulerTest, PausedTimersKeepWhatIsLeftAndEachHasItsOwnFlag)
{
    scheduler.schedule(&Worker::tick, &a, 1);
    scheduler.schedule(&Worker::other, &a, 0.5f, Scheduler::forever, 0, true);
    EXPECT_TRUE(scheduler.isTargetPaused(&a));
    pass(0.6f);
    EXPECT_THAT(calls, IsEmpty());
    scheduler.pauseTarget(&a);
    pass(5);
    EXPECT_THAT(calls, IsEmpty());
    // The first timer has 0.4 s left of its 1 s, while the second was paused from the start and
    // still needs its full 0.5 s. So tick comes after 0.4 s and other 0.1 s later.
    scheduler.resumeTarget(&a);
    EXPECT_FALSE(scheduler.isTargetPaused(&a));
    pass(0.4f);
    EXPECT_THAT(calls, ElementsAre("a tick"));
    EXPECT_NEAR(a.elapsed.back(), 1, 1e-4);
    pass(0.1f);
    EXPECT_THAT(calls, ElementsAre("a tick", "a other"));
}

TEST_F(SchedulerTest, ARegistrationKeepsItsTargetUnlessItIsWeak)
{
    int ends = 0;
    auto* kept = new Worker("kept ", &calls);
    kept->atEnd = [&] { ++ends; };
    scheduler.schedule(&Worker::tick, kept, 0, 1);
    scheduler.scheduleUpdate(kept);
    // Gives up the creator's reference, so from here the registrations alone keep the worker
    // alive.
    kept->release();
    kept->onTick = [&]
    {
        // Its own last registration goes here, yet it lives to the end of the call.
        scheduler.unscheduleAll(kept);
        EXPECT_EQ(ends, 0);
    };
    scheduler.tick(0.1f);
    EXPECT_EQ(ends, 1);

    auto* weak = new Worker("weak ", &calls);
    weak->atEnd = [&, weak]
    {
        ++ends;
        scheduler.unscheduleAll(weak);
    };
    scheduler.schedule(&Worker::tick, weak, 0, Scheduler::forever, 0, false, Scheduler::weak);
    scheduler.scheduleUpdate(weak, 0, false, Scheduler::weak);
    // Ends during the updates, before its own timer is served.
    a.onUpdate = [&] { weak->release(); };
    // Priority 1 puts a after weak, whose update is therefore still made. The release in a's hook
    // then ends weak before the timers are served. A second frame would release it again, so just
    // one is run.
    scheduler.scheduleUpdate(&a, 1);
    calls.clear();
    scheduler.tick(0.1f);
    EXPECT_EQ(ends, 2);
    EXPECT_THAT(calls, ElementsAre("weak update", "a update"));
}

TEST_F(SchedulerTest, TheEndOfARecordByValueEndsItsRegistrations)
{
    {
        Worker record("record ", &calls);
        scheduler.schedule(&Worker::tick, &record, 0);
        scheduler.scheduleUpdate(&record);
    }
    scheduler.tick(0.1f);
    EXPECT_THAT(calls, IsEmpty());
}

TEST_F(SchedulerTest, AWorkerThreadMayAskForOneCall)
{
    std::thread::id place;
    a.onTick = [&] { place = std::this_thread::get_id(); };
    // join() makes sure the request has been made before drain() runs what was handed over to this
    // thread.
    std::thread([&] { scheduler.scheduleOnce(&Worker::tick, &a, 0.2f); }).join();
    GLThread::drain();
    pass(1);
    EXPECT_THAT(calls, ElementsAre("a tick"));
    EXPECT_EQ(place, std::this_thread::get_id());
}

TEST_F(SchedulerTest, TenThousandTimersOfOneFrameAreCheap)
{
    // The scheduler holds the addresses of these workers, so the vector gets its full size at once
    // and must not grow afterwards.
    std::vector<Worker> workers(10000);
    for (Worker& worker : workers)
        scheduler.schedule(&Worker::tick, &worker, 0.1f);
    const auto milliseconds = []
    {
        timespec used; // by this thread alone: a busy machine does not count
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
        return used.tv_sec * 1e3 + used.tv_nsec * 1e-6;
    };
    const double start = milliseconds();
    for (int frame = 0; frame < 10; ++frame)
        scheduler.tick(0.1f);
    const double frame = (milliseconds() - start) / 10;
    EXPECT_EQ(workers.back().elapsed.size(), 10u);
    RecordProperty("millisecondsAFrame", std::to_string(frame));
    EXPECT_LT(frame, 100); // with sanitizers
}

TEST(NotificationCentreTest, ObserversMayLeaveJoinAndEndInsideANotice)
{
    auto& centre = *NotificationCentre::shared();
    struct Observer : RefObject
    {
        void hear(RefObject* object)
        {
            heard.push_back(object);
            if (then)
                then();
        }
        std::vector<RefObject*> heard;
        std::function<void()> then;
    };
    Observer first;
    Observer last;
    auto* gone = new Observer;
    first.then = [&]
    {
        centre.removeObserver(&first, "news");
        if (gone)
            gone->release();
        gone = nullptr;
        centre.addObserver(&last, &Observer::hear, "news");
    };
    centre.addObserver(&first, &Observer::hear, "news");
    centre.addObserver(gone, &Observer::hear, "news");
    centre.post("other", &first);
    // The first observer leaves, ends the one due after it and adds a third, all inside its own
    // call. The newcomer does not hear the notice during which it joined, but it hears the next,
    // with a null object since none is given.
    centre.post("news", &last);
    EXPECT_THAT(first.heard, ElementsAre(&last));
    EXPECT_THAT(last.heard, IsEmpty());
    centre.post("news");
    EXPECT_THAT(first.heard, ElementsAre(&last));
    EXPECT_THAT(last.heard, ElementsAre(nullptr));
}
