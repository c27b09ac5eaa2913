/*
 * Declares the common part of the pack banners: a subclass picks layout and size and calls init(),
 * and the base fills, times and sells the pack from then on.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class BitmapLabel;
class Button;
class CCLabelQJ;
class GoldExchangeItem;

/** A banner that sells a pack. Its looks are subclasses; the seasonal ones lack some members. */
class PackBanner : public Node, public LayoutOwner, public TouchDelegate
{
public:
    PackBanner();
    ~PackBanner() override;
    /** Where the buy button is: the place is that of its middle. */
    Rect getCostBtnRect();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    /* False for a null pack; the banner then has no layout and must not be used. */
    bool init(const GoldExchangeItem* pack, const std::string& layout, const Size& size);

    Bound<CCLabelQJ> m_getLabel, m_newPriceLabel;
    CCSafeObject<Node> m_showMoreNode;
    Bound<Button> m_costBtn;

private:
    void refreshData(const GoldExchangeItem& pack);
    void showTime(const GoldExchangeItem& pack);
    void onEnterFrame(float seconds);
    bool isOnMore(Touch* touch) const;
    void onClickCostBtn(RefObject* sender, unsigned event);
    void onClickGivePackageBtn(RefObject* sender, unsigned event);

    /* Kept in place of a pointer, as the pack can leave the store while the banner shows. */
    std::string m_packId;
    Bound<BitmapLabel> m_getGoldNumText;
    Bound<CCLabelQJ> m_timeLabel, m_moreLabel;
    /* May stay null when a layout lacks them, so test before use. */
    CCSafeObject<CCLabelQJ> m_percentLabel, m_desLabel;
    CCSafeObject<Node> m_touchMoreNode1, m_touchMoreNode2, m_showMoneyNode;
    CCSafeObject<Button> m_btnGivePackage;
};
