/*
 * Shows the buildings that a slot can take as pages as wide as the window, and starts the one on
 * the shown page. initData collects the types and initUI lays them out in a table whose own
 * scrolling is off; drags, arrows and the tutorial change m_page and move the table to it. The
 * cell of that page reckons the costs, and updateInfo copies them to the labels and buttons. A
 * click on a build button has the cell reckon anew before it hands the figures over.
 */
#include "view/popup/buildings/BuildCreateView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/particle/ParticleBatchNode.h"
#include "view/popup/buildings/BuildCreateViewCell.h"
#include "view/shapes/Leafing.h"
#include "view/shapes/OnStage.h"

#include <algorithm>
#include <cstdlib>

namespace
{
/** The light on the page. */
constexpr int arcType = 5;
constexpr int buildingSheets = 45;
constexpr float pagingTime = 0.5f;
// Says that the drag has not yet noted where the table stood. The drag keeps offsets at 0 or
// below, so this can't be mistaken for one.
constexpr int notTaken = 9999;
} // namespace

BuildCreateView* BuildCreateView::create(int slot)
{
    // The cast picks the init that takes an int.
    return createWith<BuildCreateView>(static_cast<bool (BuildCreateView::*)(int)>(&BuildCreateView::init),
                                       slot);
}

// The table is still null if init did not get as far as initUI.
BuildCreateView::~BuildCreateView()
{
    // Others may keep the table for a moment.
    if (!m_tableView)
        return;
    m_tableView->setDataSource(nullptr);
    m_tableView->setDelegate(nullptr);
}

// The slot must be known before initData, and the types and the first page before initUI. The
// picture sheets taken here are given back by the clean function.
bool BuildCreateView::init(int slot)
{
    ArcPopupBaseView::init(arcType);
    CCLoadSprite::doResourceByImperialIndex(buildingSheets, true);
    setCleanFunction([] { CCLoadSprite::doResourceByImperialIndex(buildingSheets, false); });
    m_pos = slot;
    initData();
    initUI();
    addFunctionTips();
    adjustScreen();
    touchesOnStage(this, 0, Swallow::no);
    return true;
}

/** What the slot takes and the city does not have enough of; it opens with what the tutorial wants next. */
void BuildCreateView::initData()
{
    auto* city = FunBuildController::getInstance();
    const int wanted = GuideController::share()->getWillBuildItemId();
    for (const std::string& type :
         CCCommonUtils::splitString(city->orderBuild(city->getBuildByPos(m_pos)), ";"))
    {
        const int id = wholeOf(type);
        const int limit = getBuildLimit(type);
        // A limit of 0 means any number, so such a type stays in the list however many stand.
        if (limit > 0 && city->getBuildNumByType(id) >= limit)
            continue;
        // Read before the type is added, the count is the index that its page will get.
        if (id == wanted)
            m_page = pageCount();
        m_buildTypes.add(BoxedInt::create(id));
    }
}

void BuildCreateView::initUI()
{
    setIsHDPanel(true);
    CCBLoadFile("OptBuildView03", this, this);
    const Size window = Director::shared()->getWinSize();
    setContentSize(window);
    m_buildLab->setString(localText("115332"));
    m_imeBuildLab->setString(localText("102128"));
    // Centres the content in what the top bar leaves: a window 960 high with a bar of 100 gives
    // 430.
    m_container->setPosition(window.width / 2, (window.height - getTopBarHei()) / 2);
    // A cell fills the window's width, so page i lies at an offset of -i times that width. All the
    // paging below relies on this.
    m_cellSize = {window.width, m_listNode->getContentSize().height};
    m_listNode->setContentSize(m_cellSize);

    // The panel moves the pages itself.
    m_tableView = TableView::create(this, m_cellSize);
    m_tableView->setDirection(ScrollDirection::horizontal);
    m_tableView->setVerticalFillOrder(TableFillOrder::topDown);
    m_tableView->setDelegate(this);
    m_tableView->setTouchEnabled(false);
    // The table is placed by its centre, which works only if its anchor point is not ignored.
    m_tableView->setIgnoreAnchorPointForPosition(false);
    m_tableView->setAnchorPoint({0.5f, 0.5f});
    m_tableView->setPosition(m_cellSize.width / 2, m_cellSize.height / 2);
    m_listNode->addChild(m_tableView);
    m_tableView->reloadData();
    // The jump needs the table's content and so follows reloadData. Page 2 at a width of 640 lies
    // at -1280. It is made before updateInfo, which reads the cell of m_page.
    if (m_page != 0)
        m_tableView->setContentOffset({-static_cast<float>(m_page) * m_cellSize.width, 0});
    showArrow();
    updateInfo();
    initPageNode();
}

void BuildCreateView::adjustScreen()
{
    // The correction is added to the scale that the layout has set, so that scale is kept.
    if (CCCommonUtils::isPad())
        m_container->setScale(m_container->getScale() + CCCommonUtils::adjustPadOffset(-0.14f));
}

