/*
 * A small question popup that returns no answer to its creator: consent goes out as a
 * notification, and closing it any other way sends nothing. The mode is fixed at creation, and the
 * tick stays in memory until the player confirms.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class Sprite;

/** Asks before a spin of the dragon's wheel, until the player wants it no more. */
class UseGoldConfirmDialog : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    enum Mode
    {
        /* Also the default of m_mode; its tick is stored apart from that of a paid spin. */
        freeSpin = 0,
        paidSpin = 1
    };
    static UseGoldConfirmDialog* create(int mode);

    bool needsReading() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    using PopupBaseView::init;
    virtual bool init(int mode);
    void onConfirmBtnClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_tips1;
    Bound<CCLabelQJ> m_tips2;
    Bound<Sprite> m_selectSpr;
    Bound<Node> m_selectTouchNode;
    Bound<Node> m_touchNode;
    Bound<Button> m_okBtn;
    int m_mode = freeSpin;
    /* Turned over by each touch that ends on m_selectTouchNode, so two taps cancel out. */
    bool m_isTicked = false;
};
