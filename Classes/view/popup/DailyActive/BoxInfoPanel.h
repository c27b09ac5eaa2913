#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class ListView;
class ValueArray;

/** Lists what a box holds, above one button. A tap beside it closes it. */
class BoxInfoPanel : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    bool needsReading() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    /** The list is empty until `m_rewards` are set and `m_table` reloads. */
    bool initPanel(float rowHeight);
    virtual void onOkClick(RefObject* sender, unsigned event) = 0;

    Bound<Node> m_listNode;
    Bound<Node> m_congratureNode;
    Bound<Node> m_particleNode1;
    Bound<Node> m_particleNode2;
    Bound<CCLabelQJ> m_titleTTF;
    Bound<CCLabelQJ> m_congratuTTF;
    Bound<Button> m_okBtn;
    CCSafeObject<ValueArray> m_rewards;
    CCSafeObject<ListView> m_table;
    float m_dragDistance = 20; // from which on a touch is no tap

private:
    Bound<Node> m_mainNode;
    Bound<Node> m_touchNode;
};
