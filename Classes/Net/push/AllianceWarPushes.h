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

/** A line on the alliance's event for the rolling banner. The server has no key for it yet. */
class PushAllianceActivityMsg
{
public:
    static void handleResponse(ValueDict* message);
};
