#pragma once

#include <string>

/** Part of the way of completed quests to its box of rewards. Without an icon there is none. */
struct QuestStage
{
    static QuestStage current();

    /** Some servers have no boxes. */
    bool isShown() const;
    bool isReached() const;

    std::string icon;
    int rewardId = 0;
    int start = 0;
    int end = 0;
};
