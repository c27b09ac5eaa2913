#pragma once

class ValueDict;

/** The push "push.world.explore". */
class ExplorePush
{
public:
    static void handleResponse(ValueDict* message);
};
