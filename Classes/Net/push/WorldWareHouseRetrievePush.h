/*
 * Declares a static handler that gets the push's message by pointer.
 */
#pragma once

class ValueDict;

/** The push "push.warehouse.retrieve". */
class WorldWareHouseRetrievePush
{
public:
    static void handleResponse(ValueDict* message);
};
