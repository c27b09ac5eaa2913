/*
 * Shows the player's items as a grid of slots, one of four tabs at a time. A tab button goes
 * through selectTab to updateInfo, which marks the button and calls refreashData; that fills
 * m_shown with item ids from ToolController and reloads the table, whose slots read from it.
 * Notices about changed tools enter directly at refreashData. A tap on a filled slot leads to
 * UseBackpackItemView.
 */
#include "view/popup/items/BackpackView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/items/UseBackpackItemView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr int slotsInRow = 6;
constexpr Size slotSize{103, 110};
} // namespace

// A slot

BackpackCell* BackpackCell::create(int itemId)
{
    BackpackCell* cell = createWith<BackpackCell>(&BackpackCell::init);
    cell->setData(itemId);
    return cell;
}

// Builds the fixed parts once; setData then changes what they show, so a slot can be given another
// item.
bool BackpackCell::init()
{
    setContentSize({102, 102});
    m_frame = CCLoadSprite::createSprite("UI_dikuang.png");
    m_frame->setPosition(50, 50);
    addChild(m_frame);
    m_countBadge = Node::create();
    addChild(m_countBadge);
    Sprite* badge = CCLoadSprite::createSprite("Ui_shuzi_frame.png");
    badge->setPosition(87, 82);
    m_countBadge->addChild(badge);
    m_countLabel = CCLabelQJ::create("0", 20);
    m_countLabel->setAnchorPoint({0.5f, 0.5f});
    m_countLabel->setPosition(87, 85);
    m_countLabel->setColor({255, 255, 255});
    m_countBadge->addChild(m_countLabel);
    // The touch isn't swallowed, so the list can still scroll when the finger starts on a slot.
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

void BackpackCell::setData(int itemId)
{
    m_itemId = itemId;
    // The old icon goes before the test for an empty slot, or it would remain there.
    m_frame->removeAllChildren();
    m_countBadge->setVisible(itemId != noItem);
    if (itemId == noItem)
        return;
    // The number is centred at 87 in a slot 102 wide, which leaves 15 on its right; the limit
    // below is therefore 2 * 15 = 30.
    CCCommonUtils::createGoodsIcon(itemId, m_frame, {92, 92}, m_countLabel);
    // The next slot covers what stands out of this one.
    fitLabelWidth(m_countLabel, 2 * (getContentSize().width - m_countLabel->getPositionX()));
}

bool BackpackCell::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void BackpackCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragDistance = 30;
    // A vertical way of 30 or more is taken as scrolling. Sideways movement is caught by the test
    // that the finger still lies on the frame.
    if (movedY(touch) < dragDistance && m_itemId != noItem && isTouchInside(m_frame, touch))
        openItem();
}

void BackpackCell::openItem()
{
    // handOver gets the first chance; the popup opens only if it returns false.
    if (!UseBackpackItemView::handOver(m_itemId, true))
        PopupViewController::getInstance()->addPopupView(UseBackpackItemView::create(m_itemId), true);
}

// The bag

BackpackView* BackpackView::create(int /*storeType*/, int tab)
{
    return createWith<BackpackView>(&BackpackView::init, tab);
}

bool BackpackView::init(int tab)
{
    PopupBaseView::init();
    m_tab = tab;
    releaseSheetsWith(this, {}, {CCLoadSpriteType::goods});
    loadLayout(this, "BackpackView");
    setTitleName(localText("102160"));

    // Read before the background is stretched: the difference is what the list has to grow by, and
    // both the table and m_minimumSlots depend on its final height.
    const float height = m_buildBG->getContentSize().height;
    changeBGHeight(m_buildBG);
    growDownward(m_infoList, std::trunc(m_buildBG->getContentSize().height - height));

    CCCommonUtils::setButtonTitle(m_warBtn, localText("104902"));
    CCCommonUtils::setButtonTitle(m_spdBtn, localText("104903"));
    CCCommonUtils::setButtonTitle(m_resBtn, localText("104904"));
    CCCommonUtils::setButtonTitle(m_othBtn, localText("104905"));

    m_table = ListView::in(
        m_infoList, slotSize, [this] { return m_shown.size(); },
        [this](int i) { return m_table->cell<BackpackCell>(m_shown[i]); });
    m_table->setColumns(slotsInRow);
    m_table->setTouchPriority(3);
    // The fraction is cut off after multiplying by the columns, so a partly visible row counts in
    // part: a height of 800 gives 800 / 110 * 6 = 43.6, hence 43 slots.
    m_minimumSlots = static_cast<int>(m_infoList->getContentSize().height / slotSize.height * slotsInRow);
    updateInfo();
    observeOnStage(this, ToolController::refreshToolData, &BackpackView::refreashData);
    observeOnStage(this, ToolController::toolChange, &BackpackView::refreashData);
    return true;
}

BackpackView::~BackpackView()
{
    post("msg_popup_remove", "2");
}

bool BackpackView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_warBtn, m_spdBtn, m_resBtn, m_othBtn, m_titleLabel, m_msgLabel, m_infoList, m_buildBG);
}

ControlHandler BackpackView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickWarBtn", &BackpackView::onClickWarBtn)
        .does("onClickSpdBtn", &BackpackView::onClickSpdBtn)
        .does("onClickResBtn", &BackpackView::onClickResBtn)
        .does("onClickOthBtn", &BackpackView::onClickOthBtn);
}

// Showing always starts at the first tab. The visibility must be set before updateInfo, which does
// nothing while hidden. Hiding empties the table.
void BackpackView::showList(bool show)
{
    setVisible(show);
    if (show)
    {
        m_tab = war;
        updateInfo();
        return;
    }
    m_shown.clear();
    m_table->reloadData();
}

void BackpackView::updateInfo()
{
    if (!isVisible())
        return;
    // Counting up works only as long as the tab values are consecutive and the buttons stand in
    // the same order.
    int tab = war;
    for (Button* button :
         {m_warBtn.getObject(), m_spdBtn.getObject(), m_resBtn.getObject(), m_othBtn.getObject()})
    {
        if (button)
            button->setEnabled(tab != m_tab); // the disabled one is the selected one
        ++tab;
    }
    refreashData(nullptr);
}

// Rebuilds m_shown from the current tab, leaving out tools with a count of 0. A tab without a page
// gives an empty list.
void BackpackView::refreashData(RefObject* /*object*/)
{
    auto* tools = ToolController::getInstance();
    m_shown.clear();
    if (const auto page = tools->m_pageTools.find(m_tab); page != tools->m_pageTools.end())
        for (const int id : page->second)
            if (tools->getToolInfoById(id).getCNT() > 0)
                m_shown.push_back(id);
    const int listed = static_cast<int>(m_shown.size());
    m_table->setTouchEnabled(listed >= m_minimumSlots);
    // A short list is filled with empty slots and can't be scrolled: with a minimum of 43 and 10
    // items, m_shown grows to 44 entries, 34 of them empty.
    if (listed < m_minimumSlots)
        m_shown.resize(m_minimumSlots + 1, BackpackCell::noItem);
    m_table->reloadData();
}

// Choosing the current tab again is ignored, which saves a reload.
void BackpackView::selectTab(int tab)
{
    if (m_tab == tab)
        return;
    m_tab = tab;
    updateInfo();
}

void BackpackView::onClickWarBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    selectTab(war);
}

void BackpackView::onClickSpdBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    selectTab(speedUps);
}

void BackpackView::onClickResBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    selectTab(resources);
}

void BackpackView::onClickOthBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    selectTab(others);
}
