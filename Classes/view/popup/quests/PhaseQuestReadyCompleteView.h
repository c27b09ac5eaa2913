#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class PhasedQuestInfo;
class Sprite;

/** The current phased quest. Once the castle has its level, a button leads to where the building can stand.
 */
class PhaseQuestReadyCompleteView : public PopupBaseView, public LayoutOwner
{
public:
    /** Null without a phase. */
    static PhaseQuestReadyCompleteView* create(PhasedQuestInfo* phase);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(PhasedQuestInfo* phase);
    void onGotoBtn(RefObject* sender, unsigned event);
    void onCloseBtnClick(RefObject* sender, unsigned event);

    Bound<Sprite> m_picSpr;
    Bound<Sprite> m_iconSpr;
    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_descLabel;
    Bound<Button> m_gotoBtn;
    Bound<Node> m_touchNode;
    CCSafeObject<PhasedQuestInfo> m_phase;
};
