#pragma once

class ValueDict;

/** The push "push.world.firework". */
class ItemUsePush
{
public:
    static void handleResponse(ValueDict* message);
};
