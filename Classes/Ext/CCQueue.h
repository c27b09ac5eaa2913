#pragma once

#include "engine/base/Log.h"

#include <utility>
#include <vector>

/** First in, first out, in a ring that doubles when it is full. */
template <class T>
class CCQueue
{
public:
    CCQueue() : m_items(4) {}

    bool empty() const { return m_count == 0; }
    size_t count() const { return m_count; }

    void push(T item)
    {
        if (m_count == m_items.size())
            grow();
        at(m_count++) = std::move(item);
    }

    /** Of an empty queue: an empty item, and a log line. */
    T pop()
    {
        if (empty())
        {
            LOG_ERROR("CCQueue empty, can not pop!");
            return T();
        }
        T item = std::exchange(at(0), T());
        m_first = (m_first + 1) % m_items.size();
        --m_count;
        return item;
    }

    /**
     * Calls the function with each item from the oldest on, until it answers true. Gives that item's place in
     * the storage, or -1.
     */
    template <class Function>
    int traverseBreakAtFirstProcess(Function&& function) const
    {
        for (size_t i = 0; i < m_count; ++i)
            if (function(at(i)))
                return static_cast<int>((m_first + i) % m_items.size());
        return -1;
    }

    bool haveElement(const T& item) const
    {
        return traverseBreakAtFirstProcess([&](const T& other) { return other == item; }) >= 0;
    }

    /** The first equal one; false when there is none. */
    bool removeElement(const T& item)
    {
        for (size_t i = 0; i < m_count; ++i)
        {
            if (!(at(i) == item))
                continue;
            for (; i + 1 < m_count; ++i)
                at(i) = std::move(at(i + 1));
            at(--m_count) = T();
            return true;
        }
        return false;
    }

private:
    T& at(size_t index) { return m_items[(m_first + index) % m_items.size()]; }
    const T& at(size_t index) const { return m_items[(m_first + index) % m_items.size()]; }

    void grow()
    {
        std::vector<T> larger(m_items.size() * 2);
        for (size_t i = 0; i < m_count; ++i)
            larger[i] = std::move(at(i));
        m_items.swap(larger);
        m_first = 0;
    }

    std::vector<T> m_items;
    size_t m_first = 0;
    size_t m_count = 0;
};
