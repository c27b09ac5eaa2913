#pragma once

class ValueDict;

/** The push "genInfo.push". */
class GeneralPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "army.up". */
class GeneralUpdateDataPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "lord.recover.energy". */
class EnergyPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "tavern.push". */
class TavernPush
{
public:
    static void handleResponse(ValueDict* message);
};
