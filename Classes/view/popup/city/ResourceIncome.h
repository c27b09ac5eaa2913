#pragma once

class FunBuildInfo;

/** What the city earns of a resource in an hour, and from which buildings. */
struct ResourceIncome
{
    /** 0 wood, 1 stone, 2 iron, 3 food; of others nothing. */
    explicit ResourceIncome(int resource);

    int buildingType = 0;
    int effectNumber = 0;
    int base = 0;      // of all its buildings, without bonuses
    int openLevel = 0; // of the castle
    float effect = 0;  // percent

    /** Boosted buildings earn all of it once more. */
    int getBoostBonus(int bonus = 0) const;
    static bool isBoosted(const FunBuildInfo& building);
};
