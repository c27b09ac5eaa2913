#pragma once

#include "Ext/CCAniNode.h"

/** Greets the alliance's newest member. Null without one. */
class AllianceNewPlayerTalkUI : public CCAniNode
{
public:
    static AllianceNewPlayerTalkUI* create();
};
