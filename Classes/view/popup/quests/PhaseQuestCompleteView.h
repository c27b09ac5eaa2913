#pragma once

#include "view/popup/quests/PhaseQuestPanel.h"

/** A phased quest that is done, and the way to what its building offers. */
class PhaseQuestCompleteView : public PhaseQuestPanel
{
public:
    /** Null without a phase. */
    static PhaseQuestCompleteView* create(PhasedQuestInfo* phase);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(PhasedQuestInfo* phase);
    void onIconBtnClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_hintLabel1;
    Bound<CCLabelQJ> m_hintLabel2;
};
