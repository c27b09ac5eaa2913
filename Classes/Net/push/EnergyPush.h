#pragma once

class ValueDict;

/** The push "lord.recover.energy". */
class EnergyPush
{
public:
    static void handleResponse(ValueDict* message);
};
