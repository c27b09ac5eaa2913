#pragma once

class ValueDict;

/** The push "push.territory.update". */
class TerritoryInformationPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.territory.resource.update". */
class TerritoryResourcePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.territory.turret.update". */
class TerritoryTowerPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.territory.flag.update". */
class TerritoryBannerPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.territory.warehouse.update". */
class TerritoryWarehousePush
{
public:
    static void handleResponse(ValueDict* message);
};
