#pragma once

class ValueDict;

/** The push "tavern.push". */
class TavernPush
{
public:
    static void handleResponse(ValueDict* message);
};
