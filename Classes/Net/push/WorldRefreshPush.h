#pragma once

class ValueDict;

/** The push "world.refresh". */
class WorldRefreshPush
{
public:
    static void handleResponse(ValueDict* message);
};
