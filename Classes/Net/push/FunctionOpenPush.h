#pragma once

class ValueDict;

/** The push "push.open.function": a function of the game has opened for the player. */
class FunctionOpenPush
{
public:
    /** A notice without an object: `GlobalData::openedFunctionKey` names the function. */
    static constexpr const char* functionOpened = "msg_function_open";

    static void handleRecieve(ValueDict* message);
};
