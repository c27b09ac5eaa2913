/*
 * Declares a static handler, so the push needs no instance.
 */
#pragma once

class ValueDict;

/** The push "push.kingdom.trebuchet.att". */
class WorldTrebuchetAttPush
{
public:
    static void handleResponse(ValueDict* message);
};
