#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"

class BitmapLabel;
class Button;
class CCLabelQJ;
class GoldExchangeItem;

/** Sells the month card in a popup, which closes when the purchase begins. */
class MonthCardPayCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    /** Without a pack nothing can be bought. */
    static MonthCardPayCell* create(GoldExchangeItem* pack);
    /** The place is that of the button's middle. */
    Rect getCostBtnRect();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const GoldExchangeItem* pack);
    void refreshData();
    void showReward(int index, RefObject* entry);
    /** "" without a pack. */
    std::string price() const;
    void onClickCostBtn(RefObject* sender, unsigned event);
    void onCloseBtnClick(RefObject* sender, unsigned event);
    void onTipClick(RefObject* sender, unsigned event);

    static constexpr int shownRewards = 2;
    std::string m_packId;
    Bound<BitmapLabel> m_percentLabel, m_desLabel;
    Bound<CCLabelQJ> m_lblItem[shownRewards];
    Bound<Node> m_nodeItem[shownRewards];
    Bound<CCLabelQJ> m_moreLabel, m_lblTitle;
    Bound<Button> m_costBtn, m_btnTip;
    Bound<Node> m_touchNode;
};
