/*
 * Passes named notices from a sender to the observers registered for that name, in order of
 * registration and before post returns. Targets are held as bare pointers; a mark on each lets
 * forget take its entries out when it dies.
 */
#include "engine/director/NotificationCentre.h"

#include <algorithm>
#include <memory>
#include <vector>

struct NotificationCentre::State
{
    struct Observer
    {
        RefObject* target; // null: removed
        NoticeHandler handler;
        std::string name;
    };
    // Shared, because a running post holds entries of its own, which must outlive their removal
    // from this list.
    std::vector<std::shared_ptr<Observer>> observers;

    static void forget(RefObject* dying) { NotificationCentre::shared()->removeAllObservers(dying); }
    static const Registrations& marks()
    {
        static const Registrations made(forget);
        return made;
    }

    template <class Condition>
    void remove(Condition condition)
    {
        std::erase_if(observers,
                      [&](const std::shared_ptr<Observer>& one)
                      {
                          if (!condition(*one))
                              return false;
                          one->target = nullptr;
                          return true;
                      });
    }
};

NotificationCentre::NotificationCentre() : m_state(new State) {}

NotificationCentre::~NotificationCentre()
{
    delete m_state;
}

NotificationCentre* NotificationCentre::shared()
{
    static auto* made = new NotificationCentre;
    return made;
}

void NotificationCentre::addObserver(RefObject* target, NoticeHandler handler, const std::string& name)
{
    if (!target || !handler)
        return;
    for (const auto& one : m_state->observers)
    {
        // The same target, handler and name register once; a different handler or name makes a
        // further entry.
        if (one->target == target && one->handler == handler && one->name == name)
            return;
    }
    State::marks().mark(target);
    m_state->observers.push_back(std::make_shared<State::Observer>(State::Observer{target, handler, name}));
}

void NotificationCentre::removeObserver(RefObject* target, const std::string& name)
{
    // The handler plays no part: all of the target's handlers for this name go.
    m_state->remove([&](const State::Observer& one) { return one.target == target && one.name == name; });
}

void NotificationCentre::removeAllObservers(RefObject* target)
{
    m_state->remove([&](const State::Observer& one) { return one.target == target; });
}

void NotificationCentre::post(const std::string& name, RefObject* object)
{
    // A copy, since handlers may add or remove observers, which would upset a loop over the list
    // itself. Who registers during a post hears from the next one on.
    std::vector<std::shared_ptr<State::Observer>> round;
    for (const auto& one : m_state->observers)
    {
        if (one->name == name)
            round.push_back(one);
    }
    const KeepAlive keptObject(object);
    for (const auto& one : round)
    {
        const KeepAlive kept(one->target);
        one->handler(one->target, object);
    }
}
