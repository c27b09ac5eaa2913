#pragma once

#include "engine/base/RefObject.h"

class ValueDict;

/** The dragons that the player owns, in `GlobalData::dragonMap`. */
class DragonController : public RefObject
{
public:
    static DragonController* getInstance();
    void setDragonDataFromServer(ValueDict* data);

    // False for a dragon that is not the player's. What a success brings comes with the next log-in.
    bool startFeedDragon(int id);
    bool startSellDragon(int id);
    void endFeedDragon(ValueDict* params);
    void endSellDragon(ValueDict* params);
};
