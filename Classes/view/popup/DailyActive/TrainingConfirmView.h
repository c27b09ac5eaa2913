#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class Sprite;

/** The trial's two choices: how to pay for a new one, and whether to buy an attack or give up. */
class TrainingConfirmView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    enum Kind
    {
        newTrial = 1,
        moreAttacks = 2
    };

    /** Null for more attacks while some are left. */
    static TrainingConfirmView* create(int kind);

    bool needsReading() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int kind);
    void offerNewTrial();
    void offerMoreAttacks();
    int priceNow() const;
    void onClickLeftBtn(RefObject* sender, unsigned event);
    void onClickRightBtn(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_infoLabel;
    Bound<CCLabelQJ> m_leftLabel;
    Bound<CCLabelQJ> m_rightLabel;
    Bound<CCLabelQJ> m_numLabel;
    Bound<Node> m_iconNode;
    Bound<Sprite> m_leftIcon;
    Bound<CCLabelQJ> m_leftNumLabel;
    Bound<Button> m_leftBtn;
    Bound<Button> m_rightBtn;
    Bound<Node> m_touchNode;
    int m_kind = newTrial;
    int m_price = 0; // that the left button shows
};
