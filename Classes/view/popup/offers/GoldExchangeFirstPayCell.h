#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"

class BitmapLabel;
class Button;
class CCLabelQJ;
class GoldExchangeItem;

/** Sells the pack for a player's first purchase. */
class GoldExchangeFirstPayCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    /** Mode 1 is in a popup, which it may close. */
    static GoldExchangeFirstPayCell* create(GoldExchangeItem* pack, int mode);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const GoldExchangeItem* pack, int mode);
    void onEnterFrame(float seconds);
    void onClickCostBtn(RefObject* sender, unsigned event);
    void onMoreBtnClick(RefObject* /*sender*/, unsigned /*event*/) {} // the layout's, without a meaning here

    std::string m_packId;
    bool m_isPopup = false;
    Bound<BitmapLabel> m_titleLabel, m_getGoldNumText;
    Bound<CCLabelQJ> m_timeLabel, m_titleLabel1, m_getLabel, m_percentLabel, m_doubleLabel, m_priceLabel3,
        m_buttonLabel;
    Bound<Button> m_costBtn;
    Bound<Node> m_touchNode;
};
