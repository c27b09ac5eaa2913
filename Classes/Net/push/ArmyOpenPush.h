#pragma once

class ValueDict;

/** The push "army.open". */
class ArmyOpenPush
{
public:
    static void handleResponse(ValueDict* message);
};
