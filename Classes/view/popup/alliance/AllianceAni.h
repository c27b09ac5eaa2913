#pragma once

#include "Ext/CCAniNode.h"
#include "Ext/CCSafeObject.h"
#include "engine/draw/Sprite.h"

/** Sparkles over a button. */
class AllianceAni : public CCAniNode
{
public:
    static AllianceAni* create();

    CCSafeObject<Sprite> m_alliance;
};
