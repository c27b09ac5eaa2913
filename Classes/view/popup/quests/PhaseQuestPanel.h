#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class CCLabelQJ;
class PhasedQuestInfo;
class Sprite;

/** What the panels of a phased quest have in common: it as it stands, and a tap beside it that closes. */
class PhaseQuestPanel : public PopupBaseView, public LayoutOwner
{
protected:
    using PopupBaseView::init;
    /** False without a phase. */
    bool initPanel(PhasedQuestInfo* phase, const char* layout, const std::vector<int>& sheets);
    /** The texts and the icon of one of its states. */
    void showState(int state);
    MemberBindings bindPanel(RefObject* target, const char* name, Node* node);
    void onCloseBtnClick(RefObject* sender, unsigned event);

    Bound<Sprite> m_picSpr;
    Bound<Sprite> m_iconSpr;
    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_descLabel;
    Bound<Node> m_touchNode;
    CCSafeObject<PhasedQuestInfo> m_phase;
};
