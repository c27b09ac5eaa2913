#pragma once

#include "view/popup/events/ActivityRankReward.h"

/** A reward in the windows of the siege and of the war between servers, lettered for their pages. */
class AllianceActivityRewardCell : public ActivityRankRewardCell
{
public:
    static AllianceActivityRewardCell* create(ValueDict* reward);
    /**
     * Lays out a list of rewards downward from y, on a ground that is so high for each, and returns where the
     * page goes on. Without rewards it adds nothing.
     */
    static int addList(Node* page, const ValueArray* rewards, int y, const char* ground, int heightOfEach);

private:
    bool init(ValueDict* reward);
};
