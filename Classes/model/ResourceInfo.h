#pragma once

class ValueDict;

/** The city's resources. */
class ResourceInfo
{
public:
    /** A notice without an object: resources or gold have changed. */
    static constexpr const char* resourcesUpdate = "city_resources_update";

    /** Takes the amounts that are there and posts `resourcesUpdate`. */
    void setResourceData(ValueDict* data);
    void setNewResourceData(ValueDict* data) { setResourceData(data); }

    int storageLimits[5] = {0, 0, 0, 0, 0}; // of silver, food, wood, iron, stone
    int silver = 0;
    int food = 0;
    int wood = 0;
    int stone = 0;
    int iron = 0;
    int safeFood = 0; // what no attacker can carry away, as the next three
    int safeWood = 0;
    int safeStone = 0;
    int safeIron = 0;
    int storedFood = 0; // in the alliance's warehouse, as the next three
    int storedWood = 0;
    int storedStone = 0;
    int storedIron = 0;
    int chip = 0;
    int diamond = 0;
    int dragonFood = 0;
    int dragonGold = 0;
};
