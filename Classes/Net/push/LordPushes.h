#pragma once

class ValueDict;

/** The push "genInfo.push": level and experience of generals. */
class GeneralPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "army.up": new figures for kinds of soldiers and traps. */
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

/** The push "tavern.push". The city has no tavern that could show it. */
class TavernPush
{
public:
    static void handleResponse(ValueDict* /*message*/) {}
};
