#pragma once

#include "Ext/CCAniNode.h"

/** The ship that brings the help of the alliance. */
class AllianceShip : public CCAniNode
{
public:
    static AllianceShip* create();
};