void BuildCreateView::addFunctionTips()
{
    const Size& button = m_buildBtn->getContentSize();
    if (Node* glow = CCCommonUtils::createGlowRect({0, 0, button.width, button.height}))
        m_buildBtn->addChild(glow);
}

// "build" gives the button. Any other name is read as a type: its page starts to slide in, and the
// tutorial is told at once, without waiting for the slide to end.
Node* BuildCreateView::getGuideNode(const std::string& name)
{
    if (name == "build")
        return m_buildBtn;
    const int type = wholeOf(name);
    for (int i = 1; i < pageCount(); ++i)
        if (m_buildTypes.getInt(i) == type)
            refeash(i);
    tellGuide("LI_" + std::to_string(type));
    return nullptr;
}

// Bindings

bool BuildCreateView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_leftBtn, m_rightBtn, m_imeBuildBtn, m_buildBtn, m_costGold, m_cdTime, m_imeBuildLab,
                 m_buildLab, m_cdNode, m_listNode, m_container, m_bottomNode, m_pageNode);
}

ControlHandler BuildCreateView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onLeftOrRightBtnClick", &BuildCreateView::onLeftOrRightBtnClick)
        .does("onBuildBtnClick", &BuildCreateView::onBuildBtnClick);
}

// Pages

int BuildCreateView::numberOfCellsInTableView(TableView* /*table*/)
{
    return pageCount();
}

Size BuildCreateView::cellSizeForTable(TableView* /*table*/)
{
    return m_cellSize;
}

Size BuildCreateView::tableCellSizeForIndex(TableView* /*table*/, int index)
{
    return index < pageCount() ? m_cellSize : Size();
}

TableViewCell* BuildCreateView::tableCellAtIndex(TableView* table, int index)
{
    if (index >= pageCount())
        return nullptr;
    if (auto* used = dynamic_cast<BuildCreateViewCell*>(table->dequeueCell()))
    {
        // A cell that has scrolled out is filled with the new type instead of making another one.
        used->setData(m_buildTypes.get(index));
        return used;
    }
    return BuildCreateViewCell::create(m_buildTypes.get(index));
}

// Null while the table has no cell for m_page, as with an empty list, so callers have to check.
BuildCreateViewCell* BuildCreateView::shownCell() const
{
    return dynamic_cast<BuildCreateViewCell*>(m_tableView->cellAtIndex(m_page));
}

void BuildCreateView::showArrow()
{
    m_leftBtn->setVisible(m_page > 0);
    m_rightBtn->setVisible(m_page < pageCount() - 1);
}

void BuildCreateView::hideLeftRightBtns()
{
    m_leftBtn->setVisible(false);
    m_rightBtn->setVisible(false);
}

void BuildCreateView::initPageNode()
{
    const int count = pageCount();
    if (count <= 1)
        return;
    constexpr int step = 30;
    m_pageNode->removeAllChildren();
    // Centres the row of dots on the node. Five pages run from -60 to 60; four are moved by half a
    // step and run from -45 to 45.
    const int start = -(count / 2) * step + (count % 2 ? 0 : step / 2);
    const auto addDot = [&](const char* picture, int page)
    {
        Sprite* dot = CCLoadSprite::createSprite(picture);
        dot->setPositionX(static_cast<float>(start + step * page));
        m_pageNode->addChild(dot);
    };
    for (int i = 0; i < count; ++i)
    {
        addDot("com1001_zhengbing02.png", i);
        // The mark of the shown page is added after its plain dot and so lies over it.
        if (i == m_page)
            addDot("com1001_zhengbing01.png", i);
    }
}

// The distance is start minus end, so a drag to the left is positive and leads to the next page.
// At a width of 640 it takes more than 160: 200 turns the page, 100 does not. The first and the
// last page hold their place.
void BuildCreateView::countPageByTouchDis(int distance)
{
    const float quarter = m_cellSize.width / 4;
    const auto moved = static_cast<float>(distance);
    if (moved < -quarter)
        m_page = std::max(m_page - 1, 0);
    else if (moved > quarter)
        m_page = std::min(m_page + 1, std::max(pageCount() - 1, 0));
}

// Slides to a page; an index past either end is ignored, so the arrows need no check of their own.
// Arrows and build buttons stay without effect until scrollEndCallBack, which is timed to the
// length of the slide.
void BuildCreateView::refeash(int index)
{
    if (index < 0 || index >= pageCount())
        return;
    m_canClickArrow = false;
    m_page = index;
    m_tableView->setContentOffsetInDuration({-static_cast<float>(index) * m_cellSize.width, 0}, pagingTime);
    scheduleOnce(&BuildCreateView::scrollEndCallBack, pagingTime);
}

// Brings arrows, costs and dots in line with m_page. refeash has it run after its slide, while
// ccTouchEnded calls it directly when a drag has changed the page.
void BuildCreateView::scrollEndCallBack(float /*seconds*/)
{
    if (!shownCell()) // after a long frame the page that has the costs is still to come in
        m_tableView->setContentOffset({-static_cast<float>(m_page) * m_cellSize.width, 0});
    m_canClickArrow = true;
    showArrow();
    updateInfo();
    initPageNode();
}

