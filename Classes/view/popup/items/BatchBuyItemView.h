/*
 * Declares the popup that sells an item in bundles, and the row for one bundle. The view owns the
 * list of bundles and the table over it; a row keeps its own copy of item, count and price, which
 * its buy button uses. A row and the view learn of purchases and item changes separately, each
 * through its own observer.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <vector>

class Button;
class CCLabelQJ;
class ListView;
class NineSprite;

/** A bundle of an item, with its price. */
class BatchItemCell : public TableViewCell, public LayoutOwner
{
public:
    static BatchItemCell* create(int itemId, int count, float price);
    // Replaces everything the row shows and would buy.
    void setData(int itemId, int count, float price);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;

private:
    bool init(int itemId, int count, float price);
    void onClickBuyBtn(RefObject* sender, unsigned event);
    // Ends the wait; it doesn't tell whether the purchase succeeded.
    void onRetBuyTool();
    void onPurchaseEnd(RefObject* itemId);

    Bound<Button> m_useBtn;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_desLabel;
    Bound<CCLabelQJ> m_numLabel;
    Bound<Node> m_picNode;
    Bound<Node> m_buyNode;
    Bound<Button> m_buyBtn;
    Bound<CCLabelQJ> m_btnMsgLabel;
    Bound<CCLabelQJ> m_inBtnGoldNum;
    WaitSign m_waitInterface; // while a purchase is on its way
    int m_itemId = 0;
    // Pieces in the bundle, not the number that the player owns.
    int m_count = 0;
    float m_price = 0;
};

/** Sells an item that the player lacks, in bundles. */
class BatchBuyItemView : public PopupBaseView, public LayoutOwner
{
public:
    static BatchBuyItemView* create(int itemId, int neededCount);
    void updateInfo();
    void refreashData(RefObject* object);

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    struct Bundle
    {
        int count;
        float price;
    };
    bool init(int itemId, int neededCount);

    Bound<Node> m_infoList;
    Bound<NineSprite> m_buildBG;
    Bound<CCLabelQJ> m_nameLabel;
    int m_itemId = 0;
    // Only shown beside the owned count; it doesn't limit what can be bought.
    int m_neededCount = 0;
    // A row's index in the table is its index here.
    std::vector<Bundle> m_bundles;
    CCSafeObject<ListView> m_table;
};
