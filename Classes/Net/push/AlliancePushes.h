#pragma once

class ValueDict;

/** The push "push.al.join". */
class AllianceJoinPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.al.leave". */
class AllianceLeavelPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.al.dismiss". */
class AllianceDismissPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.al.update". */
class PushAllianceUpdate
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.al.leader.trans". */
class PushAllianceLeaderTrans
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.alliance.num". */
class PushAllianceNum
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "player.rank". */
class PushPlayerAllianceRank
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.alliance.apply". */
class AllianceApplyNumPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.alliance.apply.handle". */
class AllianceApplyHandleNumPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "al.point.push". */
class AlliancePointPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.al.event". */
class AllianceEventPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.open.alliancezone". */
class AllianceZoneOpenPush
{
public:
    static void handleRecieve(ValueDict* message);
};
