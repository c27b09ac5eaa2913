#pragma once

#include "Ext/Bindings.h"
#include "engine/base/WeakNode.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

class Button;
class CCLabelQJ;
class NineSprite;
class ToolInfo;
class WaitInterface;

/** A row of the store's plain list: an item to buy or to use, and what it holds. */
class ToolCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    enum Mode
    {
        inShop = 0,
        inBag = 1,
        usedUp = 2 // in the bag: the next one is bought and used at once
    };

    /** Its buttons only take touches that begin in the list node. */
    static ToolCell* create(int itemId, Mode mode, Node* listNode);
    void setData(int itemId, Mode mode);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    bool init(int itemId, Mode mode, Node* listNode);
    ToolInfo& tool() const;
    void listRewards();
    void showCount();
    void showWhetherHeld();
    void refreashData(RefObject* object);
    void showWait(Button* over);
    void removeWait(RefObject* object = nullptr);

    void onClickBuyBtn(RefObject* sender, unsigned event);
    void onBuyTool();
    void onRetBuyTool();
    void onYes();

    void onClickUseBtn(RefObject* sender, unsigned event);
    void onUseTool();
    void moveCity();
    void offerBoost(int buildingType);
    void onBoostBuild();

    Bound<Button> m_useBtn, m_buyBtn, m_storeUseBtn, m_unUseBtn;
    Bound<CCLabelQJ> m_nameLabel, m_numLabel, m_desLabel, m_inBtnLabel, m_priceLabel;
    Bound<Node> m_picNode, m_priceNode, m_mainNode, m_rewardNode;
    Bound<NineSprite> m_itemBg;
    WeakNode m_listNode;
    WeakRef<WaitInterface> m_wait;
    bool m_isTouchInList = false;
    int m_itemId = 0;
    Mode m_mode = inShop;
    int m_price = 0;
    int m_boostBuildKey = 0;
};

/** One of the things that an item holds. */
class ToolRewardCell : public Node, public LayoutOwner
{
public:
    static constexpr float height = 70;

    /** The type is that of rewards; only an item has an id. */
    static ToolRewardCell* create(int type, int itemId, int count);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int type, int itemId, int count);

    Bound<CCLabelQJ> m_nameLabel, m_numLabel;
    Bound<Node> m_picNode;
};
