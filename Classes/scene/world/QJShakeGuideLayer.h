#pragma once

#include "Ext/CCAniNode.h"

/** Invites the player to shake the phone. */
class QJShakeGuideLayer : public CCAniNode
{
public:
    static QJShakeGuideLayer* create();
};
