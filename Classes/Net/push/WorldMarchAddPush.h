#pragma once

class ValueDict;

/** The push "push.world.march.add". */
class WorldMarchAddPush
{
public:
    static void handleResponse(ValueDict* message);
};
