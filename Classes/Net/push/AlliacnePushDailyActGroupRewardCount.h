/*
 * Declares a push handler that is called without an instance.
 */
#pragma once

class ValueDict;

/** The push "push.al.active.mission". */
class AlliacnePushDailyActGroupRewardCount
{
public:
    static void handleResponse(ValueDict* message);
};
