#pragma once

/** What an active state adds to an effect. */
class stateEffect
{
public:
    int effVal = 0;
    int effNum = 0;
    int stateId = 0;
};
