/*
 * The static handler can be routed as a plain function pointer.
 */
#pragma once

class ValueDict;

/** The push "push.territory.turret.cancel". */
class WolrdTowerBuildCancelPush
{
public:
    static void handleResponse(ValueDict* message);
};
