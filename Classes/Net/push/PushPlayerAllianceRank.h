#pragma once

class ValueDict;

/** The push "player.rank". */
class PushPlayerAllianceRank
{
public:
    static void handleResponse(ValueDict* message);
};
