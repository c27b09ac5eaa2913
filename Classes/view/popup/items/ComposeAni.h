#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"

class Sprite;

/** The flash on an item that was put together. */
class ComposeAni : public CCAniNode, public LayoutOwner
{
public:
    static ComposeAni* create();
    bool init() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    Bound<Sprite> m_alliance;
};
