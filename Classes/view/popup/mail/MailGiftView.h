#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "engine/node/Layer.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <string>
#include <vector>

class CCLabelQJ;
class ListView;
class NineSprite;
class Sprite;

struct MailGiftView
{
    /** An item's picture in place of what the node holds; either label may be null. */
    static void addToolIcon(int itemId, Node* node, CCLabelQJ* nameLabel, CCLabelQJ* descLabel);
};

/** The gift in the letter that goes with it: a tap opens the list to choose from. */
class MailGiftCell : public Layer, public LayoutOwner
{
public:
    static MailGiftCell* create(const Size& listSize, int consumedItemId, int giftItemId);

    /** 0 or less while nothing is chosen. */
    virtual int getItemID() { return m_itemId; }
    virtual void setItemID(int id) { m_itemId = id; }
    virtual int getItemCount() { return m_itemCount; }
    virtual void setItemCount(int count);
    void countAgain();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    virtual bool init(const Size& listSize, int giftItemId, int consumedItemId);
    /** The choice is an item's id, or an array of that and a count. */
    void refreshData(RefObject* choice);
    void onChooseItem();
    void addEffect();

    int m_itemId = -1;
    int m_itemCount = 0;
    int m_consumedItemId = 0;
    int m_cards = 0; // of the consumed item
    bool m_canChoose = false;
    Size m_listSize;
    CCSafeObject<Layer> m_glow;
    Bound<Node> m_headNode, m_nodeCount;
    Bound<CCLabelQJ> m_lblTitle, m_lblDes, m_lblName, m_lblInfo, m_numLabel;
    Bound<Sprite> m_sprChoose;
};

/** The items that the player may give away. */
class MailGiftItemView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    using Row = std::array<int, 4>; // item ids, -1 for none

    static MailGiftItemView* create(const Size& size, int consumedItemId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    virtual bool init(const Size& size, int consumedItemId);
    void generateData();
    void onChooseBack(RefObject* choice);

    std::vector<Row> m_rows;
    int m_consumedItemId = 0;
    CCSafeObject<ListView> m_table;
    Bound<Node> m_nodeList, m_touchNode;
    Bound<NineSprite> m_bgSpr;
};

class MailGiftItemCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static MailGiftItemCell* create(const MailGiftItemView::Row& row, Node* bounds, int consumedItemId);
    void setData(const MailGiftItemView::Row& row, Node* bounds, int consumedItemId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const MailGiftItemView::Row& row, Node* bounds, int consumedItemId);
    void choose(int itemId);

    MailGiftItemView::Row m_items{};
    Node* m_bounds = nullptr; // an ancestor
    int m_consumedItemId = 0;
    std::array<Bound<Sprite>, 4> m_picBG;
    std::array<Bound<Node>, 4> m_picNode, m_itemNode;
    std::array<Bound<CCLabelQJ>, 4> m_numLabel;
    Bound<Sprite> m_selectSpr;
};
