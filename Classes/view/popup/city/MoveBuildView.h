/*
 * Declares the question that stands between choosing places in the city and ordering the move. Two
 * values last from opening to closing: the cost that init worked out and whether the player
 * agreed.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;

/** Confirms that two places of the city change. It costs an item, else gold. */
class MoveBuildView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static MoveBuildView* create();
    bool init() override;

    bool needsReading() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    // Accepts every touch, because ccTouchEnded, which closes the view on a tap outside, follows
    // only for accepted ones.
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void onRemoveAnimationPlayBack(bool cleanup) override;

private:
    void onOKClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_infoLabel;
    Bound<Button> m_okBtn;
    Bound<Node> m_touchNode;
    Bound<Node> m_goldNode;
    Bound<CCLabelQJ> m_btnMsgLabel;
    Bound<CCLabelQJ> m_inBtnGoldNum;
    Bound<Node> m_toolNode;
    Bound<CCLabelQJ> m_toolMsgLabel;
    Bound<Node> m_iconNode;
    int m_goldCost = 0; // 0 when it costs an item
    // Goes up once, in onOKClick, and never down again.
    bool m_isOrdered = false;
};
