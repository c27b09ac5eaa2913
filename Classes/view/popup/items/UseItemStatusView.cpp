/*
 * Shows how long one kind of lasting effect still runs, above a list of items that can be used or
 * bought to get it. The view builds its rows from ToolController's list for m_kind and has two
 * layouts, with and without a time, which updateTime chooses between. Notices from ToolController
 * restart the ticks, rebuild the rows or take the waiting sign away. A row sends the use or the
 * purchase itself and then looks up the popup on top to show the wait, because a purchase may
 * already have replaced the row.
 */
#include "view/popup/items/UseItemStatusView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float panelMargin = 20; // above the list
constexpr float padPanelMargin = 10;

// Takes the node's position as its lower edge.
float topOf(const Node* list)
{
    return list->getPositionY() + list->getContentSize().height;
}

/** Null for an item that can be neither used nor bought. */
UseItemStatusCell* rowFor(const ValueDict* entry)
{
    // Comes before the id is read: this entry stands for no item, and its row is made with item 0.
    if (entry->has(UseItemStatusCell::customSkin))
        return UseItemStatusCell::create(0, UseItemStatusCell::customSkin);
    const int itemId = entry->getInt("id");
    ToolInfo& tool = toolOf(itemId);
    // A price of 0 with none held gives no row; a price of 50 with none held, or a price of 0 with
    // one held, does.
    return tool.price > 0 || tool.getCNT() >= 1 ? UseItemStatusCell::create(itemId, "") : nullptr;
}
} // namespace

// The view

UseItemStatusView* UseItemStatusView::create(int kind, const std::string& title,
                                             const std::string& description)
{
    return createWith<UseItemStatusView>(&UseItemStatusView::init, kind, title, description);
}

bool UseItemStatusView::init(int kind, const std::string& title, const std::string& description)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    m_kind = kind;
    loadSheets({504, 1000});
    loadLayout(this, "UseItemStatusView");
    if (isHD())
        setContentSize(Director::shared()->getWinSize());
    setTitleName(title);

    m_descriptionText->setString(description + " ");
    const int textHeight = getDescriptionHeight();
    // The text is placed by its middle, so half its height keeps the upper edge where it was. The
    // halving is in whole numbers: 61 gives 30.
    m_descriptionText->moveBy(0, -static_cast<float>(textHeight / 2));
    if (isHD())
        hangListBelowDescription(10);
    else
    {
        m_infoList->moveBy(0, -panelMargin);
        // The list gives up the height of the text. A list at 100 that is 500 high, with a text of
        // 60, moves to 80 and becomes 440 high; its top is then 520 and the panel goes to 540.
        setListHeight(std::trunc(m_infoList->getContentSize().height) - static_cast<float>(textHeight));
        m_viewBg2->setPositionY(topOf(m_infoList) + panelMargin);
    }
    m_scrollView = scrollIn(m_infoList);
    // Must be read after the list has been fitted to the text and before the first updateTime,
    // because both layouts derive the list's height from it.
    m_baseHeight = m_infoList->getContentSize().height;
    refeashData();

    m_barWidth = m_bar->getContentSize().width;
    m_barParticles = Node::create();
    addParticles(m_barParticles, "Loading_", 3);
    m_timeNode->addChild(m_barParticles);
    // Hidden at first, which makes the first showTimeLeft build the rows and note the end of the
    // effect.
    m_timeNode->setVisible(false);

    tickOnStage(this, &UseItemStatusView::updateTime);
    observeOnStage(this, ToolController::statusTimeChange, &UseItemStatusView::resetTime);
    observeOnStage(this, ToolController::toolChange, &UseItemStatusView::updateListView);
    observeOnStage(this, ToolController::refreshToolData, &UseItemStatusView::endWait);
    return true;
}

bool UseItemStatusView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_timeLabel, m_descriptionText, m_bar, m_timeNode, m_barRight, m_viewBg2);
}

void UseItemStatusView::onEnter()
{
    PopupBaseView::onEnter();
    // Picks the layout on entering instead of waiting for a tick.
    updateTime(0);
}

/** The last entry lies on top. */
void UseItemStatusView::refeashData()
{
    const float rowHeight = byScreen(160, 300);
    m_scrollView->getContainer()->removeAllChildren();
    // Serves both as the place of the next row and as the total height. On a phone three rows lie
    // at 0, 160 and 320, and the content is 480 high.
    m_contentHeight = 0;
    const CCSafeObject<ValueArray> entries = ToolController::getInstance()->m_statusItemLists[m_kind];
    for (ValueDict* entry : recordsOf(entries))
    {
        UseItemStatusCell* row = rowFor(entry);
        // The height has not grown yet, so a skipped item leaves no gap.
        if (!row)
            continue;
        row->setAnchorPoint({0.5f, 0.5f});
        row->setPosition(0, m_contentHeight);
        m_scrollView->addChild(row);
        m_contentHeight += rowHeight;
    }
    showFromTop(m_scrollView, m_contentHeight);
}

