/*
 * Declares a yes-or-no question whose title, text and callback come from the caller. Only a yes is
 * reported: the callback is the one way back to the caller, and Cancel does not run it.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

#include <string>

class Button;
class CCLabelQJ;
class VoidCallback;

/** Asks before something happens to the player's account. */
class WarningView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static WarningView* create(const std::string& title, const std::string& text, VoidCallback* yes);
    /** Opens one. */
    static void ask(const std::string& title, const std::string& text, VoidCallback* yes);

    /* Null if the question was given no callback. */
    virtual VoidCallback* getYesCallback() { return m_yes; }
    /* Replaces the callback from create; OK runs whichever was set last. */
    virtual void setYesCallback(VoidCallback* yes);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(const std::string& title, const std::string& text, VoidCallback* yes);
    void onOKClick(RefObject* sender, unsigned event);
    void onCancelClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_infoLabel;
    Bound<Button> m_okBtn;
    Bound<Button> m_cancelBtn;
    Bound<Node> m_touchNode;
    /* Held by the view while the question is open; onOKClick takes a hold of its own before it
       closes the view. */
    CCSafeObject<VoidCallback> m_yes;
};
