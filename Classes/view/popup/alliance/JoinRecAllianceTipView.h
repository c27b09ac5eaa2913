#pragma once

#include "Ext/CCAniNode.h"

/** Recommends an alliance on the display. Null without one. */
class JoinRecAllianceTipView : public CCAniNode
{
public:
    static JoinRecAllianceTipView* create();
};
