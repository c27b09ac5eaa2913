#pragma once

class ValueDict;

/** The push "push.ep.bc". */
class EquipScrollPush
{
public:
    static void handleResponse(ValueDict* message);
};
