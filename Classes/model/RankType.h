/*
 * Names the actions a rank can be checked for. The values count from 0 to 24, so an insertion
 * shifts those after it.
 */
#pragma once

/** What a member's rank may allow. */
enum class RankType
{
    nameRanks,
    changeFlag,
    changeTag,
    rename,
    dissolve,
    transfer,
    kick,
    editSlogan,
    changeRecruitment,
    invite,
    editAnnouncement,
    changeLanguage,
    stockShop,
    manageScience,
    manageActivity,
    manageComments,
    rankDown,
    rankUp,
    quit,
    seeRankDetails,
    help,
    trade,
    seeMembers,
    mailAll,
    quests
};
