#include "Ext/CCPThread.h"

#include "engine/director/Director.h"

#include <system_error>
#include <thread>

CCPThread::CCPThread(const std::string& name) : m_name(name) {}

CCPThread* CCPThread::create(const std::string& name)
{
    auto* thread = new CCPThread(name.empty() || name.size() > longestName ? "NoneNameThread" : name);
    try
    {
        std::thread([thread] { thread->loop(); }).detach();
        return thread;
    }
    catch (const std::system_error& error)
    {
        LOG_ERROR("CCPThread::create returns: %d", error.code().value());
        delete thread;
        return nullptr;
    }
}

CCPThread* CCPThread::mainThread()
{
    static CCPThread* thread = []
    {
        auto* made = new CCPThread("MainUIThread");
        Director::shared()->setEndOfFrameHook([] { mainThread()->processMessage(); });
        return made;
    }();
    return thread;
}

void CCPThread::registerHandler(const Invoker& invoker)
{
    if (!invoker)
        return;
    const std::lock_guard lock(m_handlerLock);
    if (!m_handlers.haveElement(invoker))
        m_handlers.push(invoker);
}

void CCPThread::unregisterHandler(const Invoker& invoker)
{
    const std::lock_guard lock(m_handlerLock);
    m_handlers.removeElement(invoker);
}

void CCPThread::postMessage(CCMessage message)
{
    {
        const std::lock_guard lock(m_messageLock);
        m_messages.push(message);
    }
    m_messageCame.notify_one();
}

void CCPThread::loop()
{
    // What the handlers autorelease lives until the messages that waited are handled.
    AutoreleasePool pool;
    while (true)
    {
        hasMessage();
        processMessage();
        pool.drain();
    }
}

void CCPThread::hasMessage()
{
    std::unique_lock lock(m_messageLock);
    m_messageCame.wait(lock, [this] { return !m_messages.empty(); });
}

void CCPThread::processMessage()
{
    while (true)
    {
        CCMessage message;
        {
            const std::lock_guard lock(m_messageLock);
            if (m_messages.empty())
                return;
            message = m_messages.pop();
        }
        const std::lock_guard lock(m_handlerLock);
        if (m_handlers.traverseBreakAtFirstProcess([&](const Invoker& handle) { return handle(message); }) <
            0)
            LOG_WARN("Message [%d] is NOT processed by thread [%s]!!!", message.id, m_name.c_str());
    }
}
