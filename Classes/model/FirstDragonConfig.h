#pragma once

/** How the tapping game of the first dragon egg is tuned. */
class FirstDragonConfig
{
public:
    /** As the database has it now; what it lacks keeps the value given here. */
    static FirstDragonConfig GetConfig();

    int coolTime = 10;
    int maxTemp = 60;
    int tempList[4] = {10, 30, 40, 60};
    int critI = 10;
    int critP1 = 5;
    int critP2 = 2;
};
