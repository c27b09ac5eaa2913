#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class BitmapLabel;
class Button;
class CCLabelQJ;
class GoldExchangeItem;
class Sprite;

/** The flash sale: a pack, and ten of it, while any are left. */
class PanicBuyingView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** Null while no such pack is on sale. */
    static PanicBuyingView* create();
    /** The packs on sale, in the order of their ids. */
    static std::vector<const GoldExchangeItem*> packsOnSale();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void showPack(const GoldExchangeItem& pack);
    void showRewards(const std::string& list);
    /** Null hides its half. */
    void showSecondPack(const GoldExchangeItem* pack);
    void onEnterFrame(float seconds);
    void limitNumChange(RefObject* object);
    void onClickCostBtn(RefObject* sender, unsigned event);
    void onClickCost10Btn(RefObject* sender, unsigned event);
    void onCloseBtnClick(RefObject* sender, unsigned event);

    std::string m_packId, m_secondPackId; // the second is "" where only one is on sale
    std::vector<std::string> m_tips;      // for the touch areas in turn
    CCSafeObject<CCLabelQJ> m_titleLabel;
    Bound<BitmapLabel> m_percentLabel, m_getGoldNumText;
    Bound<CCLabelQJ> m_timeLabel, m_limitNumLabel, m_oldPriceLabel, m_oldPrice10Label, m_newPriceLabel,
        m_newPrice10Label, m_nameLabel, m_getLabel, m_costLabel, m_cost10Label;
    CCSafeObject<Node> m_secondLight;
    Bound<Button> m_costBtn, m_cost10Btn;
    Bound<Sprite> m_soleOutSpr, m_soleOut10Spr;
    Bound<Node> m_picNode[2], m_nameLayer, m_touchNodeLayer;
    Bound<CCLabelQJ> m_numLabel[2];
};
