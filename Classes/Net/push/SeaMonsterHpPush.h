#pragma once

class ValueDict;

/** The push "push.hp.sync". */
class SeaMonsterHpPush
{
public:
    static void handleResponse(ValueDict* message);
};
