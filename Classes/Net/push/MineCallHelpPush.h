#pragma once

class ValueDict;

/** The push "mine.call.push". */
class MineCallHelpPush
{
public:
    static void handleResponse(ValueDict* message);
};
