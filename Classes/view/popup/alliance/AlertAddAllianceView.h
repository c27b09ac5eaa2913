/*
 * Declares a popup that owns its layout, which fills the Bound members by name, and that handles
 * its touches itself.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class BitmapLabel;
class Button;
class CCLabelQJ;

/** Tells a player without alliance what he gets for joining one. */
class AlertAddAllianceView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static AlertAddAllianceView* create();
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    /* Has no click handler here; ccTouchEnded() compares the touch with it. */
    Bound<Button> m_btnJoin;
    Bound<CCLabelQJ> m_txt1;
    Bound<BitmapLabel> m_txt2;
    Bound<CCLabelQJ> m_txt3;
    /* Marks the area in which a touch does not close the popup. */
    Bound<Node> m_clickNode;
};
