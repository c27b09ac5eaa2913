#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;

/** Offers a pack when the free buff of a new player has run out. */
class BuyBuffCCB : public PopupBaseView, public LayoutOwner
{
public:
    static BuyBuffCCB* create();
    bool init() override;
    void onOkBtn(RefObject* sender, unsigned event);
    void onCloseBtn(RefObject* sender, unsigned event);
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    Bound<CCLabelQJ> m_decText;
    Bound<Button> m_okBtn;
    Bound<Button> m_closeBtn;
};
