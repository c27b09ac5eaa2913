#pragma once

#include <string>

class ActivityEventObj;
class ValueDict;

/** What the windows of the war between servers have in common. */
namespace ServerWar
{
enum class Phase
{
    unknown, // nobody has said when
    coming,
    running,
    over
};

/** The announced war, or null. */
ActivityEventObj* announced();
/** Whether one is under way or still to come. */
bool isDue();
Phase phaseOf(const ActivityEventObj& war);
/** "Ends in 01:02:05", or what the phase has in its place. */
std::string timeText(const ActivityEventObj& war);
/** Rounds are counted back from the end. */
int secondsLeftOfRound(int endTime);

/** Whether a target of the war waits to be claimed. */
bool hasCompleteTarget();

/** Keeps what the ranks earn, from the reply to `CKFRewardInfoCommand`. */
void keepRewards(const ValueDict* reply);
/** All that the kingdoms' ranks earn, or the players'. */
void openRewards(bool ofKingdoms);
void openRanking(bool ofKingdoms);
/** What a slain soldier of each level scores. */
void openScoreTable();
} // namespace ServerWar
