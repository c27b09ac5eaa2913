#pragma once

#include <string>

class RewardItem
{
public:
    /** Localized; only resources have one here. */
    std::string getItemName() const;

    int type = 0;
};
