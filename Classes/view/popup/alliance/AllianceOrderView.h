/*
 * Declares a popup that sends one of six orders to the member with the given uid, and that takes
 * touches itself to pass them to its buttons.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <string>

class Button;
class CCLabelQJ;

/** A leader's order to a member. */
class AllianceOrderView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static AllianceOrderView* create(const std::string& uid);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    // Sizes both arrays and bounds the caption loop; the orders run from 0 to 5.
    static constexpr int orders = 6;

    bool init(const std::string& uid);
    Button* buttonUnder(Touch* touch) const;
    // A layout handler receives just the sender and the event, so the order is fixed at compile
    // time, one instance for each button.
    template <int order>
    void onClickBtn(RefObject* sender, unsigned event);
    void confirmOrderFun();
    void onSendOrder(int order);

    std::string m_uid;
    int m_order = 0; // that waits for its confirmation
    std::array<Bound<Button>, orders> m_btn;
    std::array<Bound<CCLabelQJ>, orders> m_btnLabel;
    Bound<CCLabelQJ> m_titleLabel;
    Bound<Node> m_touchNode;
    // The button where the current touch began; null if it began elsewhere or has ended.
    CCSafeObject<Button> m_pressed;
};
