#pragma once

#include "engine/base/RefObject.h"

#include <concepts>

/**
 * A member function of some RefObject, called on a target that is given apart. Any `&Class::function` whose
 * arguments fit converts; an empty one does nothing when called. The target must be an object of that class.
 */
template <class... Args>
class Handler
{
public:
    using Function = void (RefObject::*)(Args...);

    constexpr Handler() = default;
    constexpr Handler(std::nullptr_t) {}
    template <class T>
    requires std::derived_from<T, RefObject>
    constexpr Handler(void (T::*function)(Args...)) : m_function(static_cast<Function>(function)) {}

    explicit constexpr operator bool() const { return m_function != nullptr; }
    bool operator==(const Handler& other) const { return m_function == other.m_function; }

    void operator()(RefObject* target, Args... args) const
    {
        if (m_function && target)
            (target->*m_function)(args...);
    }

private:
    Function m_function = nullptr;
};

class Node;

using TimerHandler = Handler<float>;
using NoticeHandler = Handler<RefObject*>;
