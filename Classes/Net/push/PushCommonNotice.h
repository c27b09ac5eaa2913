#pragma once

class ValueDict;

/** The push "push.common.notice": a text of the game's tables rolls over the screen. */
class PushCommonNotice
{
public:
    static void handleResponse(ValueDict* message);
};
