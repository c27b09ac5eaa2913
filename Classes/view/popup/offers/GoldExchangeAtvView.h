#pragma once

#include "engine/input/TouchDelegate.h"
#include "view/popup/offers/PackContents.h"

class BitmapLabel;
class Button;
class GoldExchangeItem;
class Sprite;

/** A row of the offer's contents. */
class RechargeCell : public PackRow
{
public:
    static RechargeCell* create(int configId, int count, int kind);
};

/** A panel that sells a pack as the offer of the day: when its time is out, it can be bought once more. */
class GoldExchangeAtvView : public Node, public LayoutOwner, public TouchDelegate
{
public:
    static GoldExchangeAtvView* create(GoldExchangeItem* pack, int index);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const GoldExchangeItem* pack, int index);
    void listContents(const GoldExchangeItem& pack);
    void setBought(bool bought);
    void onEnterFrame(float seconds);
    void onClickCostBtn(RefObject* sender, unsigned event);
    void onMoreBtnClick(RefObject* sender, unsigned event);

    std::string m_packId;
    int m_index = 0;
    Bound<BitmapLabel> m_titleLabel, m_percentLabel;
    Bound<CCLabelQJ> m_getGoldNumText, m_timeLabel, m_oldPriceLabel, m_newPriceLabel, m_getLabel, m_moreLabel;
    Bound<Node> m_listNode, m_touchMoreNode;
    Bound<Button> m_costBtn;
    Bound<Sprite> m_soleOutSpr;
};
