#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"

class Sprite;

/** The flash on a part that is used up. */
class MatetialAni : public CCAniNode, public LayoutOwner
{
public:
    static MatetialAni* create();
    bool init() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    Bound<Sprite> m_alliance;
};
