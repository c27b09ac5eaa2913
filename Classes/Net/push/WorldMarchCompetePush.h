#pragma once

class ValueDict;

/** The push "push.world.march.compete". */
class WorldMarchCompetePush
{
public:
    static void handleResponse(ValueDict* message);
};
