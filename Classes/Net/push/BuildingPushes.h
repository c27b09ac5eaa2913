#pragma once

class ValueDict;

/** The push "push.build_finish_upgrade". */
class FunBuildFinishUpgrade
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.build_finish_upgrade". */
class DrillsFinishUpgrade
{
public:
    static void handleResponse(ValueDict* params);
};

/** The push "push.school.march.update". */
class FunBuildDrillsUpdate
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.school_effect". */
class SchoolEffRefresh
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.city.refresh". */
class ResourcesPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.city.saferefresh". */
class NewResourcePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "resource.time.refresh". */
class ResBuildingsPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.world.res.spd". */
class ResourceSpeedPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** Has the resources shown anew. The server knows no key for it yet. */
class UpBuildingsPush
{
public:
    static void handleResponse(ValueDict* message);
};
