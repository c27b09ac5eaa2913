#pragma once

#include "model/WorldTypes.h"

#include <string>

/** What the map knows of the owner of a city, a camp or a field. */
class PlayerTileInfo
{
public:
    int cityIndex = 0;
    WorldRelation relation = WorldRelation::own;
    int level = 0; // of the city
    std::string allianceShortName;
    std::string allianceId;
    std::string allianceIcon;
    std::string officer;
    int userType = 0;
    int sid = 0;        // the city's skin
    double setTime = 0; // when the skin ends, in seconds of `GlobalData`'s world time

    // When these end, in milliseconds of the world clock
    double protectTime = 0;
    double fireTime = 0;
    double resourceProtectTime = 0;
};
