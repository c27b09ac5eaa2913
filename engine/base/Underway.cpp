/*
 * Counts the pieces of work under way behind one lock, so that awaitAll can sleep until the count
 * is back at 0.
 */
#include "engine/base/Underway.h"

#include <condition_variable>
#include <mutex>

namespace
{
struct Count
{
    std::mutex lock;
    std::condition_variable ended;
    int works = 0;
};

// Never destroyed: other threads may still work while the process ends.
Count& count()
{
    static auto* made = new Count;
    return *made;
}

void end(void* /*unused*/)
{
    {
        const std::lock_guard guard(count().lock);
        --count().works;
    }
    count().ended.notify_all();
}
} // namespace

Underway::Work Underway::begin()
{
    const std::lock_guard guard(count().lock);
    ++count().works;
    // The pointer owns nothing: its deleter runs when the last copy goes, and counts the work
    // down.
    return {&count(), end};
}

bool Underway::awaitAll(std::chrono::seconds patience)
{
    std::unique_lock guard(count().lock);
    return count().ended.wait_for(guard, patience, [] { return count().works == 0; });
}
