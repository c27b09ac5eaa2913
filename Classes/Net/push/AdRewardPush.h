#pragma once

class ValueDict;

/** The push "push.adreward". */
class AdRewardPush
{
public:
    static void handleResponse(ValueDict* message);
};
