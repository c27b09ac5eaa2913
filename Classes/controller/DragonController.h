#pragma once

#include "engine/base/RefObject.h"

class ValueDict;

/** The dragons that the player owns. */
class DragonController : public RefObject
{
public:
    static DragonController* getInstance();
    void setDragonDataFromServer(ValueDict* data);
    void endFeedDragon(ValueDict* params);
    void endSellDragon(ValueDict* params);
};
