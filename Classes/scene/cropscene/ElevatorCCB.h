#pragma once

#include "Ext/CCAniNode.h"

/** The lift in the port that brings a reward from time to time. */
class ElevatorCCB : public CCAniNode
{
public:
    static ElevatorCCB* create();
};
