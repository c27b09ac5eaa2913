#pragma once

class ValueDict;

/** The push "army.info". */
class ArmyInfoPush
{
public:
    static void handleResponse(ValueDict* message);
};
