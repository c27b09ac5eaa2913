/*
 * Queues the window's requests under the game's lock and works them off in order, at once on the
 * GL thread or in the background, otherwise in a run posted to that thread.
 */
#include "Ext/ChatService/WindowCalls.h"

#include "model/GlobalData.h"

#include <deque>

namespace
{
/** Guarded by the game's lock. */
std::deque<std::function<void()>>& waiting()
{
    static auto* calls = new std::deque<std::function<void()>>;
    return *calls;
}

void runWaiting()
{
    while (!waiting().empty())
    {
        // Taken out of the queue before it runs, so that work which calls inGame itself does not
        // meet itself at the front again.
        const std::function<void()> work = std::move(waiting().front());
        waiting().pop_front();
        work();
    }
}
} // namespace

void inGame(std::function<void()> work)
{
    const std::lock_guard lock(GLThread::gameLock());
    waiting().push_back(std::move(work));
    if (GLThread::isCurrent())
        runWaiting();
    else if (GlobalData::shared()->inBackground)
    {
        const AutoreleasePool pool;
        runWaiting();
    }
    else
        GLThread::post(runWaiting);
}
