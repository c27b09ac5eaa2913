#pragma once

class ValueDict;

/** The push "push.world.injured". */
class BeenAttackedPush
{
public:
    static void handleResponse(ValueDict* message);
};
