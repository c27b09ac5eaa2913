#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class GoldExchangeItem;

/** The player is short of gold: leads to the gold store, with its best offer on show, or to the titans game.
 */
class ConfirmCoinView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static ConfirmCoinView* create();
    ConfirmCoinView();
    ~ConfirmCoinView() override;
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

    void keyPressedBtnOk(RefObject* sender, unsigned event);
    void keyPressedBtnOkFree(RefObject* sender, unsigned event);

private:
    void advertise(GoldExchangeItem& offer);

    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_descriptionText;
    Bound<Node> m_nodeAdv;
    Bound<Button> m_confirmBtn;
    Bound<Button> m_confirmBtnFree;
    Bound<Node> m_touchNode;
};
