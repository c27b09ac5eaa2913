/*
 * Declares one static handler that is called without an object.
 */
#pragma once

class ValueDict;

/** The push "push.world.resource.prt". */
class WorldResourceProtectUpdatePush
{
public:
    static void handleResponse(ValueDict* message);
};
