#pragma once

class ValueDict;

/** The push "mine.help.push". */
class MineHelpPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "mine.call.push". */
class MineCallHelpPush
{
public:
    static void handleResponse(ValueDict* message);
};
