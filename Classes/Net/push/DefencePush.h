#pragma once

class ValueDict;

/** The push "defence.push". */
class DefencePush
{
public:
    static void handleResponse(ValueDict* message);
};
