#pragma once

class ValueDict;

/** The push "act.score.gcm". */
class ActivityPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.score.update". */
class ActivityScorePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.act.time". */
class WorldActivityPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.adreward". */
class AdRewardPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.sock.new". */
class ChristmasPush
{
public:
    static void handleResponse(ValueDict* message);
};
