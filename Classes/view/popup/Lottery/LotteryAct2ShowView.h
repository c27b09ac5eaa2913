/*
 * Declares the window that shows a deal's prizes; it fills its table once in init and afterwards
 * reacts to touches alone.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/Lottery/LotteryCards.h"
#include "view/popup/PopupBaseView.h"

/** The nine prizes of the deal, and in which order some were won. */
class LotteryAct2ShowView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static LotteryAct2ShowView* create();
    bool init() override;

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    void initAniNode();
    /* Takes the tag of a card on the table, or a negative number when none is held. */
    void setDesNode(int place);

    Bound<Node> m_aniList;
    Bound<Node> m_midNode;
    Bound<CCLabelQJ> m_titleTTF;
    Bound<NineSprite> m_bg;
    CardBubble m_bubble;
    /* The place of the card under the finger, -1 between touches. */
    int m_touchIndex = -1;
};
