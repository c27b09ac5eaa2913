/*
 * Declares a node that plays its animated layout from creation on and leaves the layout's sprite
 * open to its users.
 */
#pragma once

#include "Ext/CCAniNode.h"
#include "Ext/CCSafeObject.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutOwner.h"

/** Sparkles over a button. */
class AllianceAni : public CCAniNode, public LayoutOwner
{
public:
    static AllianceAni* create();
    bool init() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

    CCSafeObject<Sprite> m_alliance;
};
