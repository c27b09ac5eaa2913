/*
 * Declares the popup for one event: create() passes the id to init(), and the layout fills in the
 * members and finds the two button handlers by name while it loads.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class Button;
class CCLabelQJ;

/** Advertises one event, and leads to the city's event hall. */
class ActivityPopupView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    /** Null when no such event is listed. */
    static ActivityPopupView* create(const std::string& eventId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    bool init(const std::string& eventId);
    /* Closes the popup before it looks for the city, so it closes even when no city is shown. */
    void onClickJumpBtn(RefObject* sender, unsigned event);
    void onCloseBtnClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_storyLabel;
    Bound<Node> m_listNode;
    Bound<Node> m_touchNode;
    Bound<Node> m_labelNode;
    Bound<Button> m_jumpBtn;
};
