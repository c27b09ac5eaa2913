/*
 * Describes the player's alliance and his standing in it as named texts, and hands the function
 * that does so to Feature::Added. The id comes from the player's own record, the rest from
 * AllianceInfo::own().
 */
#include "kit/Feature.h"
#include "model/AllianceInfo.h"
#include "model/GlobalData.h"

namespace
{
void tell(Belongings& all)
{
    using std::to_string;
    const AllianceInfo& alliance = AllianceInfo::own();
    // Some entries join two figures: 12 members of at most 50 read "12 of 50", and point 30 with
    // accPoint 20 reads "30, 20 to spend".
    all.insert(
        {{"alliance", GlobalData::shared()->playerInfo.allianceId},
         {"alliance's name", alliance.name},
         {"alliance's members", to_string(alliance.curMember) + " of " + to_string(alliance.maxMember)},
         {"alliance's leader", alliance.leaderUid},
         {"alliance's points", to_string(alliance.alliancepoint)},
         {"alliance's wars", to_string(alliance.militaryNum)},
         {"alliance's rally point", to_string(alliance.rallyPoint)},
         {"alliance's applicants", to_string(alliance.applyCount)},
         {"rank in the alliance", to_string(alliance.rank)},
         {"contribution", to_string(alliance.point) + ", " + to_string(alliance.accPoint) + " to spend"},
         {"rewards of the alliance",
          to_string(alliance.allianceContributionRewardNum) + ", " + to_string(alliance.allianceWageNum)}});
}

const Feature::Added alliance({.told = tell});
} // namespace
