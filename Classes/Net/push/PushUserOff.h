#pragma once

class ValueDict;

// The server ends the session. All that is left to the player is a dialog that ends the game.

/** The push "user.same": the account was logged in elsewhere. */
class PushUserOff
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.user.off". */
class PushUserKick
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.user.gm.off": by a moderator. */
class PushUserGmOff
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.server.stop". */
class ServerStop
{
public:
    static void handleResponse(ValueDict* message);
};