void BuildCreateView::updateInfo()
{
    const BuildCreateViewCell* cell = shownCell();
    if (!cell)
        return;
    // Of the costs only the instant price is kept here; buildLogic fetches the rest when the
    // building is started.
    m_cost.m_instantGold = cell->getCostGold();
    m_costGold->setString(CC_ITOA(m_cost.m_instantGold));
    m_cdTime->setString(CC_SECTOA(cell->getCDTime()));
    m_buildBtn->setEnabled(cell->getBuildBtnEnable());
    m_imeBuildBtn->setEnabled(cell->getImeBuildBtnEnable());
}

/** With what the city has now. */
void BuildCreateView::refreshPage()
{
    // The cell must reckon first, because the labels are filled from its figures.
    if (BuildCreateViewCell* cell = shownCell())
        cell->updateInfo();
    updateInfo();
}

// The start

void BuildCreateView::buildLogic()
{
    // start() takes no arguments, so the building, its unlocks and the costs of the shown cell are
    // put into the members before it is called.
    const BuildCreateViewCell* cell = shownCell();
    if (!cell)
        return;
    m_buildId = cell->getBuildId();
    m_unlockKeys = cell->getWillUnlockItems();
    m_cost.m_upTime = cell->getCDTime();
    m_cost.m_lackGold = cell->getResGold();
    m_cost.m_lackFood = cell->getlFood();
    m_cost.m_lackWood = cell->getlWood();
    m_cost.m_lackIron = cell->getlIron();
    m_cost.m_lackStone = cell->getlStone();
    m_cost.m_qid = cell->getQueueId();
    start();
}

void BuildCreateView::imeBuildLogic()
{
    const BuildCreateViewCell* cell = shownCell();
    if (!cell)
        return;
    // The price is not copied here, since updateInfo has already put it into m_cost.
    m_buildId = cell->getBuildId();
    m_unlockKeys = cell->getWillUnlockItems();
    startInstantly("102499", m_imeBuildLab->getString());
}

// Handlers

bool BuildCreateView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    m_isDragging = false;
    if (!isTouchInside(this, touch))
        return false;
    m_touchStartOffset = notTaken;
    return true;
}

void BuildCreateView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_listNode, touch))
        return;
    hideLeftRightBtns();
    m_isDragging = true;
    const int moved = static_cast<int>(touch->getLocation().x - touch->getStartLocation().x);
    // Small movements don't shift the table, so a slightly unsteady tap leaves the page where it
    // is.
    if (abs(moved) <= byScreen(10, 24))
        return;
    releaseUnder(touch, this);
    // Noted once for each drag. The movement is measured from the start of the touch, so adding it
    // to the current offset each time would count it repeatedly.
    if (m_touchStartOffset == notTaken)
        m_touchStartOffset = static_cast<int>(m_tableView->getContentOffset().x);
    const auto x = static_cast<float>(m_touchStartOffset + moved);
    // Keeps the table between its last page and its first: three pages of 640 allow -1280 to 0.
    m_tableView->setContentOffset({std::min(std::max(x, m_tableView->minContainerOffset().x), 0.f), 0});
}

void BuildCreateView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The drag has hidden the arrows, and they must return even if the page stays the same.
    showArrow();
    if (!m_isDragging)
        return;
    const int old = m_page;
    countPageByTouchDis(static_cast<int>(touch->getStartLocation().x - touch->getLocation().x));
    // Slides on to the new page, or back to the old one if the drag was too short.
    m_tableView->setContentOffset({-static_cast<float>(m_page) * m_cellSize.width, 0}, true);
    if (m_page != old)
        scrollEndCallBack(0);
}

void BuildCreateView::onLeftOrRightBtnClick(RefObject* sender, unsigned /*event*/)
{
    if (m_canClickArrow)
        refeash(sender == static_cast<RefObject*>(m_leftBtn) ? m_page - 1 : m_page + 1);
}

void BuildCreateView::onBuildBtnClick(RefObject* sender, unsigned /*event*/)
{
    if (!m_canClickArrow) // the next page slides in, and its costs don't show yet
        return;
    // The start may close this panel, and the handler still uses it afterwards; this holds it
    // until the handler returns.
    const KeepAlive self(this);
    // Must be read before refreshPage, which overwrites the label with the new price.
    const int shownPrice = wholeOf(m_costGold->getString()); // a question may have reckoned anew since
    refreshPage();
    if (sender == static_cast<RefObject*>(m_imeBuildBtn))
    {
        // Without a question he pays no more than the button has shown him.
        if (m_cost.m_instantGold <= shownPrice || !hasAgreedToday())
            imeBuildLogic();
        // The price has risen, say from 100 to 120, and his agreement for today would let it pass
        // unasked. Nothing is built; the button now shows 120, and another click at that price
        // goes through.
        return;
    }
    buildLogic();
    tellGuide("LI_build");
}
