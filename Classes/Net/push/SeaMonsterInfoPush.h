#pragma once

class ValueDict;

/** The push "push.AllianceKraken.info". */
class SeaMonsterInfoPush
{
public:
    static void handleResponse(ValueDict* message);
};
