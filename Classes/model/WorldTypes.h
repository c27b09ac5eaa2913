#pragma once

// The world map's kinds of things, by the server's numbers. It may send others: they are kept as they come.

/** What stands on a tile. */
enum class WorldCityType
{
    fogCleared = -2, // waits for new tile data
    fogged = -1,     // its fog is being cleared; also the ground round the throne
    empty = 0,
    city = 1,
    camp = 2, // a player's troops
    resource = 3,
    monsterCamp = 6,
    monster = 9,
    throne = 10,
    trebuchet = 12,
    fortress = 14,
    boss = 15,
    superMine = 18,
    tower = 20,
    warehouse = 21,
    banner = 23
};

enum class WorldResourceType
{
    none = -1,
    wood = 0,
    stone = 1,
    iron = 2,
    food = 3,
    silver = 4
};

/** Of a building of an alliance's territory. */
enum class AAreaState
{
    unknown = -1,
    building = 0,
    unfinished = 1, // nobody builds
    garrisoned = 2,
    ungarrisoned = 3,
    damaged = 4,
    repairing = 5,
    depleting = 6 // an enemy tears it down; of a super mine: it is being gathered
};

/** Whose a tile or a march is, as the player sees it. */
enum class WorldRelation
{
    own = 0,
    ally = 1,
    other = 2 // monsters and events too
};

/** What a march is for. */
enum class MarchMethodType
{
    undecided = -1, // left to the choice of troops
    ordinary = 0,   // to attack, gather or camp
    scout = 1,
    trade = 3,
    rally = 4,
    joinRally = 5,
    hunt = 6, // costs stamina
    reinforce = 7,
    blackKnight = 8,
    zombie = 9,
    warehouse = 10,
    holdZone = 11,
    dragonSteal = 12,
    dragonSupport = 13,
    clearFog = 14
};

enum class MarchState
{
    outbound = 0,
    staying = 1,
    returning = 2 // start and target have changed places
};
