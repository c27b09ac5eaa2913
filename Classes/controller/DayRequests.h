#pragma once

#include "engine/base/RefObject.h"

/**
 * Asks what a new day has brought where the game can't reckon it and no open window asks for itself: the
 * alliance's tax and the world tasks. The answers post the notices of a visit to the city.
 */
class DayRequests : public RefObject
{
public:
    /** The day has begun so many seconds ago. */
    static void send(double secondsAgo);
    /** At a log-out. */
    static void purge();

private:
    void ask(float unused);
};
