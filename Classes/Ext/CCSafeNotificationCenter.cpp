#include "Ext/CCSafeNotificationCenter.h"

#include <algorithm>

static CCSafeNotificationCenter* s_center = nullptr;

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
    return found != m_observers.end() && std::ranges::any_of(found->second.records, [&](const ObserverRecord& record)
                                                             { return !record.removed && record.target == target; });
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
    // A running post walks the list by position: the record only dies here and is dropped after the last walk.
    if (observers.posting)
        record->removed = true;
    else
        observers.records.erase(record);
}

void CCSafeNotificationCenter::postNotification(std::string_view name, RefObject* object)
{
    const auto found = m_observers.find(name);
    if (found == m_observers.end())
        return;
    KeepAlive keepObject(object);
    Observers& observers = found->second;
    ++observers.posting;
    // Whether there is a next one is settled before each call: who registers while the last observer is being called
    // came too late, as a toast that makes way for the next one must not dismiss that next one too.
    bool more = !observers.records.empty();
    for (size_t i = 0; more; ++i)
    {
        more = i + 1 < observers.records.size();
        const ObserverRecord record = observers.records[i];
        const bool accepts = !record.sender || !object || record.sender == object;
        if (record.removed || !record.target || !accepts)
            continue;
        KeepAlive keep(record.target);
        record.handler(record.target, object ? object : record.sender);
    }
    if (--observers.posting == 0)
        std::erase_if(observers.records, [](const ObserverRecord& record) { return record.removed; });
}

void post(std::string_view notice, RefObject* object)
{
    CCSafeNotificationCenter::sharedNotificationCenter()->postNotification(notice, object);
}
