#pragma once

class ValueDict;

/** The push "push.world.use". */
class WorldAddItemPush
{
public:
    static void handleResponse(ValueDict* message);
};
