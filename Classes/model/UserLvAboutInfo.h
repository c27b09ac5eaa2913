#pragma once

/** What opens with the player's level. */
class UserLvAboutInfo
{
public:
    int physicalValues[4] = {0, 0, 0, 0};
    int rankingLevel = 0; // of the castle, for the rankings
};
