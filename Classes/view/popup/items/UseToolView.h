#pragma once

#include "view/popup/PopupBaseView.h"
#include "view/popup/items/ItemRow.h"

#include <string>
#include <vector>

class ListView;
class ValueDict;

/** What a mode of `UseToolView` is for. */
enum class ItemPurpose
{
    none,
    cityMove,
    recall,
    rename,
    portrait,
    materialBox,
    vipPoints,
    vipTime,
    chips,
    diamonds
};

/** The few items that serve one purpose, such as "march.cancel", and their use with those parameters. */
class UseToolView : public PopupBaseView, public LayoutOwner
{
public:
    /** The title is a text id; "" for that of the mode. */
    static UseToolView* create(const std::string& mode, ValueDict* params, const std::string& title);
    ~UseToolView() override;
    void updateInfo();
    void refreashData(RefObject* object);

    HudModes hudModes() const override { return {.opened = HudModes::store}; }
    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;

private:
    bool init(const std::string& mode, ValueDict* params, const std::string& title);
    void listItems();
    void showCountLine();
    void onTimer(float seconds);
    void followMarch(float seconds);

    Bound<Node> m_infoList;
    Bound<CCLabelQJ> m_numTTF;
    CCSafeObject<ListView> m_table;
    CCSafeObject<ValueDict> m_params;
    std::string m_mode;
    ItemPurpose m_purpose = ItemPurpose::none;
    std::vector<int> m_itemIds;
};

/** One of those items. */
class OneToolCell : public ItemRow
{
public:
    static OneToolCell* create(int itemId, ItemPurpose purpose, ValueDict* params, Node* list);
    void setData(int itemId, ItemPurpose purpose, ValueDict* params, Node* list);

    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(int itemId, ItemPurpose purpose, ValueDict* params, Node* list);
    void onClickUseBtn(RefObject* sender, unsigned event);
    void onUseTool(int itemId);
    void onClickBuyBtn(RefObject* sender, unsigned event);
    void offerSeveral();
    void onYes();
    void onYes1(RefObject* count);
    void onBought(int itemId, int count) override;

    CCSafeObject<ValueDict> m_params; // shared with the view
    ItemPurpose m_purpose = ItemPurpose::none;
    Node* m_list = nullptr; // the view's; there while the row is on stage
};
