/*
 * Holds two rankings and the player's own places in them; the lists keep references to their
 * records through `CCSafeObject`.
 */
#pragma once

#include "Ext/CCSafeObject.h"

#include <vector>

class AllianceRankInfo;
class PlayerRankInfo;

/** The rankings as last received. */
class RankListInfo
{
public:
    int selfPlayerRank = 0;
    int selfAllianceRank = 0;
    std::vector<CCSafeObject<AllianceRankInfo>> allianceRanks;
    std::vector<CCSafeObject<PlayerRankInfo>> playerRanks;
};
