#pragma once

class ValueDict;

/** The push "push.al.fight.bulletin". */
class PushAllianceFightBulletin
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.alliance.march.spd". */
class PushAllianceMarchSpd
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.rally.point". */
class AlliacneMarkLinePush
{
public:
    static void handleResponse(ValueDict* message);
};
