#pragma once

#include <string>

class RefObject;

/** An entry of a list of rewards, as far as a screen shows it. Nothing here grants it. */
struct ShownReward
{
    /**
     * From {"type", "value"} or {"t", "v"}. The value is the amount, or a dictionary with "id" or "itemId"
     * and with "num", else "rewardAdd", else "count". What is no dictionary reads as an empty one.
     */
    static ShownReward read(RefObject* entry);

    bool isItem() const;
    std::string name() const;
    /** A frame name. */
    std::string picture() const;

    int type = 0; // a RewardController::RewardType
    int id = 0;   // of the item; for a plain value that value, which names a general or a piece of equipment
    int amount = 0;
};
