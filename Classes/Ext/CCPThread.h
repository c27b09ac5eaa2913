#pragma once

#include "Ext/CCQueue.h"
#include "engine/base/RefObject.h"

#include <condition_variable>
#include <mutex>
#include <string>

/** A message to a thread; who posts and who handles it agree on the data. */
struct CCMessage
{
    int id = 0;
    void* data = nullptr;
};

/**
 * A queue of messages and those who handle them, each message by the first that answers true. `create` gives
 * it a thread of its own, which never ends; the main-thread queue is served by the frame loop.
 */
class CCPThread
{
public:
    /** A target and its member function `bool handle(CCMessage message)`. */
    class Invoker
    {
    public:
        Invoker() = default;
        template <class T>
        Invoker(T* target, bool (T::*function)(CCMessage))
            : m_target(target), m_function(static_cast<Function>(function))
        {
        }
        explicit operator bool() const { return m_target && m_function; }
        bool operator==(const Invoker&) const = default;
        bool operator()(CCMessage message) const { return (m_target->*m_function)(message); }

    private:
        using Function = bool (RefObject::*)(CCMessage);
        RefObject* m_target = nullptr;
        Function m_function = nullptr;
    };

    static constexpr size_t longestName = 32;

    /** Null, with a log line, when the thread cannot be started. */
    static CCPThread* create(const std::string& name);
    /** "MainUIThread": what is posted here runs on the GL thread at the end of the frame. */
    static CCPThread* mainThread();

    const std::string& getName() const { return m_name; }

    /** Not from inside a handler of the same thread. */
    template <class T>
    void registerHandler(T* target, bool (T::*function)(CCMessage))
    {
        registerHandler(Invoker(target, function));
    }
    template <class T>
    void unregisterHandler(T* target, bool (T::*function)(CCMessage))
    {
        unregisterHandler(Invoker(target, function));
    }
    void registerHandler(const Invoker& invoker);
    void unregisterHandler(const Invoker& invoker);

    /** From any thread. */
    void postMessage(CCMessage message);
    /** Handles what waits, on the calling thread. */
    void processMessage();

private:
    explicit CCPThread(const std::string& name);
    void loop();
    void hasMessage();

    std::string m_name;
    std::mutex m_handlerLock;
    CCQueue<Invoker> m_handlers;
    std::mutex m_messageLock;
    std::condition_variable m_messageCame;
    CCQueue<CCMessage> m_messages;
};
