#pragma once

class ValueDict;

/** The push "init": the log-in data. */
class PushInit
{
public:
    /** A notice without an object: they are there. */
    static constexpr const char* loginInit = "LoginInit";

    static void handleResponse(ValueDict* message);
};

/** The push "init.error": there will be none. */
class PushInitError
{
public:
    static constexpr const char* loginInitError = "LoginInitError";

    static void handleResponse(ValueDict* message);
};

// The server ends the session. All that is left to the player is a dialog that ends the game.

/** Whether that dialog is there. */
bool hasSessionEnded();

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

/** The push "push.server.tostop": the server will stop soon. */
class SystemUpdatePush
{
public:
    static void handleResponse(ValueDict* message);
};
