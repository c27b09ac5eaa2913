#pragma once

class ValueDict;

/** The push "push.world.relic.finish". */
class WorldRelicFinishPush
{
public:
    static void handleResponse(ValueDict* message);
};
