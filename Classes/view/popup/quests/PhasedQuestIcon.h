#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"

class CCLabelQJ;
class PhasedQuestInfo;
class Sprite;

/** The current phased quest on the display, which makes a new one for each phase. */
class PhasedQuestIcon : public CCAniNode, public LayoutOwner
{
public:
    static PhasedQuestIcon* create();
    void questStatusUpdate(RefObject* phase);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool initPhasedQuestIcon();

    Bound<CCLabelQJ> m_hintLabel;
    Bound<Sprite> m_iconSpr;
    CCSafeObject<PhasedQuestInfo> m_phase;
};
