#pragma once

#include <string>

/** A treasure map of the player. */
class TreasureInfo
{
public:
    std::string uuid;
    std::string treasureId;
    std::string currentOwner;
    std::string originalOwner;
    int targetId = 0; // the tile to dig at
    int time = 0;
    int colour = 0; // the quality, 1 to 5
    int state = 0;
};
