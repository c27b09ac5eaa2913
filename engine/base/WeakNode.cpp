/*
 * Links all weak references to one object into a chain, whose first link is found in a map by the
 * object's address. The object is marked as long as it has a chain, so its destructor calls
 * forget, which sets every reference in the chain to null.
 */
#include "engine/base/WeakNode.h"

#include <unordered_map>

/** Who points at an object: a chain through the references themselves. */
struct WeakTable
{
    static std::unordered_map<RefObject*, WeakObject*>& chains()
    {
        static auto* made = new std::unordered_map<RefObject*, WeakObject*>;
        return *made;
    }

    static void forget(RefObject* object)
    {
        const auto found = chains().find(object);
        if (found == chains().end())
            return;
        WeakObject* next = found->second;
        chains().erase(found);
        while (WeakObject* reference = next)
        {
            next = reference->m_next;
            reference->m_object = nullptr;
            reference->m_next = reference->m_previous = nullptr;
        }
    }

    static const Registrations& marks()
    {
        static const Registrations made(forget);
        return made;
    }
};

void WeakObject::set(RefObject* object)
{
    if (object == m_object)
        return;
    if (m_object)
    {
        if (m_next)
            m_next->m_previous = m_previous;
        // Without a previous link this was the first, so the map must name the next one, or lose
        // the object and its mark with the last.
        if (m_previous)
            m_previous->m_next = m_next;
        else if (m_next)
            WeakTable::chains()[m_object] = m_next;
        else
        {
            WeakTable::chains().erase(m_object);
            WeakTable::marks().unmark(m_object);
        }
        m_next = m_previous = nullptr;
    }
    m_object = object;
    if (m_object)
    {
        // A new key starts with null, which tells that the object isn't marked yet.
        WeakObject*& first = WeakTable::chains()[m_object];
        if (first)
            first->m_previous = this;
        else
            WeakTable::marks().mark(m_object);
        m_next = first;
        first = this;
    }
}
