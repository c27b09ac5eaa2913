/*
 * Shows the kinds of a training building as pages side by side, turned by dragging or by two
 * arrows. `m_curPage` is the shared state: the table's offset, the dots, the arrows and the
 * enabled buttons all follow from it. Both ways of turning change it first, then move the table
 * and end in `scrollEndCallBack`, which brings everything else in line. A single bar serves all
 * pages, so its price and time are taken from the current page after each turn, and its buttons
 * pass their clicks to that page. `initData` has to run before `initUI`, which needs the bound
 * nodes, the page size and the first page.
 */
#include "view/popup/army/ProductionSoldiersView_New.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/PopupViewController.h"
#include "controller/QuestController.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "engine/particle/ParticleBatchNode.h"
#include "view/popup/army/ProductionSoldiersView_NewCell.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/Leafing.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr float turnSeconds = 0.5f;
constexpr int dotDistance = 30;
} // namespace

ProductionSoldiersView_New* ProductionSoldiersView_New::create(int buildKey)
{
    return createWith<ProductionSoldiersView_New>(&ProductionSoldiersView_New::init, buildKey);
}

ProductionSoldiersView_New::~ProductionSoldiersView_New() = default;

bool ProductionSoldiersView_New::init(int buildKey)
{
    // Comes first because the list of sheets depends on the building; the layout is loaded later,
    // in `initData`, when the sheets have been named.
    m_building = TrainingBuilding(buildKey);
    std::vector<int> sheets{502, 4};
    if (!m_building.isFort())
        sheets.push_back(m_building.sheet());
    useSheets(this, sheets);
    PopupBaseView::init();
    setIsHDPanel(true);
    touchesOnStage(this, 0, Swallow::no);
    initData();
    initUI();
    addFunctionTips();

    // Every coloured node below the container gets a fade of its own, so this has to wait until
    // `initUI` has added the pages.
    std::vector<Node*> colored;
    CCCommonUtils::getRGBAProtocols(m_containerNode, colored);
    for (Node* node : colored)
        node->runAction(FadeIn::create(0.5f));
    adjustPadScreen();
    return true;
}

void ProductionSoldiersView_New::initData()
{
    const Size window = Director::shared()->getWinSize();
    NineSprite* backdrop = CCLoadSprite::createScale9Sprite("10PXblack.png");
    backdrop->setContentSize(window);
    backdrop->setPosition(window.width / 2, window.height / 2);
    backdrop->setOpacity(216);
    // Added before the layout, so that it lies beneath it. An opacity of 216 out of 255 lets a
    // little of the scene shine through.
    addChild(backdrop);
    loadLayout(this, "productionSoldierView02", window);
    setTitleName("");

    // A page is as wide as the window, whatever width the layout gave the list, so one turn moves
    // the table by exactly one window.
    m_pageSize = {window.width, m_listNode->getContentSize().height};
    m_listNode->setContentSize(m_pageSize);
    // Centred in the space that the top bar leaves: with a window 1136 high and a bar of 100 the y
    // is 518.
    m_containerNode->setPosition(window.width / 2, (window.height - getTopBarHei()) / 2);

    m_soldierIds = m_building.kinds();
    m_curPage = m_building.bestOf(m_soldierIds);
    checkShowPage();
    m_bar.setUp(m_building);
}

// The kind that the current quest asks for goes before the best one. If this building does not
// train it, the page chosen by `bestOf` stays.
void ProductionSoldiersView_New::checkShowPage()
{
    const auto wanted = std::ranges::find(m_soldierIds, QuestTraining::current().armyId);
    if (wanted != m_soldierIds.end())
        m_curPage = static_cast<int>(wanted - m_soldierIds.begin());
}

