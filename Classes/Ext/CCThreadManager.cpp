#include "Ext/CCThreadManager.h"

#include "engine/base/GLThread.h"

#include <memory>

namespace
{
constexpr int workersInTurn = 4; // the fifth is for the network

enum MessageId
{
    messageWorker = 200,
    messageNet = 400,
    messageMain = 800
};
} // namespace

/** A call that waits for its thread. */
struct CCThreadManager::ThreadInvoker
{
    ThreadInvoker(RefObject* calledTarget, NoticeHandler calledFunction, RefObject* givenArgument)
        : target(calledTarget), function(calledFunction), argument(givenArgument)
    {
        for (RefObject* object : {target, argument})
            if (object)
                object->retain();
    }
    /** Both may be views or hold some: they end on the GL thread. */
    ~ThreadInvoker()
    {
        for (RefObject* object : {target, argument})
            if (object)
                GLThread::runOrPost([object] { object->release(); });
    }
    ThreadInvoker(const ThreadInvoker&) = delete;
    ThreadInvoker& operator=(const ThreadInvoker&) = delete;

    RefObject* target;
    NoticeHandler function;
    RefObject* argument;
};

CCThreadManager* CCThreadManager::getInstance()
{
    static auto* manager = new CCThreadManager;
    return manager;
}

CCThreadManager::CCThreadManager()
{
    for (int i = 0; i < threadCount; ++i)
    {
        m_threads[i] = CCPThread::create("ChildThread_" + std::to_string(i + 1));
        if (m_threads[i])
            m_threads[i]->registerHandler(this, &CCThreadManager::handleThreadMessage);
    }
    CCPThread::mainThread()->registerHandler(this, &CCThreadManager::handleThreadMessage);
}

void CCThreadManager::runInNewThread(RefObject* target, NoticeHandler function, RefObject* argument)
{
    post(m_threads[m_calls++ % workersInTurn], messageWorker, new ThreadInvoker(target, function, argument));
}

void CCThreadManager::runInNetThread(RefObject* target, NoticeHandler function, RefObject* argument)
{
    post(m_threads[threadCount - 1], messageNet, new ThreadInvoker(target, function, argument));
}

void CCThreadManager::runInMainThread(RefObject* target, NoticeHandler function, RefObject* argument)
{
    post(CCPThread::mainThread(), messageMain, new ThreadInvoker(target, function, argument));
}

void CCThreadManager::post(CCPThread* thread, int id, ThreadInvoker* call)
{
    // What could not be started leaves its work to the GL thread.
    (thread ? thread : CCPThread::mainThread())->postMessage({id, call});
}

bool CCThreadManager::handleThreadMessage(CCMessage message)
{
    const std::unique_ptr<ThreadInvoker> call(static_cast<ThreadInvoker*>(message.data));
    if (call)
        call->function(call->target, call->argument);
    return true;
}
