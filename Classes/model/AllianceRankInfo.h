/*
 * Holds one alliance's row as plain public fields, which update fills from a server record after
 * create has made an autoreleased object.
 */
#pragma once

#include "engine/base/RefObject.h"

#include <cstdint>
#include <string>

class ValueDict;

/** A row of a ranking of alliances. */
class AllianceRankInfo : public RefObject
{
public:
    static AllianceRankInfo* create();
    void update(ValueDict* data);

    std::string allianceName;
    std::string abbr;
    std::string uid;
    std::string icon;
    uint32_t fightPower = 0;
    int holdTileNum = 0;
    std::string leader;
    int memberCount = 0;
    uint32_t armyKill = 0;
};
