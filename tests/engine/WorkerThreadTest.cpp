/*
 * Tests a growing queue, the hand-over of work between threads and the GL thread, and the offering
 * of messages to handlers. Work starts off the GL thread, notes its thread id and posts its
 * argument back to the GL thread, where the test waits for it. The objects are reference counted,
 * so the tests also settle on which thread the last reference goes.
 */
#include "Ext/CCThreadManager.h"
#include "engine/base/GLThread.h"
#include "kit/Screen.h"

#include <gmock/gmock.h>
#include <thread>

using testing::ElementsAre;

namespace
{
std::vector<int> drain(CCQueue<int>& queue)
{
    std::vector<int> items;
    while (!queue.empty())
        items.push_back(queue.pop());
    return items;
}

/** Notes on which thread it works, and sends each piece of work on to the GL thread. */
class Worker : public RefObject
{
public:
    explicit Worker(bool& ended) : m_ended(ended) {}
    // Stays false when the last reference is dropped on another thread, so a wait for this flag
    // checks the place of destruction as well as the fact.
    ~Worker() override { m_ended = GLThread::isCurrent(); }

    void work(RefObject* argument)
    {
        EXPECT_FALSE(GLThread::isCurrent());
        {
            const std::lock_guard lock(m_lock);
            threads.push_back(std::this_thread::get_id());
        }
        CCThreadManager::getInstance()->runInMainThread(this, &Worker::show, argument);
    }
    void show(RefObject* argument)
    {
        EXPECT_TRUE(GLThread::isCurrent());
        shown.push_back(argument);
    }

    // Written under the lock on the worker threads. The test reads it without the lock, which
    // holds because an id is stored before its result is posted, and the test has by then seen the
    // results.
    std::vector<std::thread::id> threads;
    std::vector<RefObject*> shown;

private:
    std::mutex m_lock;
    bool& m_ended;
};

/** Takes messages above 0. */
class Taker : public RefObject
{
public:
    bool take(CCMessage message)
    {
        const std::lock_guard lock(m_lock);
        m_taken.push_back(message.id);
        return message.id > 0;
    }
    std::vector<int> taken()
    {
        const std::lock_guard lock(m_lock);
        return m_taken;
    }

private:
    std::mutex m_lock;
    std::vector<int> m_taken;
};

class WorkerThreads : public Screen
{
protected:
    bool ended = false; // on the GL thread
};
} // namespace

TEST(CCQueue, KeepsItsOrderWhenItGrowsAndWhenItemsLeave)
{
    CCQueue<int> queue;
    for (int item : {1, 2, 3, 4})
        queue.push(item);
    EXPECT_EQ(queue.pop(), 1);
    for (int item : {5, 6, 3, 7}) // goes round its end, and then grows
        queue.push(item);
    // The queue holds 2 3 4 5 6 3 7 here. One call takes out the first 3 and leaves the later one;
    // 1 has already been popped, so removing it reports false.
    EXPECT_TRUE(queue.removeElement(3));
    EXPECT_FALSE(queue.removeElement(1));
    EXPECT_TRUE(queue.haveElement(3));
    EXPECT_THAT(drain(queue), ElementsAre(2, 4, 5, 6, 3, 7));
}

TEST_F(WorkerThreads, FourWorkersTakeTurnsAndTheGLThreadGetsTheResults)
{
    auto* worker = new Worker(ended);
    auto* argument = new RefObject;
    for (int i = 0; i < 5; ++i)
    {
        // Waiting for each result before the next start keeps the ids in order of starting, so
        // that the fifth can be compared with the first.
        CCThreadManager::getInstance()->runInNewThread(worker, &Worker::work, argument);
        await([&] { return worker->shown.size() == size_t(i) + 1; });
    }
    const std::vector<std::thread::id>& threads = worker->threads;
    EXPECT_EQ(std::set<std::thread::id>(threads.begin(), threads.end()).size(), 4u);
    EXPECT_EQ(threads[0], threads[4]);
    EXPECT_EQ(worker->shown.back(), argument);

    // Nobody else holds them any more when the work is done.
    CCThreadManager::getInstance()->runInNetThread(worker, &Worker::work, argument);
    // The test gives up its references while the work may still be queued or running, so the
    // manager has to keep both objects alive until show() has run.
    worker->release();
    argument->release();
    await([&] { return ended; });
}

TEST_F(WorkerThreads, AMessageGoesToTheFirstHandlerThatTakesIt)
{
    // A name of 33 characters is not used: the log line expected below calls the thread
    // NoneNameThread.
    CCPThread* thread = CCPThread::create(std::string(33, 'n'));
    auto* first = new Taker;
    auto* second = new Taker;
    for (Taker* taker : {first, first, second})
        thread->registerHandler(taker, &Taker::take);
    expectLog("Message [-1] is NOT processed by thread [NoneNameThread]!!!");
    thread->postMessage({-1, nullptr});
    thread->postMessage({7, nullptr});
    // One -1 in the list, although this handler was registered twice, shows that a repeated
    // registration does not deliver twice. Since 7 comes after -1, the second handler has been
    // asked about -1 by now.
    await([&] { return first->taken() == std::vector<int>{-1, 7}; });
    EXPECT_THAT(second->taken(), ElementsAre(-1));
    for (Taker* taker : {first, second})
    {
        thread->unregisterHandler(taker, &Taker::take);
        taker->release();
    }
}
