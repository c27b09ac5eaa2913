#pragma once

class ValueDict;

/** The push "push.alliance.march.spd". */
class PushAllianceMarchSpd
{
public:
    static void handleResponse(ValueDict* message);
};
