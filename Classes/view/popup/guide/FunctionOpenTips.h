/*
 * Declares a popup that turns a feature's key into a text and an icon. setData() and refreshUI()
 * work as a pair on one dictionary, the first writing and the second reading it, so they have to
 * run in this order and after the layout is bound.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class Sprite;
class ValueDict;

/** Tells that a feature has opened. */
class FunctionOpenTips : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static FunctionOpenTips* create(const std::string& functionName);
    /** Puts the feature's "funName" and "icon" in; both are empty for an unknown one. */
    void setData(ValueDict* data);
    void refreshUI(ValueDict* data);
    Node* getGuideNode(const std::string& name) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& functionName);
    void closeSelf(RefObject* sender, unsigned event);

    /* The key to look up, not the name that is shown. */
    std::string m_functionName;
    Bound<CCLabelQJ> m_tip;
    Bound<Node> m_touchNode;
    Bound<Sprite> m_functionIcon;
    Bound<Button> m_btn;
};
