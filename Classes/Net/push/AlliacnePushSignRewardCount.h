#pragma once

class ValueDict;

/** The push "push.al.sign". */
class AlliacnePushSignRewardCount
{
public:
    static void handleResponse(ValueDict* message);
};
