#pragma once

#include "Ext/Bindings.h"
#include "view/popup/DefaultTableViewDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class NineSprite;
class StoreBagView;
class StoreMallView;

/** The shop and the bag, as two tabs. Their pages are made when the panel has opened. */
class StoreView : public PopupBaseView,
                  public LayoutOwner,
                  public TableViewDataSource,
                  public DefaultTableViewDelegate
{
public:
    enum StoreType
    {
        bagIfFilled = 0,
        alwaysShop = 2
    };
    enum StoreResourceType
    {
        warItems = 1,
        speedUps = 2,
        resources = 3,
        otherItems = 4
    };

    static StoreView* create(StoreType storeType, StoreResourceType resourceType);
    ~StoreView() override;

    // Openers may choose the tab with these, right after `create`.
    void onClickStoreBtn(RefObject* sender, unsigned event);
    void onClickBagBtn(RefObject* sender, unsigned event);
    void onCloseClick(RefObject* sender, unsigned event);
    void updateInfo();
    /** What a step of the tutorial points at in the bag, or null. */
    Node* getGuideNode(const std::string& name) override;
    /** Its origin is the middle of the tab, in world coordinates. */
    Rect getBagTabRect();

    HudModes hudModes() const override { return {.opened = HudModes::store}; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

    // A plain list of items, beside the two pages
    int numberOfCellsInTableView(TableView* table) override;
    Size cellSizeForTable(TableView* table) override;
    Size tableCellSizeForIndex(TableView* table, int index) override;
    TableViewCell* tableCellAtIndex(TableView* table, int index) override;
    static bool sortByUse(int a, int b);
    static bool sortByUseOder(int a, int b);
    void sortData();
    void sortDataByOrderNum();

private:
    enum Tab
    {
        shopTab = 0,
        bagTab = 1
    };
    bool init(StoreType storeType, StoreResourceType resourceType);
    void makePages();
    void chooseTab(Tab tab);

    Bound<Button> m_closeBtn, m_storeBtn, m_bagBtn;
    Bound<Button> m_warBtn, m_spdBtn, m_resBtn, m_othBtn;
    Bound<Node> m_BGNode;
    Bound<CCLabelQJ> m_titleLabel, m_msgLabel;
    Bound<Node> m_infoList;
    Bound<NineSprite> m_buildBG;
    Bound<Node> m_bagNode, m_mallNode;
    CCSafeObject<StoreBagView> m_bagView;
    CCSafeObject<StoreMallView> m_mallView;
    Tab m_storeType = shopTab;
    StoreResourceType m_resourceType = warItems;
    std::vector<int> m_itemIds;
    int m_mainCityLv = 0;
};
