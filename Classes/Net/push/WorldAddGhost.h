#pragma once

class ValueDict;

/** The push "push.add.whitewalker". */
class WorldAddGhost
{
public:
    static void handleResponse(ValueDict* message);
};
