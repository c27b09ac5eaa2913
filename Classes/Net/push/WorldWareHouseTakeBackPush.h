/*
 * Declares the push's entry point, callable without creating an object.
 */
#pragma once

class ValueDict;

/** The push "push.warehouse.takeback". */
class WorldWareHouseTakeBackPush
{
public:
    static void handleResponse(ValueDict* message);
};
