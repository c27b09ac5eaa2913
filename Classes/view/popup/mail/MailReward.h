#pragma once

#include "engine/base/Geometry.h"

#include <string>
#include <vector>

class MailInfo;
class Node;

/** One thing that is attached to a mail. */
struct MailReward
{
    /** From "goods,200201,5|wood,0,2000". */
    static std::vector<MailReward> attachedTo(const MailInfo* mail);

    std::string name() const;
    /** In its frame: an item's lies round the row's origin, any other there. Faded when it is taken. */
    void addIcon(Node* row, const Point& place, bool isTaken) const;

    int type = 0; // a RewardController::RewardType
    int id = 0;   // of an item, a general or a piece of equipment
    int count = 0;
};

constexpr Color3B takenRewardColor{188, 152, 120};
constexpr int takenRewardOpacity = 204;
