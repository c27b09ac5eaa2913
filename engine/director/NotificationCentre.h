#pragma once

#include "engine/base/Handler.h"

#include <string>

/** The engine's own named notices; the game's are posted on CCSafeNotificationCenter. Observers are not
 * retained. */
class NotificationCentre : public RefObject
{
public:
    static NotificationCentre* shared();

    void addObserver(RefObject* target, NoticeHandler handler, const std::string& name);
    void removeObserver(RefObject* target, const std::string& name);
    void removeAllObservers(RefObject* target);
    void post(const std::string& name, RefObject* object = nullptr);

private:
    NotificationCentre();
    ~NotificationCentre() override;
    struct State;
    State* m_state;
};
