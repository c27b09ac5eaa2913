#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class CommodityView;
class ListView;
class NineSprite;
class Sprite;

/** Something that the mysterious merchant sells: an item, or a box with it. */
class CommodityCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static CommodityCell* create(int index, CommodityView* view);
    void setData(int index, CommodityView* /*view*/) { updateCell(index); }
    /** Nothing when the merchant has no such goods. */
    void updateCell(int index);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    bool init(int index, CommodityView* view);
    void onPayBtn(RefObject* sender, unsigned event);
    void offerBox();
    void pay();

    std::string m_goodsId;
    int m_goodsPrice = 0;
    int m_goodsColor = 0;
    std::string m_descId;
    // From the press on: the row may show other goods by the time of the answer.
    std::string m_offeredId;
    int m_offeredPrice = 0;
    CommodityView* m_view = nullptr; // holds this

    Bound<NineSprite> m_iconBG;
    Bound<Node> m_iconNode, m_touchNode;
    Bound<CCLabelQJ> m_nameLabel, m_numLabel, m_goldNum, m_discountLabel;
    Bound<Button> m_payBtn;
};

/** The mysterious merchant: his goods, how long he stays, and the button that sends him away. */
class CommodityView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static CommodityView* create();
    bool init() override;
    /** Not once he has sold something or is on his way: questions about him go with him. */
    bool isTrading() const;
    /** Describes a row's goods, near the touch, for two seconds. */
    void showTipItem(const std::string& text, Touch* touch);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }

private:
    void reloadCommodity(RefObject* object = nullptr);
    void updateTime(float seconds);
    void hideTip() { m_itemNode->setVisible(false); }
    void onTipClick(RefObject* sender, unsigned event);

    // Sending him away
    void onExpelBtn(RefObject* sender, unsigned event);
    void expel();

    // He goes by himself
    void onRemove(RefObject* object);
    void onRemoveAll(RefObject* object);
    void leave();
    void leaveAll();

    int m_expelCost = 0;
    bool m_isRemoving = false; // the player is told only once
    ListView* m_tabView = nullptr;

    Bound<Node> m_infoList, m_itemNode;
    Bound<CCLabelQJ> m_timeLeftText, m_timeRightText, m_stateLabel, m_buyTimesLabel, m_nameLabel, m_decLabel,
        m_titleLabel, m_itemLabel;
    Bound<Button> m_expelButton;
    Bound<Sprite> m_spCommodity;
};
