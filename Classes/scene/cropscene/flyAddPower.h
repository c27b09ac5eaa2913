#pragma once

#include "Ext/CCAniNode.h"

/** Power that flies up; posts "removeAddEffect" when it is done. */
class FlyAddPower : public CCAniNode
{
public:
    static FlyAddPower* create();
};
