#include "Ext/CCSafeNotificationCenter.h"

#include "engine/base/BoxedValue.h"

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

constexpr auto hasEnded = [](const auto& record) { return !record.target.get(); };

/** The first record from that place on that still observes. */
template <class Records>
size_t present(const Records& records, size_t place)
{
    while (place < records.size() && hasEnded(records[place]))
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
           std::ranges::any_of(found->second.records,
                               [&](const ObserverRecord& record) { return record.target.get() == target; });
}

int CCSafeNotificationCenter::countObservers() const
{
    int count = 0;
    for (const auto& [name, observers] : m_observers)
        count +=
            static_cast<int>(observers.records.size() - std::ranges::count_if(observers.records, hasEnded));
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
    Observers& observers = found->second;
    if (!observers.posting)
        std::erase_if(observers.records, hasEnded);
    observers.records.push_back({WeakObject(target), handler, sender});
}

void CCSafeNotificationCenter::removeObserver(RefObject* target, std::string_view name)
{
    const auto found = m_observers.find(name);
    if (found == m_observers.end())
        return;
    Observers& observers = found->second;
    const auto record = std::ranges::find_if(observers.records, [&](const ObserverRecord& r)
                                             { return r.target.get() == target; });
    if (!target || record == observers.records.end())
        return;
    if (!observers.posting)
    {
        observers.records.erase(record);
        return;
    }
    // Running posts walk the list by position: the record only dies here and is dropped after the last walk.
    record->target.set(nullptr);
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
        const ObserverRecord& record = observers.records[walk.next];
        RefObject* observer = record.target.get();
        const NoticeHandler handler = record.handler;
        RefObject* sender = record.sender;
        // Who is next is settled before each call: who registers while the last observer is being called came
        // too late, as a toast that makes way for the next one must not dismiss that next one too.
        walk.next = present(observers.records, walk.next + 1);
        const bool accepts = !sender || !object || sender == object;
        if (!observer || !accepts)
            continue;
        KeepAlive keep(observer);
        handler(observer, object ? object : sender);
    }
    s_innermost = walk.outer;
    if (--observers.posting == 0)
        std::erase_if(observers.records, hasEnded);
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

void post(std::string_view notice, int value)
{
    post(notice, BoxedInt::create(value));
}

void post(std::string_view notice, const std::string& text)
{
    post(notice, BoxedText::create(text));
}
