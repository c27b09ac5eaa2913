#include "engine/base/GLThread.h"

#include <atomic>
#include <thread>
#include <vector>

namespace
{
struct Queue
{
    std::mutex lock;
    std::vector<std::function<void()>> functions;
};

// Never destroyed: other threads may still post while the process ends.
Queue& queue()
{
    static Queue* made = new Queue;
    return *made;
}

// Until a surface comes, the thread that loads the core counts as the GL thread.
std::atomic<std::thread::id> owner{std::this_thread::get_id()};
} // namespace

void GLThread::adopt()
{
    owner = std::this_thread::get_id();
}

bool GLThread::isCurrent()
{
    return owner.load(std::memory_order_relaxed) == std::this_thread::get_id();
}

void GLThread::post(std::function<void()> function)
{
    if (!function)
        return;
    std::lock_guard guard(queue().lock);
    queue().functions.push_back(std::move(function));
}

void GLThread::runOrPost(std::function<void()> function)
{
    if (!isCurrent())
        post(std::move(function));
    else if (function)
        function();
}

void GLThread::drain()
{
    std::vector<std::function<void()>> functions;
    {
        std::lock_guard guard(queue().lock);
        functions.swap(queue().functions);
    }
    for (auto& function : functions)
    {
        function();
        function = nullptr;
    }
}

std::recursive_mutex& GLThread::gameLock()
{
    static std::recursive_mutex* lock = new std::recursive_mutex;
    return *lock;
}
