#pragma once

class ValueDict;

/** The push "push.streak.all". */
class CKFWarInfoPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.win.streak". */
class CKFWorldWarInfoPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "shut.down.streak". */
class CKFWarWinEndPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.leave.ckf". */
class PushLeaveCrossServiceActivity
{
public:
    static void handleResponse(ValueDict* message);
};
