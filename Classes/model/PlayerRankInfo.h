#pragma once

#include "engine/base/RefObject.h"

#include <cstdint>
#include <string>

class ValueDict;

/** A row of a player ranking. */
class PlayerRankInfo : public RefObject
{
public:
    static PlayerRankInfo* create();
    /** Takes the keys that are there. */
    void update(ValueDict* data);

    std::string allianceName = "0";
    std::string abbr = "0";
    std::string uid = "0";
    std::string name = "0";
    std::string pic = "0";
    uint32_t power = 0;
    uint32_t armyKill = 0;
    int level = 0;
    int picVer = 0;
    int exp = 0;
    int itemId = 0;
    int powerValue = 0;
};
