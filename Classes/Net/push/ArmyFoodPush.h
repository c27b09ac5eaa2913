#pragma once

class ValueDict;

/** The push "army.food". */
class ArmyFoodPush
{
public:
    static void handleResponse(ValueDict* message);
};
