#pragma once

#include "engine/base/Handler.h"
#include "engine/base/WeakNode.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

/**
 * The hub through which commands, pushes and controllers tell scenes and views that something changed. It
 * keeps neither targets nor senders alive, and an observer's end ends its observing. GL thread only.
 */
class CCSafeNotificationCenter
{
public:
    static CCSafeNotificationCenter* sharedNotificationCenter();
    static void purgeNotificationCenter();

    bool observerExisted(RefObject* target, std::string_view name) const;
    int countObservers() const;
    /**
     * With a sender, only posts of that object or of none are heard. A second registration of a target under
     * the same name does nothing.
     */
    void addObserver(RefObject* target, NoticeHandler handler, std::string_view name,
                     RefObject* sender = nullptr);
    void removeObserver(RefObject* target, std::string_view name);
    /** In the order of registration. Without an object each observer gets its sender. */
    void postNotification(std::string_view name, RefObject* object = nullptr);
    /** Since it first had an observer: whoever remembers it can tell later whether he missed something. */
    unsigned countPosts(std::string_view name) const;

private:
    struct ObserverRecord
    {
        WeakObject target; // null once it has gone or stopped observing
        NoticeHandler handler;
        RefObject* sender;
    };
    struct Observers
    {
        std::vector<ObserverRecord> records;
        int posting = 0;
        unsigned posts = 0;
    };

    std::map<std::string, Observers, std::less<>> m_observers;
};

/** Tells everybody who observes it. */
void post(std::string_view notice, RefObject* object = nullptr);
/** With a number or a text, which `numberIn` and `textIn` of `Ext/ScalarIn.h` read. */
void post(std::string_view notice, int value);
void post(std::string_view notice, const std::string& text);
