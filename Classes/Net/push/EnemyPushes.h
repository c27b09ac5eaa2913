#pragma once

class ValueDict;

/** The push "push.enemy.report". */
class EnemyReportPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.world.injured". */
class BeenAttackedPush
{
public:
    static void handleResponse(ValueDict* message);
};
