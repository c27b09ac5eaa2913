#pragma once

#include "Ext/CCAniNode.h"

/** The offer of the day on the display. Null without one. */
class ActivityBox : public CCAniNode
{
public:
    static ActivityBox* create(int tag);
};
