#pragma once

class ValueDict;

/** The push "push.al.leader.trans". */
class PushAllianceLeaderTrans
{
public:
    static void handleResponse(ValueDict* message);
};
