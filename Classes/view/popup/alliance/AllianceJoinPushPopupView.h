/*
 * Declares a popup with one button and a text, whose bound members stay unset until show has
 * loaded the layout, so they cannot be used right after create.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;

/** Welcomes the player to his alliance. */
class AllianceJoinPushPopupView : public PopupBaseView, public LayoutOwner
{
public:
    static AllianceJoinPushPopupView* create();
    bool init() override;
    /** Its content comes a moment later. */
    void show(float seconds);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    void keyPressedBtnOk(RefObject* sender, unsigned event);

    Bound<Button> m_btnOk;
    Bound<CCLabelQJ> m_descTxt;
    Bound<Node> m_titleNode;
    Bound<CCLabelQJ> m_titleTxt;
};
