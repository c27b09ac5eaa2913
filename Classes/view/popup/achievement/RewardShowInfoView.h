#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class ListView;
class ValueArray;
class VoidCallback;

/** Shows what a box holds. Its opener says what the button does. */
class RewardShowInfoView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** Without a list it shows none. */
    static RewardShowInfoView* create(ValueArray* rewards);
    /** The button calls this and closes the popup; without a target it only closes it. */
    void setCallback(RefObject* target, Handler<> function, const std::string& title);
    /** Congratulates instead of naming the list. */
    void showTitle();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ValueArray* rewards);
    void onOkClick(RefObject* sender, unsigned event);

    Bound<Node> m_mainNode;
    Bound<Node> m_listNode;
    Bound<Node> m_touchNode;
    Bound<Node> m_congratureNode;
    Bound<Node> m_particleNode1;
    Bound<Node> m_particleNode2;
    Bound<CCLabelQJ> m_titleTTF;
    Bound<CCLabelQJ> m_congratuTTF;
    Bound<Button> m_okBtn;
    CCSafeObject<ValueArray> m_rewardArr;
    CCSafeObject<ListView> m_tabView;
    CCSafeObject<VoidCallback> m_callback;
};
