#pragma once

class ValueDict;

/** The push "push.al.active". */
class AlliacnePushDailyActRewardCount
{
public:
    static void handleResponse(ValueDict* message);
};
