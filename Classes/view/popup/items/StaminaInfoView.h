/*
 * Declares a popup whose layout supplies a buy button and a help button, along with the labels for
 * cost, remaining uses and tips. The layout loader passes its nodes and button events by name to
 * the two override methods, which tie them to the Bound members and the private handlers.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class Button;
class CCLabelQJ;

/** Stamina without items: for gold, or from the alliance. The opener asks the server what is left of both. */
class StaminaInfoView : public PopupBaseView, public LayoutOwner, public TapBegunBeside
{
public:
    static StaminaInfoView* create();
    void updateInfo(RefObject* object);

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void keyPressedBtnBuy(RefObject* sender, unsigned event);
    void KeyPressedBtnHelp(RefObject* sender, unsigned event);

    /* These are filled through onAssignCCBMemberVariable, so nothing may use them before the
       layout is loaded. */
    Bound<Node> m_touchNode;
    Bound<Button> m_btnBuy;
    Bound<Button> m_btnHelp;
    Bound<CCLabelQJ> m_TitleTips;
    Bound<CCLabelQJ> m_tips1;
    Bound<CCLabelQJ> m_tips2;
    Bound<CCLabelQJ> m_costNum;
    Bound<CCLabelQJ> m_buyRestNums;
    Bound<CCLabelQJ> m_helpRestNums;
    Bound<CCLabelQJ> m_buyTips;
    Bound<CCLabelQJ> m_helpTips;
};
