#pragma once

#include "Ext/CCAniNode.h"

/** Experience that flies up; posts "removeAddEffect" when it is done. */
class FlyAddExp : public CCAniNode
{
public:
    static FlyAddExp* create();
};