void UseItemStatusView::updateListView(RefObject* /*object*/)
{
    refeashData();
}

void UseItemStatusView::waitForUse()
{
    if (Node* sign = m_useWait.showOn(m_infoList))
        sign->setPosition(m_infoList->getContentSize().width / 2, m_infoList->getContentSize().height / 2);
}

void UseItemStatusView::endWait(RefObject* /*object*/)
{
    m_useWait.remove();
}

// The time

void UseItemStatusView::resetTime(RefObject* kind)
{
    // The notice names the kind that has changed; other kinds do not concern this view.
    if (numberIn(kind, -1) != m_kind)
        return;
    updateTime(0);
    // showNoTime stops the ticks, so a new effect has to start them again. This comes after
    // updateTime, which might otherwise cancel it at once; if there is still no time left, the
    // next tick stops them.
    schedule(&UseItemStatusView::updateTime, 1);
}

void UseItemStatusView::updateTime(float /*seconds*/)
{
    const auto& running = ToolController::getInstance()->m_statusItems;
    const auto status = running.find(m_kind);
    const bool isKnown = status != running.end() && status->second;
    const double end = isKnown ? status->second->getDouble("endTime") : 0;
    // The times are in milliseconds and the fraction is cut off: 90500 left gives 90 seconds,
    // while 900 left gives 0 and counts as ended.
    const int left = isKnown ? static_cast<int>((end - WorldController::getInstance()->getTime()) / 1000) : 0;
    // At least one second left implies that the entry was found, so status may be dereferenced
    // here. A missing or null entry gives 0 and takes the other branch.
    if (left >= 1)
        showTimeLeft(left, status->second->getDouble("startTime"), end);
    else
        showNoTime();
    // Has to come last: it reads whether the time is visible, which the branch above has just set,
    // and on tablets without a time it replaces the list's height and the panel's place.
    placeDescription();
}

void UseItemStatusView::showTimeLeft(int left, double startTime, double endTime)
{
    // At least 1, so that an effect which starts and ends within the same second does not divide
    // by zero.
    const int total = std::max(static_cast<int>((endTime - startTime) / 1000), 1);
    // With 900 of 3600 seconds left the share is 0.25. The cap keeps the bar within its width when
    // more is left than the whole span.
    const float share = std::min(static_cast<float>(left) / static_cast<float>(total), 1.f);
    // The right end belongs to a full bar. For an effect of one hour it shows during about the
    // first 36 seconds.
    m_barRight->setVisible(share > 0.99f);
    m_bar->setScaleX(share);
    m_timeLabel->setString(localText("105805", {CC_SECTOA(left)}));
    m_timeLabel->setVisible(true);

    const int end = static_cast<int>(endTime / 1000);
    // Rebuilding scrolls the list back to its top, so it is not done at each tick, but when a time
    // appears again or the effect has got another end.
    if (!m_timeNode->isVisible() || end != m_shownEnd)
    {
        m_shownEnd = end;
        refeashData();
    }
    // Undoes the taller list of the layout without a time. The comparison keeps later ticks from
    // scrolling the list back to its top.
    if (m_infoList->getContentSize().height != m_baseHeight)
    {
        setListHeight(m_baseHeight);
        fitScrollView();
        m_viewBg2->setPositionY(isHD() ? m_infoList->getPositionY() + padPanelMargin
                                       : topOf(m_infoList) + panelMargin);
    }
    // Set after the check above, which needs to know whether the time was visible before this
    // call.
    m_timeNode->setVisible(true);
    // Keeps the particles at the moving end of the bar: with a width of 400 and a share of 0.25
    // they stand 100 from its start.
    m_barParticles->setPositionX(m_bar->getPositionX() + m_barWidth * share);
}

void UseItemStatusView::showNoTime()
{
    constexpr float timeHeight = 60;
    m_timeLabel->setString(localText("105805", {CC_SECTOA(0)}));
    unschedule(&UseItemStatusView::updateTime);
    // Adds to the base height, not to the present one, so repeated calls do not add up: 440
    // becomes 500 and stays 500.
    setListHeight(m_baseHeight + timeHeight);
    fitScrollView();
    m_timeNode->setVisible(false);
    m_viewBg2->setPositionY(topOf(m_infoList) + panelMargin);
}

// Where things lie

int UseItemStatusView::getDescriptionHeight() const
{
    return static_cast<int>(m_descriptionText->getShownSize().height);
}

void UseItemStatusView::placeDescription()
{
    // Worked out afresh from the time's place, so it can run at each tick without drifting. With
    // the time at 400 and a text of 80, y is 360; on a phone the text goes to 330 below a visible
    // time and to 390 without one.
    const float y = m_timeNode->getPositionY() - static_cast<float>(getDescriptionHeight() / 2);
    if (m_timeNode->isVisible())
        return m_descriptionText->setPositionY(y - byScreen(30.f, 50.f));
    if (!isHD())
        return m_descriptionText->setPositionY(y + 30);
    m_descriptionText->setPositionY(y);
    // Changes the list's height, so the scroll view must be fitted afterwards.
    hangListBelowDescription(50);
    fitScrollView();
}

