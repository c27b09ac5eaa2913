#pragma once

#include "view/popup/quests/PhaseQuestPanel.h"

class Button;

/** The current phased quest. Once the castle has its level, a button leads to where the building can stand.
 */
class PhaseQuestReadyCompleteView : public PhaseQuestPanel
{
public:
    /** Null without a phase. */
    static PhaseQuestReadyCompleteView* create(PhasedQuestInfo* phase);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(PhasedQuestInfo* phase);
    void onGotoBtn(RefObject* sender, unsigned event);

    Bound<Button> m_gotoBtn;
};
