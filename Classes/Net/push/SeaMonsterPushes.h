#pragma once

class ValueDict;

/** The push "push.AllianceKraken.info". */
class SeaMonsterInfoPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.hp.sync". */
class SeaMonsterHpPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.kraken.reward". */
class SeaMonsterRewardPush
{
public:
    static void handleResponse(ValueDict* message);
};