void ProductionSoldiersView_New::initUI()
{
    m_table = TableView::create(this, m_pageSize);
    m_table->setDirection(ScrollDirection::horizontal);
    m_table->setVerticalFillOrder(TableFillOrder::topDown);
    m_table->setTouchPriority(-1);
    m_table->setTouchEnabled(false); // the popup turns the pages itself
    m_table->setDelegate(this);
    m_listNode->addChild(m_table);
    // The pages have to exist before the table can be moved to the current one, and
    // `scrollEndCallBack` needs that page in place to fill the bar.
    m_table->reloadData();
    m_table->setContentOffset(offsetOfCurPage());
    scrollEndCallBack(0);

    m_leftBtn->setTouchPriority(-1);
    m_rightBtn->setTouchPriority(-1);
    setModelLayerOpacity(0);
}

// Puts a glow around the train button while a quest of this function type is under way for this
// kind of building.
void ProductionSoldiersView_New::addFunctionTips()
{
    if (!QuestController::getInstance()->getCurQuestIsDoing(QuestTraining::functionType, m_building.type()))
        return;
    const Size button = m_bar.m_trainBtn->getContentSize();
    if (Node* glow = CCCommonUtils::createGlowRect({0, 0, button.width, button.height}))
        m_bar.m_trainBtn->addChild(glow);
}

bool ProductionSoldiersView_New::adjustPadScreen()
{
    if (!PopupBaseView::adjustPadScreen())
        return false;
    // Added to the scale that the base class has left, so it has to come after the base's own
    // adjustment.
    m_containerNode->setScale(m_containerNode->getScale() + CCCommonUtils::adjustPadOffset(-0.2f));
    return true;
}

// Gives null for an unknown name and also for a disabled button, so the guide never points at
// something that can't be pressed.
Node* ProductionSoldiersView_New::getGuideNode(const std::string& name)
{
    Button* button = nullptr;
    if (name == "train")
        button = m_bar.m_trainBtn;
    else if (name == "imme")
        button = m_bar.m_immediateBtn;
    return button && button->isEnabled() ? button : nullptr;
}

void ProductionSoldiersView_New::setFortLimit(const std::string& text)
{
    m_maxFortNum->setString(text);
}

// Bindings

bool ProductionSoldiersView_New::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return m_bar.bind(bindMembers(this, target, name, node)
                          .MEMBERS(m_containerNode, m_ScrollContainerNode, m_listNode, m_pageNode, m_leftBtn,
                                   m_rightBtn, m_timeText, m_trainTimeText, m_maxFortNum));
}

ControlHandler ProductionSoldiersView_New::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onLeftOrRightBtnClick", &ProductionSoldiersView_New::onLeftOrRightBtnClick)
        .does("onImmediateBtnClick", &ProductionSoldiersView_New::onImmediateBtnClick)
        .does("onTrainBtnClick", &ProductionSoldiersView_New::onTrainBtnClick)
        .does("onClearCDClick", &ProductionSoldiersView_New::onClearCDClick);
}

// On and off the stage

void ProductionSoldiersView_New::onEnter()
{
    PopupBaseView::onEnter();
    UIComponent::getInstance()->showResourceBar(true);
    scheduleUpdate();
    if (isTurning()) // the page has stopped under the panel that lay above
    {
        // `onExit` drops the scheduled `scrollEndCallBack`, so after an interrupted turn the
        // arrows would stay disabled and the train buttons dead. The turn is finished here without
        // animation.
        m_table->setContentOffset(offsetOfCurPage());
        scrollEndCallBack(0);
    }
}

void ProductionSoldiersView_New::onExit()
{
    UIComponent::getInstance()->showResourceBar(false);
    unscheduleAllSelectors();
    PopupBaseView::onExit();
}

void ProductionSoldiersView_New::update(float /*seconds*/)
{
    if (m_bar.update(m_trainTimeText))
        PopupViewController::getInstance()->removeAllPopupView();
}

// Pages

int ProductionSoldiersView_New::numberOfCellsInTableView(TableView* /*table*/)
{
    return pageCount();
}

Size ProductionSoldiersView_New::cellSizeForTable(TableView* /*table*/)
{
    return m_pageSize;
}

