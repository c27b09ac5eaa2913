#pragma once

class ValueDict;

/** The push "player.info": what has changed in the own player's record. */
class PlayerInfoPush
{
public:
    static void handleResponse(ValueDict* message);
};
