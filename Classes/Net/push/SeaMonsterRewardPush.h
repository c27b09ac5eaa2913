#pragma once

class ValueDict;

/** The push "push.kraken.reward". */
class SeaMonsterRewardPush
{
public:
    static void handleResponse(ValueDict* message);
};
