#pragma once

class ValueDict;

/** The push "push.territory.turret.update". */
class TerritoryTowerPush
{
public:
    static void handleResponse(ValueDict* message);
};
