#pragma once

#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/items/ItemRow.h"

#include <string>
#include <vector>

class ListView;
class NineSprite;
class Sprite;

/** Uses and buys the items that give a resource, a tab for each; or those that give stamina. */
class UseResToolView : public PopupBaseView, public LayoutOwner
{
public:
    /** The "type2" of the items. */
    enum Type
    {
        wood = 0,
        stone = 1,
        iron = 2,
        food = 3,
        stamina = 13
    };

    /** The two texts, what the resource is needed for and who asks, change nothing. */
    static UseResToolView* create(int resourceType, const std::string& ownerInfo, const std::string& from);
    void updateInfo();
    /** Brings the list up to date and leaves it where it stands. */
    void refreashData(RefObject* object);
    void updateResInfo(RefObject* object);

    HudModes hudModes() const override { return {.opened = HudModes::store}; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    struct Tab
    {
        Bound<Node> node;
        Bound<Button> button;
        Bound<CCLabelQJ> amount;
    };

    bool init(int resourceType);
    void fitToWindow(const Node* root);
    void arrangeTabs();
    void listItems();
    template <Type type>
    void onClickTab(RefObject* sender, unsigned event);
    void onClickInfoBtn(RefObject* sender, unsigned event);

    Bound<Node> m_infoList;
    Bound<NineSprite> m_buildBG;
    Tab m_tabs[4];                      // by type; stamina takes that of wood
    Bound<CCLabelQJ> m_pLabelSafeRes;   // the caption
    Bound<CCLabelQJ> m_pLabelUnSafeRes; // how much is safe
    Bound<Sprite> m_itemIcon;
    Bound<Sprite> m_safeResItemIcon;
    CCSafeObject<ListView> m_table;
    int m_type = wood;
    std::vector<int> m_itemIds;
};

/** A resource item. It presses its buttons itself, so that a drag from one of them scrolls the list. */
class UseResToolCell : public ItemRow, public TouchDelegate
{
public:
    static UseResToolCell* create(int itemId, Node* list);
    void setData(int itemId, Node* list);

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int itemId, Node* list);
    void addWaitInterface(RefObject* object);
    void onClickBuyBtn();
    void onYes();
    void onBought(int itemId, int count) override;
    void onUseTool(int itemId);

    Node* m_list = nullptr; // the view's; there while the row is on stage
};
