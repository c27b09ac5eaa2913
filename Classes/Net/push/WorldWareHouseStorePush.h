#pragma once

class ValueDict;

/** The push "push.warehouse.store". */
class WorldWareHouseStorePush
{
public:
    static void handleResponse(ValueDict* message);
};
