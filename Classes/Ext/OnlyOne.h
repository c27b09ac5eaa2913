#pragma once

#include "engine/director/Scheduler.h"

#include <utility>

/**
 * The only object of a class, which the file of that class holds in a static variable. Its first use makes
 * it, a log-out ends it together with its timers, and the next use makes another.
 */
template <class T>
class OnlyOne
{
public:
    /** An `init` runs when others find it already. */
    T* get(T* (*make)())
    {
        if (!m_object)
        {
            m_object = make();
            if constexpr (requires { m_object->init(); })
                m_object->init();
        }
        return m_object;
    }
    void end()
    {
        if (T* leaving = take())
            leaving->release();
    }
    /** Ends it, but leaves its release to the caller; null when there is none. */
    T* take()
    {
        if (m_object)
            Scheduler::shared()->unscheduleAll(m_object);
        return std::exchange(m_object, nullptr);
    }

private:
    T* m_object = nullptr;
};
