/*
 * Shows the shop and the bag as two tabs of one popup. Setup loads the layout and picks the first
 * tab, but the two pages are built only once the opening animation has ended. From then on a tap
 * on a tab stores the choice in m_storeType, and updateInfo detaches one page and attaches the
 * other. The same m_storeType also decides the mode and the height of the rows in the plain list,
 * which draws its items from m_itemIds.
 */
#include "view/popup/store/StoreView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "view/popup/store/StoreBagView.h"
#include "view/popup/store/StoreMallView.h"
#include "view/popup/store/ToolCell.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

StoreView* StoreView::create(StoreType storeType, StoreResourceType resourceType)
{
    return createWith<StoreView>(&StoreView::init, storeType, resourceType);
}

/** A row that waits for its purchase may outlive the page. */
StoreView::~StoreView()
{
    // Both pages are null when the popup goes before its opening animation has ended.
    if (m_mallView)
        m_mallView->removeAllChildren();
    if (m_bagView)
        m_bagView->removeAllChildren();
}

bool StoreView::init(StoreType storeType, StoreResourceType resourceType)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadSheets({11, 8, 1000});
    releaseSheetsWith(this, {11, 8}, {CCLoadSpriteType::goods});
    loadLayout(this, "StoreView");
    setTitleName(localText("102160"));
    changeBGHeight(m_buildBG);
    CCCommonUtils::setButtonTitle(m_storeBtn, localText("104900"));
    CCCommonUtils::setButtonTitle(m_bagBtn, localText("104901"));

    TableView* table = TableView::create(this, m_infoList->getContentSize());
    table->setDirection(ScrollDirection::vertical);
    table->setVerticalFillOrder(TableFillOrder::topDown);
    table->setTouchPriority(1);
    m_infoList->addChild(table);

    auto* tools = ToolController::getInstance();
    m_mainCityLv = FunBuildController::getInstance()->getMainCityLv();
    m_resourceType = resourceType;
    // The bag needs both a storeType other than alwaysShop and at least one item: bagIfFilled with
    // a count of 0 opens the shop, with a count of 3 the bag.
    m_storeType = storeType != alwaysShop && tools->getTotalCountInBag() > 0 ? bagTab : shopTab;
    tools->m_currentUseItemId = 0;
    // Until this callback runs, a change of tab only updates m_storeType and the buttons.
    // makePages then attaches the page of whichever tab is chosen by that time.
    setAniCompleteCallback([this] { makePages(); });
    return true;
}

bool StoreView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_closeBtn, m_storeBtn, m_bagBtn, m_warBtn, m_spdBtn, m_resBtn, m_othBtn, m_BGNode,
                 m_titleLabel, m_msgLabel, m_infoList, m_buildBG, m_bagNode, m_mallNode);
}

ControlHandler StoreView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseClick", &StoreView::onCloseClick)
        .does("onClickStoreBtn", &StoreView::onClickStoreBtn)
        .does("onClickBagBtn", &StoreView::onClickBagBtn);
}

// The tabs

void StoreView::makePages()
{
    m_bagView = StoreBagView::create();
    m_mallView = StoreMallView::create();
    for (Node* page : partsOf(m_bagView, m_mallView))
        page->setPositionY(byScreen(-966, -1708));
    updateInfo();
}

void StoreView::updateInfo()
{
    // The button of the open tab is disabled. The page that leaves is only detached: its member
    // still holds it, so it can be attached again later.
    const bool isShop = m_storeType == shopTab;
    m_storeBtn->setEnabled(!isShop);
    m_bagBtn->setEnabled(isShop);
    (isShop ? m_bagNode : m_mallNode)->removeAllChildren();
    Node* page = isShop ? static_cast<Node*>(m_mallView) : m_bagView;
    // The page is null before makePages, and it already has a parent when updateInfo is called
    // twice for one tab. A node must not be added to a second parent.
    if (page && !page->getParent())
        (isShop ? m_mallNode : m_bagNode)->addChild(page);
    if (isShop)
        m_infoList->setVisible(false);
}

void StoreView::chooseTab(Tab tab)
{
    // The new tab is stored before updateInfo reads it, and a choice of the tab already open
    // changes nothing.
    if (std::exchange(m_storeType, tab) != tab)
        updateInfo();
}

void StoreView::onClickStoreBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    chooseTab(shopTab);
}

void StoreView::onClickBagBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    chooseTab(bagTab);
}

void StoreView::onCloseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

Node* StoreView::getGuideNode(const std::string& name)
{
    const bool isInBag =
        name == "GD_first" || name == "GD_use" || name == "GD_dragon" || name == "GD_freebuff";
    // Steps in the bag have a target only while the bag page is attached. "GD_use" asked for on
    // the shop tab gives null.
    return isInBag && m_bagView && m_bagView->getParent() ? m_bagView->getGuideNode(name) : nullptr;
}

Rect StoreView::getBagTabRect()
{
    const Size size = m_bagBtn->getContentSize();
    const Point middle = m_bagBtn->convertToWorldSpace({size.width / 2, size.height / 2});
    return {middle.x, middle.y, size.width, size.height};
}

// The plain list

int StoreView::numberOfCellsInTableView(TableView* /*table*/)
{
    return static_cast<int>(m_itemIds.size());
}

Size StoreView::cellSizeForTable(TableView* /*table*/)
{
    return {600, 197};
}

Size StoreView::tableCellSizeForIndex(TableView* table, int index)
{
    if (index >= numberOfCellsInTableView(table))
        return {};
    const int itemId = m_itemIds[index];
    const auto* rewards = ToolController::getInstance()->findToolRewards(itemId);
    // Must agree with ToolCell::listRewards, which makes the background 200 higher than the
    // rewards. The 217 here leaves a gap of 17 between rows, as 197 does over the plain background
    // of 180.
    if (m_storeType == shopTab && toolOf(itemId).use == 1 && rewards && !rewards->empty())
        return {600, ToolRewardCell::height * static_cast<float>(rewards->size()) + 217};
    return cellSizeForTable(table);
}

TableViewCell* StoreView::tableCellAtIndex(TableView* table, int index)
{
    if (index >= numberOfCellsInTableView(table))
        return nullptr;
    const ToolCell::Mode mode = m_storeType == shopTab ? ToolCell::inShop : ToolCell::inBag;
    // A row that scrolled out is used again for another item, so setData has to reset whatever the
    // former item changed.
    auto* row = dynamic_cast<ToolCell*>(table->dequeueCell());
    if (!row)
        return ToolCell::create(m_itemIds[index], mode, m_infoList);
    row->setData(m_itemIds[index], mode);
    return row;
}

bool StoreView::sortByUse(int a, int b)
{
    // Higher use values come first.
    return toolOf(a).use > toolOf(b).use;
}

bool StoreView::sortByUseOder(int a, int b)
{
    return toolOf(a).orderNum < toolOf(b).orderNum;
}

void StoreView::sortData()
{
    // The sort is stable, so items with equal use keep their order. Sorting by orderNum first and
    // by use afterwards gives groups by use, each in the order of orderNum.
    std::ranges::stable_sort(m_itemIds, sortByUse);
}

void StoreView::sortDataByOrderNum()
{
    std::ranges::stable_sort(m_itemIds, sortByUseOder);
}
