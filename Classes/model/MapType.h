#pragma once

/** The kinds of world map. */
enum class MapType
{
    none = 0, // the one that fits the player: the fight map during a cross-server fight
    normal = 1,
    serverFight = 2
};
