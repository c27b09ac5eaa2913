#pragma once

class ValueDict;

/** The push "push.user.update": the lord's level and experience, with the generals and resources that follow.
 */
class UserDataUpdatePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "player.info": what has changed in the own player's record. */
class PlayerInfoPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.assets.update": the points won in fights between servers. */
class PushAssetsUpdate
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.open.function": a function of the game has opened for the player. */
class FunctionOpenPush
{
public:
    /** A notice without an object: `GlobalData::openedFunctionKey` names the function. */
    static constexpr const char* functionOpened = "msg_function_open";

    static void handleRecieve(ValueDict* message);
};

/** The push "push.common.notice": a text of the game's tables rolls over the screen. */
class PushCommonNotice
{
public:
    static void handleResponse(ValueDict* message);
};
