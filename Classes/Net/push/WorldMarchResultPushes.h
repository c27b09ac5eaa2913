#pragma once

class ValueDict;

/** The pushes "push.world.march.win" and "push.monster.siege.def.fail". */
class WorldMarchWinPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The pushes "push.world.march.fail" and "push.monster.siege.def.win". */
class WorldMarchLosePush
{
public:
    static void handleResponse(ValueDict* message);
};
