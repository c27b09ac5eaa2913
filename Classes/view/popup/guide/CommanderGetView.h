/*
 * Declares a popup that is the owner of its own layout: create() runs init(), loading binds the
 * button and the effect node by name, and the button's handler ends the popup.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;

/** Hands the player a commander. */
class CommanderGetView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static CommanderGetView* create();
    bool init() override;
    Node* getGuideNode(const std::string& name) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    void onGetBtnClick(RefObject* sender, unsigned event);

    Bound<Button> m_getBtn;
    Bound<Node> m_effNode;
};
