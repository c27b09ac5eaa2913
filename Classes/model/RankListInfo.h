#pragma once

#include <vector>

class AllianceRankInfo;
class PlayerRankInfo;

/** The rankings as last received. The records are retained by whoever fills the lists. */
class RankListInfo
{
public:
    int selfPlayerRank = 0;
    int selfAllianceRank = 0;
    std::vector<AllianceRankInfo*> allianceRanks;
    std::vector<PlayerRankInfo*> playerRanks;
};
