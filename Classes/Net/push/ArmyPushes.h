#pragma once

class ValueDict;

/** The push "army.info". */
class ArmyInfoPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "army.food". */
class ArmyFoodPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "army.open". */
class ArmyOpenPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "fort.open". */
class FortOpenPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "defence.push". */
class DefencePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "hospital.receive". */
class HospitalReceivePush
{
public:
    static void handleResponse(ValueDict* message);
};
