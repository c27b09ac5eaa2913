#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

/** What the small popups of the invitations have in common: a touch beside `m_touchNode` closes them. */
class InvitationDialog : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    bool load(const char* layout);
    virtual void onTouchedBeside() { closeSelf(); }

    Bound<Node> m_touchNode;
};
