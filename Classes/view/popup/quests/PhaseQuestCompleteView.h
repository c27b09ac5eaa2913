#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class CCLabelQJ;
class PhasedQuestInfo;
class Sprite;

/** A phased quest that is done, and the way to what its building offers. */
class PhaseQuestCompleteView : public PopupBaseView, public LayoutOwner
{
public:
    /** Null without a phase. */
    static PhaseQuestCompleteView* create(PhasedQuestInfo* phase);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(PhasedQuestInfo* phase);
    void onIconBtnClick(RefObject* sender, unsigned event);
    void onCloseBtnClick(RefObject* sender, unsigned event);

    Bound<Sprite> m_picSpr;
    Bound<Sprite> m_iconSpr;
    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_descLabel;
    Bound<CCLabelQJ> m_hintLabel1;
    Bound<CCLabelQJ> m_hintLabel2;
    Bound<Node> m_touchNode;
    CCSafeObject<PhasedQuestInfo> m_phase;
};