void UseItemStatusView::hangListBelowDescription(float gap)
{
    constexpr float halfOfPadHeight = 1024;
    m_viewBg2->setPositionY(m_descriptionText->getPositionY() -
                            static_cast<float>(getDescriptionHeight() / 2) - gap);
    m_infoList->setPositionY(m_viewBg2->getPositionY() - padPanelMargin);
    // Here the list hangs down from its position and ends at -1024. A description at 600 that is
    // 100 high, with a gap of 10, puts the panel at 540 and the list at 530, which makes it 1554
    // high.
    setListHeight(std::trunc(m_infoList->getPositionY() + halfOfPadHeight));
}

void UseItemStatusView::setListHeight(float height)
{
    m_infoList->setContentSize({m_infoList->getContentSize().width, height});
}

void UseItemStatusView::fitScrollView()
{
    // Must follow a change of the list's height, which does not reach the scroll view by itself.
    // It also loses the player's place in the list.
    m_scrollView->setViewSize(m_infoList->getContentSize());
    showFromTop(m_scrollView, m_contentHeight);
}

// A row

UseItemStatusCell* UseItemStatusCell::create(int itemId, const std::string& text)
{
    return createWith<UseItemStatusCell>(&UseItemStatusCell::init, itemId, text);
}

bool UseItemStatusCell::init(int itemId, const std::string& text)
{
    loadLayout("UseItemStatusCell");
    setData(itemId, text);
    return true;
}

ControlHandler UseItemStatusCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickUseBtn", &UseItemStatusCell::onClickUseBtn)
        .does("onClickBuyBtn", &UseItemStatusCell::onClickBuyBtn);
}

void UseItemStatusCell::setData(int itemId, const std::string& text)
{
    reset(itemId);
    // Item 0 with another text shows neither an item nor the removal of the skin.
    m_removesSkin = itemId == 0 && text == customSkin;
    if (m_removesSkin)
        showSkinRemoval();
    else if (itemId != 0)
        showItem(byScreen(92, 180));
}

void UseItemStatusCell::showSkinRemoval()
{
    m_nameLabel->setString(localText("101458"));
    m_desLabel->setString(localText("101460"));
    m_numLabel->setString("");
    showUseButton(true);
    CCCommonUtils::setButtonTitle(m_useBtn, localText("108532"));
    showBuyArea(false);
    Sprite* icon = CCLoadSprite::createSprite("uncityskin_icon.png");
    if (isHD())
        icon->setScale(2);
    m_picNode->addChild(icon);
}

void UseItemStatusCell::onClickUseBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // An earlier click on the buy button may have left this true, which would let the item replace
    // a running effect without a question.
    m_wasAsked = false;
    if (m_removesSkin)
        YesNoDialog::show(localText("101459"), VoidCallback::create(this, &UseItemStatusCell::sureToCancel));
    else
        onUseTool();
}

void UseItemStatusCell::onUseTool()
{
    const bool isSent = ToolController::getInstance()->useTool(m_itemId, 1, true, m_wasAsked, m_wasAsked);
    // Asks for the popup on top because this row may have left the list by now. The cast gives
    // null when another popup is there, and then no wait is shown.
    auto* view = dynamic_cast<UseItemStatusView*>(PopupViewController::getInstance()->getCurrentPopupView());
    if (isSent && view)
        view->waitForUse();
}

void UseItemStatusCell::sureToCancel()
{
    ToolController::getInstance()->cancelCustomSkin();
    UIComponent::getInstance()->onPopupReturnClick(nullptr, 0);
}

void UseItemStatusCell::onClickBuyBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    choose();
    VoidCallback* buy = VoidCallback::create(this, &UseItemStatusCell::onYes);
    // For a status item checkUseStateTool gets the callback and the price; true is taken to mean
    // that it puts the question itself, so askToBuy would ask a second time.
    m_wasAsked = toolOf(m_itemId).type == ToolInfo::status &&
                 ToolController::getInstance()->checkUseStateTool(m_itemId, buy, getPrice());
    if (!m_wasAsked)
        askToBuy(buy);
}

void UseItemStatusCell::onYes()
{
    // The rows may have been rebuilt while the question was open. The purchase goes ahead all the
    // same, but a row off the stage shows no sign.
    if (isRunning())
        m_waitInterface.showOn(m_buyBtn);
    buyToUse(1, "UseItemStatusView");
}

/** The purchase has made the rows anew; this one lives on in its callback. */
void UseItemStatusCell::onBought(int /*itemId*/, int /*count*/)
{
    // m_wasAsked still holds what onClickBuyBtn set, so the answer given before the purchase also
    // counts for the use.
    onUseTool();
}
