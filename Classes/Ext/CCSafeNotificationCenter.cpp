#include "Ext/CCSafeNotificationCenter.h"

#include <algorithm>
#include <cstdint>

static CCSafeNotificationCenter* s_center = nullptr;

namespace
{
constexpr size_t none = SIZE_MAX;

/** A running post: whom of the observers of its name it calls next. */
struct Walk
{
    const void* observers;
    size_t next;
    Walk* outer;
};
Walk* s_innermost = nullptr;

/** The first record from that place on that is still there. */
template <class Records>
size_t present(const Records& records, size_t place)
{
    while (place < records.size() && records[place].removed)
        ++place;
    return place < records.size() ? place : none;
}
} // namespace

CCSafeNotificationCenter* CCSafeNotificationCenter::sharedNotificationCenter()
{
    if (!s_center)
        s_center = new CCSafeNotificationCenter();
    return s_center;
}

void CCSafeNotificationCenter::purgeNotificationCenter()
{
    delete s_center;
    s_center = nullptr;
}

bool CCSafeNotificationCenter::observerExisted(RefObject* target, std::string_view name) const
{
    const auto found = m_observers.find(name);
    return found != m_observers.end() &&
           std::ranges::any_of(found->second.records, [&](const ObserverRecord& record)
                               { return !record.removed && record.target == target; });
}

int CCSafeNotificationCenter::countObservers() const
{
    int count = 0;
    for (const auto& [name, observers] : m_observers)
        count += static_cast<int>(std::ranges::count(observers.records, false, &ObserverRecord::removed));
    return count;
}

void CCSafeNotificationCenter::addObserver(RefObject* target, NoticeHandler handler, std::string_view name,
                                           RefObject* sender)
{
    if (observerExisted(target, name))
        return;
    auto found = m_observers.find(name);
    if (found == m_observers.end())
        found = m_observers.emplace(std::string(name), Observers{}).first;
    found->second.records.push_back({target, handler, sender, false});
}

void CCSafeNotificationCenter::removeObserver(RefObject* target, std::string_view name)
{
    const auto found = m_observers.find(name);
    if (found == m_observers.end())
        return;
    Observers& observers = found->second;
    const auto record = std::ranges::find_if(observers.records, [&](const ObserverRecord& r)
                                             { return !r.removed && r.target == target; });
    if (record == observers.records.end())
        return;
    if (!observers.posting)
    {
        observers.records.erase(record);
        return;
    }
    // Running posts walk the list by position: the record only dies here and is dropped after the last walk.
    record->removed = true;
    const auto place = static_cast<size_t>(record - observers.records.begin());
    for (Walk* walk = s_innermost; walk; walk = walk->outer)
    {
        if (walk->observers == &observers && walk->next == place)
            walk->next = present(observers.records, place);
    }
}

void CCSafeNotificationCenter::postNotification(std::string_view name, RefObject* object)
{
    const auto found = m_observers.find(name);
    if (found == m_observers.end())
        return;
    KeepAlive keepObject(object);
    Observers& observers = found->second;
    ++observers.posting;
    ++observers.posts;
    Walk walk{&observers, present(observers.records, 0), s_innermost};
    s_innermost = &walk;
    while (walk.next != none)
    {
        const ObserverRecord record = observers.records[walk.next];
        // Who is next is settled before each call: who registers while the last observer is being called came
        // too late, as a toast that makes way for the next one must not dismiss that next one too.
        walk.next = present(observers.records, walk.next + 1);
        const bool accepts = !record.sender || !object || record.sender == object;
        if (!record.target || !accepts)
            continue;
        KeepAlive keep(record.target);
        record.handler(record.target, object ? object : record.sender);
    }
    s_innermost = walk.outer;
    if (--observers.posting == 0)
        std::erase_if(observers.records, [](const ObserverRecord& record) { return record.removed; });
}

unsigned CCSafeNotificationCenter::countPosts(std::string_view name) const
{
    const auto found = m_observers.find(name);
    return found == m_observers.end() ? 0 : found->second.posts;
}

void post(std::string_view notice, RefObject* object)
{
    CCSafeNotificationCenter::sharedNotificationCenter()->postNotification(notice, object);
}