TableViewCell* ProductionSoldiersView_New::tableCellAtIndex(TableView* table, int index)
{
    if (index >= pageCount())
        return nullptr;
    // A reused page still shows another kind, so it gets its new data before it is redrawn with a
    // fresh count. A new page receives the same data through `create`.
    auto* page = static_cast<ProductionSoldiersView_NewCell*>(table->dequeueCell());
    if (!page)
        return ProductionSoldiersView_NewCell::create(m_soldierIds[index], m_building.key, m_building.level,
                                                      this, index);
    page->setData(m_soldierIds[index], m_building.key, m_building.level, index);
    page->refresh(Recount::yes);
    return page;
}

// Null when the table holds no cell for that index at the moment, so callers have to check the
// result.
ProductionSoldiersView_NewCell* ProductionSoldiersView_New::pageAt(int index) const
{
    return static_cast<ProductionSoldiersView_NewCell*>(m_table->cellAtIndex(index));
}

ProductionSoldiersView_NewCell* ProductionSoldiersView_New::getCurShowCell() const
{
    return pageAt(m_curPage);
}

/** An arrow brings another page, and the bar still shows the price of the last one. */
bool ProductionSoldiersView_New::isTurning() const
{
    return !m_leftBtn->isEnabled();
}

// The table moves left as the page number grows: page 2 with a width of 640 lies at -1280.
Point ProductionSoldiersView_New::offsetOfCurPage() const
{
    return {static_cast<float>(-m_curPage) * m_pageSize.width, 0};
}

/** False at the ends. */
bool ProductionSoldiersView_New::turnPage(int step)
{
    if (m_curPage + step < 0 || m_curPage + step >= pageCount())
        return false;
    m_curPage += step;
    return true;
}

// The distance is positive for a drag to the left, which leads to the next page. With a width of
// 640 the drag has to exceed 160; a shorter one, or one past the ends, lets the page slide back to
// its place.
void ProductionSoldiersView_New::countPageByTouchDis(float distance)
{
    if (std::abs(distance) > m_pageSize.width / 4)
        turnPage(distance > 0 ? 1 : -1);
    m_table->setContentOffset(offsetOfCurPage(), true);
    scrollEndCallBack(0);
}

// Runs at the end of a turn by arrow and directly after a drag, on opening and on return to the
// stage. Enabling the left arrow is also what ends `isTurning`.
void ProductionSoldiersView_New::scrollEndCallBack(float /*seconds*/)
{
    m_leftBtn->setEnabled(true);
    m_rightBtn->setEnabled(true);
    initPageNode();
    showArrow();
    scrollEndUpteInfo();
    setCellsBtnEnabled();
}

void ProductionSoldiersView_New::scrollEndUpteInfo()
{
    ProductionSoldiersView_NewCell* page = getCurShowCell();
    if (!page || m_curPage >= pageCount())
        return;
    // The page is refreshed before the bar reads it, since the price and the time depend on the
    // page's new count.
    page->setData(m_soldierIds[m_curPage], m_building.key, m_building.level, m_curPage);
    page->refresh(Recount::yes);
    m_bar.setImeCostGold(page->getImeGold());
    m_bar.setTrainTime(page->getTrainTime());
}

// Neighbouring pages can be loaded too, and their buttons must not react while another page is in
// front.
void ProductionSoldiersView_New::setCellsBtnEnabled()
{
    for (int index = 0; index < pageCount(); ++index)
    {
        if (ProductionSoldiersView_NewCell* page = pageAt(index))
            page->setBtnsEnabled(index == m_curPage);
    }
}

void ProductionSoldiersView_New::initPageNode()
{
    if (pageCount() < 2)
        return;
    m_pageNode->removeAllChildren();
    const auto addDot = [this](const char* frame, int index)
    {
        // Centres the row on x = 0: five pages start at -(4 * 30) / 2 = -60 and end at 60.
        const int first = -(pageCount() - 1) * dotDistance / 2;
        Sprite* dot = CCLoadSprite::createSprite(frame);
        dot->setPosition(first + index * dotDistance, 0);
        m_pageNode->addChild(dot);
    };
    for (int index = 0; index < pageCount(); ++index)
        addDot("com1001_zhengbing02.png", index);
    // Laid over the plain dot of the current page, which is why it is added last.
    addDot("com1001_zhengbing01.png", m_curPage);
}

