#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;

/** Advertises one event, and leads to the city's event hall. */
class ActivityPopupView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** Null when no such event is listed. */
    static ActivityPopupView* create(const std::string& eventId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& eventId);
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
