/*
 * The static handler can be routed as a plain function pointer.
 */
#pragma once

class ValueDict;

/** The push "push.territory.resource.update". */
class TerritoryResourcePush
{
public:
    static void handleResponse(ValueDict* message);
};
