#pragma once

class ValueDict;

/** The account was logged in elsewhere: the game can only be left. */
class PushUserOff
{
public:
    static void handleResponse(ValueDict* message);
};