void ProductionSoldiersView_New::showArrow()
{
    m_leftBtn->setVisible(m_curPage > 0);
    m_rightBtn->setVisible(m_curPage < pageCount() - 1);
}

void ProductionSoldiersView_New::hideLeftRightBtns()
{
    m_leftBtn->setVisible(false);
    m_rightBtn->setVisible(false);
}

// Handlers

bool ProductionSoldiersView_New::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    const ProductionSoldiersView_NewCell* page = getCurShowCell();
    m_isDragging = false;
    // A touch that begins on the page's slider belongs to the slider until it ends, and the later
    // touch methods leave it alone.
    m_isSliderTouch = page && page->isTouchInsideSlider(touch);
    if (!m_isSliderTouch && isTouchInside(this, touch))
    {
        // The arrows are out of sight during the touch; `ccTouchEnded` shows them again, directly
        // or by way of `scrollEndCallBack`.
        hideLeftRightBtns();
        m_dragStart.reset();
    }
    return true;
}

void ProductionSoldiersView_New::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    if (m_isSliderTouch || !isTouchInside(m_listNode, touch))
        return;
    const float moved = touch->getLocation().x - touch->getStartLocation().x;
    // Small movements do not count as a drag, so that a tap with an unsteady finger does not shift
    // the page.
    if (std::abs(moved) <= byScreen(10, 24))
        return;
    m_isDragging = true;
    releaseUnder(touch, this);
    // Kept once for each drag, because `moved` is measured from the start of the touch. Adding it
    // to the current offset would count the same way again and again.
    if (!m_dragStart)
        m_dragStart = static_cast<int>(m_table->getContentOffset().x);
    // Keeps the table between its last page and 0. With three pages of 640, a drag of -700 from
    // -640 would give -1340 and is held at -1280.
    const float x = std::max(static_cast<float>(*m_dragStart) + moved, m_table->minContainerOffset().x);
    m_table->setContentOffset({std::min(x, 0.f), 0});
}

void ProductionSoldiersView_New::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (m_isSliderTouch)
        return;
    if (m_isDragging)
        countPageByTouchDis(touch->getStartLocation().x - touch->getLocation().x);
    else
        showArrow();
}

void ProductionSoldiersView_New::onLeftOrRightBtnClick(RefObject* sender, unsigned /*event*/)
{
    if (!turnPage(sender == m_leftBtn.getObject() ? -1 : 1))
        return;
    // The disabled arrows double as the sign that a turn is running: `isTurning` reads them, and
    // they prevent a second turn before the first has ended.
    m_leftBtn->setEnabled(false);
    m_rightBtn->setEnabled(false);
    m_table->setContentOffsetInDuration(offsetOfCurPage(), turnSeconds);
    // Slightly later than the animation, so that the table has come to rest when the page and the
    // bar are refreshed.
    scheduleOnce(&ProductionSoldiersView_New::scrollEndCallBack, turnSeconds + 0.05f);
}

void ProductionSoldiersView_New::onImmediateBtnClick(RefObject* sender, unsigned event)
{
    // `m_curPage` already names the new page during a turn, while the bar still has the old price.
    // A click in that time is ignored, so nobody orders at a price that was not shown.
    if (ProductionSoldiersView_NewCell* page = isTurning() ? nullptr : getCurShowCell())
        page->onImmediateBtnClick(sender, event);
}

void ProductionSoldiersView_New::onTrainBtnClick(RefObject* sender, unsigned event)
{
    if (ProductionSoldiersView_NewCell* page = isTurning() ? nullptr : getCurShowCell())
        page->onTrainBtnClick(sender, event);
}

// Unlike the two handlers above, this one also works while a page is turning.
void ProductionSoldiersView_New::onClearCDClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (ProductionSoldiersView_NewCell* page = getCurShowCell())
        page->ClearCD();
}
