/*
 * Declares a static handler, which needs no object to be called.
 */
#pragma once

class ValueDict;

/** The push "push.world.relic.reset.time". */
class WorldRelicUpdatePush
{
public:
    static void handleResponse(ValueDict* message);
};
