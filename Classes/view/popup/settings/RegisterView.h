#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class Button;
class EditBox;

/** Names this device's account. The password is only compared with itself: it is neither kept nor sent. */
class RegisterView : public PopupBaseView, public LayoutOwner
{
public:
    static RegisterView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    EditBox* addBox(float y);
    void onOk(RefObject* sender, unsigned event);
    void onCloseView(RefObject* sender, unsigned event);

    Bound<Button> m_btnOk;
    Bound<Node> m_subNode;
    EditBox* m_account = nullptr; // these three are children
    EditBox* m_password = nullptr;
    EditBox* m_confirmation = nullptr;
};
