/*
 * Shows the levels of one exchange event as a list whose rows unfold one at a time, with the
 * player's stock of the goods and the buttons for new offers, the store and help. Rows and window
 * talk through notices: a row reports a tap or the start of an exchange, the controller reports
 * the result, and the window tells the rows when the spinning is over. Two busy flags lock the
 * buttons and the rows from the start of a request until that end. Levels, offers and prices stay
 * in ActivityController and are looked up again when they are needed.
 */
#include "view/popup/events/ActivityExcNewView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/LogInData.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "model/GlobalData.h"
#include "model/ToolInfo.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/events/ActivityExcNewCell.h"
#include "view/popup/events/EventParts.h"
#include "view/popup/events/SpinningIcon.h"
#include "view/popup/store/StoreView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
/** The script pack's words for the event, or the game's own. */
std::string wordsFor(ActivityEventObj* event, std::string (LuaController::*scripted)(const std::string&),
                     const char* textId)
{
    LuaController* scripts = LuaController::getInstance();
    // The scripted getter comes as a pointer to member, so one function serves the button, the
    // labels, the tips and the question; textId is looked up only when the scripts are not valid
    // for this event.
    return scripts->checkActLuaValid(event) ? (scripts->*scripted)(event->id) : localText(textId);
}

/** Null when the event's offers are not drawn anew. */
const Act2RefrshInfo* refreshOf(const std::string& eventId)
{
    // The result points into the controller's map, so callers fetch it anew and do not keep it
    // over a dialog or a reply.
    const auto& refreshes = ActivityController::getInstance()->m_exchangeRefreshInfos;
    const auto found = refreshes.find(eventId);
    return found == refreshes.end() ? nullptr : &found->second;
}

int priceOf(const Act2RefrshInfo& refresh)
{
    // With freeNum 3, the counts 0, 1 and 2 cost nothing, and from 3 on the price is refreshCost.
    return refresh.refreshCount < refresh.freeNum ? 0 : refresh.refreshCost;
}

/** Until the last of the pieces has come to rest. */
float spinTime(size_t pieces)
{
    // Without the test, an offer with no pieces would wrap around in size_t and give a huge delay.
    const size_t before = pieces > 0 ? pieces - 1 : 0;
    // Reckons one step between the starts of two neighbours: the last of four starts after 3 *
    // step and then needs its own turns.
    return static_cast<float>(before) * ActivityExcNewCellCell::step +
           ActivityExcNewCellCell::turns * SpinningIcon::turnTime;
}
} // namespace

ActivityExcNewView* ActivityExcNewView::create(ActivityEventObj* event)
{
    return createWith<ActivityExcNewView>(&ActivityExcNewView::init, event);
}

// The order matters: the event is stored before its id or name is read, the layout is loaded
// before its nodes are used, and the list exists before showData reloads it.
bool ActivityExcNewView::init(ActivityEventObj* event)
{
    PopupBaseView::init();
    m_event = event;
    setIsHDPanel(true);
    setContentSize(Director::shared()->getWinSize());
    useSheets(this, {500, 502});
    CCBLoadFile("ActivityExcNewView", this, this);
    addFrame();
    setTexts();
    // Rows count from 0 but levels from 1, hence i + 1. As no level is 0, an m_expanded of 0
    // unfolds no row.
    m_list = ListView::in(
        m_listNode, {540, ActivityExcNewCell::height}, [this] { return levels(); },
        [this](int i)
        { return m_list->cell<ActivityExcNewCell>(m_event, i + 1, i + 1 == m_expanded, m_listNode); });
    m_list->setCellSizes(
        [this](int i)
        {
            // Must agree with the flag that the cell gets above, or an unfolded row would not have
            // the room it needs.
            const float below = i + 1 == m_expanded ? ActivityExcNewCell::unfolded : 0;
            return Size(540, ActivityExcNewCell::height + below);
        });
    m_list->onScroll([this] { stopAtEnds(); });
    // With levels at hand the window fills at once. Otherwise it asks for them and keeps the
    // buttons locked until exchangeDataCame calls showData, which unlocks them.
    if (levels() > 0)
    {
        beginExchangeDay(m_event->id);
        showData(nullptr);
    }
    else
    {
        ActivityController::getInstance()->startGetAct6Data();
        setButtonsEnabled(false);
    }
    observe();
    touchesOnStage(this, 1, Swallow::no);
    tickOnStage(this, &ActivityExcNewView::onEnterFrame);
    return true;
}

/** From two pieces, each edge closed by one that ends at the corner. */
void ActivityExcNewView::addFrame()
{
    constexpr float halfWidth = 270;
    constexpr float halfHeight = 240;
    // A batch draws from one texture, so both frame pictures must lie on the sheet that holds
    // activity1_7.png.
    SpriteBatch* frame =
        SpriteBatch::createWithTexture(CCLoadSprite::loadResource("activity1_7.png")->getTexture());
    m_bgNode->addChild(frame);
    const auto add =
        [frame](const char* picture, const Point& anchor, float x, float y, bool flipX, bool flipY)
    {
        Sprite* piece = CCLoadSprite::createSprite(picture);
        piece->setAnchorPoint(anchor);
        piece->setPosition(x, y);
        piece->setFlipX(flipX);
        piece->setFlipY(flipY);
        frame->addChild(piece);
    };
    const auto addLevel = [&](float anchor, float x)
    {
        add("activity1_7.png", {anchor, 0.5f}, x, halfHeight, false, false);
        add("activity1_7.png", {anchor, 0.5f}, x, -halfHeight, false, true);
    };
    const auto addUpright = [&](float anchor, float y)
    {
        add("activity1_6.png", {0.5f, anchor}, -halfWidth, y, false, false);
        add("activity1_6.png", {0.5f, anchor}, halfWidth, y, true, false);
    };
    // Pieces anchored at their left end stand at -270, -214 and so on to 178; the next, 234, would
    // be past 213. The last one is anchored at its right end instead, so it fills the rest without
    // passing the corner at 270.
    for (int x = -270; x <= 213; x += 56)
        addLevel(0, static_cast<float>(x));
    addLevel(1, halfWidth);
    // The same upwards: from -240 to 145 in steps of 55, then one anchored at its top that ends at
    // 240.
    for (int y = -240; y <= 184; y += 55)
        addUpright(0, static_cast<float>(y));
    addUpright(1, halfHeight);
}

void ActivityExcNewView::setTexts()
{
    CCCommonUtils::setButtonTitle(m_buyBtn, wordsFor(m_event, &LuaController::getBuyBtnLabel, "137491"));
    m_titleLabel->setString(m_event->name);
    m_rewardLabel->setString(localText("102139"));
    m_collectLabel->setString(wordsFor(m_event, &LuaController::getCollectLabel, "137497"));
    m_refreshLabel->setString(localText("104932"));
}

void ActivityExcNewView::observe()
{
    // Both the good and the bad outcome of a request must be listed, or the busy flag that waits
    // for it would stay set.
    const std::pair<const char*, NoticeHandler> notices[] = {
        {ActivityController::exchangeDataCame, &ActivityExcNewView::showData},
        {ActivityController::exchanged, &ActivityExcNewView::exchanged},
        {ActivityController::exchangeFailed, &ActivityExcNewView::exchangeFailed},
        {ActivityController::exchangeRefreshed, &ActivityExcNewView::refreshed},
        {ActivityController::exchangeRefreshFailed, &ActivityExcNewView::refreshFailed},
        {headTouched, &ActivityExcNewView::onGetTouchHeadMsg},
        {bodyTouched, &ActivityExcNewView::onGetTouchBodyMsg},
        {startExchange, &ActivityExcNewView::exchangeStarts},
        {LogInData::renewed, &ActivityExcNewView::onDataRenewed},
    };
    for (const auto& [notice, handler] : notices)
        observeOnStage(this, notice, handler);
}

bool ActivityExcNewView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_iconMainNode, m_labelMainNode, m_bgNode, m_titleLabel, m_rewardLabel, m_collectLabel,
                 m_buyBtn, m_refreshBtn, m_listNode, m_touchNode, m_refreshLabel, m_goldLabel);
}

ControlHandler ActivityExcNewView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickCloseBtn", &ActivityExcNewView::onClickCloseBtn)
        .does("onClickRefreshBtn", &ActivityExcNewView::onClickRefreshBtn)
        .does("onClickBuyBtn", &ActivityExcNewView::onClickBuyBtn)
        .does("onClickTipBtn", &ActivityExcNewView::onClickTipBtn);
}

void ActivityExcNewView::onExit()
{
    m_isExchanging = m_isRefreshing = false; // a covered view does not hear the reply
    // Goes with the flags: were only they cleared, the buttons would still be locked when the view
    // comes back.
    setButtonsEnabled(true);
    PopupBaseView::onExit();
}

// What there is to see

int ActivityExcNewView::levels() const
{
    const auto& events = ActivityController::getInstance()->m_exchangeLevels;
    // An event for which the controller holds nothing counts as having 0 levels, which the other
    // methods take as a sign that its data has yet to come.
    const auto found = events.find(m_event->id);
    return found == events.end() ? 0 : static_cast<int>(found->second.size());
}

/** They have no offers, and the former ones are gone. */
void ActivityExcNewView::onDataRenewed(RefObject* /*unused*/)
{
    // Levels that are still there need no new request. Without them the event itself may be over,
    // and then the window closes; if it is not, the buttons are locked until showData runs, as in
    // init.
    if (levels() > 0)
        return;
    if (!ActivityController::getInstance()->isHasAct(m_event->id))
        return close();
    setButtonsEnabled(false);
    ActivityController::getInstance()->startGetAct6Data();
}

void ActivityExcNewView::showData(RefObject* /*unused*/)
{
    // Data may come while an exchange or a refresh is under way, so the buttons are not simply
    // switched on.
    setButtonsEnabled(!isBusy());
    refreshTopIcons();
    refreshTabView();
    refreshRefBtn();
}

/** The goods that the player collects, and how many he has. */
void ActivityExcNewView::refreshTopIcons()
{
    constexpr float width = 450;
    m_iconMainNode->removeAllChildren();
    m_labelMainNode->removeAllChildren();
    // Looked up after both rows are emptied, so an event without refresh data keeps no old icons.
    const Act2RefrshInfo* refresh = refreshOf(m_event->id);
    if (!refresh)
        return;
    const size_t count = refresh->exchangeIds.size();
    // Spreads the goods over the whole width: 4 ids give a step of 150 and stand at 0, 150, 300
    // and 450. A single one stays at 0, and the test keeps the divisor from being 0.
    const float step = count > 1 ? width / static_cast<float>(count - 1) : 0;
    float x = 0;
    for (const std::string& id : refresh->exchangeIds)
    {
        Node* icon = Node::create();
        ActivityController::getInstance()->createGoodsIcon(icon, id, 40);
        icon->setPosition(x, 0);
        m_iconMainNode->addChild(icon);

        const int owned = toolOf(wholeOf(id)).getCNT();
        CCLabelQJ* label = CCLabelQJ::create("x" + std::to_string(owned), 20);
        label->setAnchorPoint({0, 0.5f});
        label->setColor({255, 234, 214});
        label->setPosition(x, 0);
        m_labelMainNode->addChild(label);
        x += step;
    }
}

void ActivityExcNewView::refreshTabView()
{
    m_list->reloadInPlace();
}

/** The list is never pulled beyond its ends. */
void ActivityExcNewView::stopAtEnds()
{
    const Point offset = m_list->getContentOffset();
    // The lower bound is applied last, so it wins if the two bounds cross, as they can when the
    // content is shorter than the view.
    const float y =
        std::max(std::min(offset.y, m_list->maxContainerOffset().y), m_list->minContainerOffset().y);
    // Set only when it was out of bounds, since this runs from the scroll callback and setting the
    // offset may scroll again.
    if (y != offset.y)
        m_list->setContentOffset({0, y});
}

void ActivityExcNewView::refreshRefBtn()
{
    const Act2RefrshInfo* refresh = refreshOf(m_event->id);
    // With nothing to price, the former figure stays.
    if (!refresh || levels() == 0)
        return;
    m_goldLabel->setString(CC_ITOA(priceOf(*refresh)));
}

void ActivityExcNewView::onEnterFrame(float /*seconds*/)
{
    if (levels() == 0)
        return;
    // The day is begun before the price is read, so a count that changes with the new day shows in
    // the same tick.
    beginExchangeDay(m_event->id);
    refreshRefBtn();
}

void ActivityExcNewView::setButtonsEnabled(bool enabled)
{
    m_buyBtn->setEnabled(enabled);
    m_refreshBtn->setEnabled(enabled);
}

void ActivityExcNewView::expand(int level)
{
    // The heights of the rows depend on m_expanded, so it changes before the list reloads.
    m_expanded = level;
    refreshTabView();
}

// Rows and replies

void ActivityExcNewView::onGetTouchHeadMsg(RefObject* level)
{
    if (isBusy())
        return;
    // While a row is unfolded, a tap on whichever head only folds it, and opening another takes a
    // second tap. So no more than one row is unfolded, on which the sum below relies.
    if (m_expanded != 0)
        return expand(0);
    expand(numberIn(level));
    // All of it comes into view.
    const float bottom =
        static_cast<float>(m_expanded) * ActivityExcNewCell::height + ActivityExcNewCell::unfolded;
    // The row's bottom is measured from the top of the content, and view + offset - lowest is how
    // far down the window reaches. With a view of 600 and the offset at lowest, that is 600; a row
    // ending at 700 then moves the offset to lowest + 100.
    const float view = m_list->getViewSize().height;
    const float lowest = m_list->minContainerOffset().y;
    if (bottom > view + m_list->getContentOffset().y - lowest)
        m_list->setContentOffset({0, bottom - view + lowest});
}

void ActivityExcNewView::onGetTouchBodyMsg(RefObject* /*unused*/)
{
    // The second test spares a reload when no row is open.
    if (!isBusy() && m_expanded != 0)
        expand(0);
}

void ActivityExcNewView::exchangeStarts(RefObject* /*unused*/)
{
    // Raised by the row's notice and not by the reply, so taps in the time between are already
    // ignored.
    m_isExchanging = true;
    setButtonsEnabled(false);
    expand(0);
}

void ActivityExcNewView::exchanged(RefObject* level)
{
    // Kept in a member because the delayed exchangeEnds receives nothing but the elapsed time.
    m_exchangedLevel = numberIn(level);
    const size_t pieces = offerOf(m_event->id, m_exchangedLevel).costIds.size();
    // The rows hear endExchange only after the flight of the reward and the last spin, that is 2.5
    // seconds plus spinTime.
    scheduleOnce(&ActivityExcNewView::exchangeEnds, pauseBeforeSpin + spinTime(pieces));
}

void ActivityExcNewView::exchangeEnds(float /*seconds*/)
{
    // Falls before endExchange is posted, so whoever handles that notice finds the window free
    // again.
    m_isExchanging = false;
    setButtonsEnabled(true);
    refreshTopIcons();
    post(endExchange, m_exchangedLevel);
}

void ActivityExcNewView::exchangeFailed(RefObject* /*unused*/)
{
    // No animation follows a failure, so the lock opens at once and endExchange is not posted.
    m_isExchanging = false;
    setButtonsEnabled(true);
}

void ActivityExcNewView::refreshed(RefObject* /*unused*/)
{
    // Level 1 stands for all rows here: the time fits as long as no level has more pieces than the
    // first.
    scheduleOnce(&ActivityExcNewView::refreshEnds, spinTime(offerOf(m_event->id, 1).costIds.size()));
}

void ActivityExcNewView::refreshEnds(float /*seconds*/)
{
    m_isRefreshing = false;
    setButtonsEnabled(true);
    refreshTopIcons();
    refreshRefBtn();
    post(endRefresh);
}

void ActivityExcNewView::refreshFailed(RefObject* /*unused*/)
{
    m_isRefreshing = false;
    setButtonsEnabled(true);
}

// What the player does

void ActivityExcNewView::onClickRefreshBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    const Act2RefrshInfo* info = refreshOf(m_event->id);
    if (isBusy() || !info || levels() == 0)
        return;
    // With freeNum 3, the counts 0 to 2 draw for nothing, 3 asks before the first paid draw, and
    // from 4 on the gold is spent without a question.
    if (info->refreshCount < info->freeNum)
        refresh(0);
    else if (info->refreshCount == info->freeNum)
        YesNoDialog::show(wordsFor(m_event, &LuaController::getActRefTip, "137496"),
                          VoidCallback::create(this, &ActivityExcNewView::confirmFun));
    else
        confirmFun();
}

void ActivityExcNewView::confirmFun()
{
    const Act2RefrshInfo* info = refreshOf(m_event->id);
    // Tested again, since the question may have stood open for a while and the data may be gone by
    // now.
    if (!info)
        return;
    const int price = priceOf(*info); // midnight may have made it free
    if (player().gold < price)
    {
        // The popups go first, or what gotoPayTips opens could be swept away with them. No member
        // of this view is used after that.
        PopupViewController::getInstance()->removeAllPopupView();
        YesNoDialog::gotoPayTips();
        return;
    }
    refresh(price);
}

void ActivityExcNewView::refresh(int gold)
{
    // The lock comes before the request is sent; refreshEnds, refreshFailed or onExit opens it
    // again.
    m_isRefreshing = true;
    setButtonsEnabled(false);
    expand(0);
    ActivityController::getInstance()->startAct6Refresh(m_event->id, gold);
    if (gold == 0)
        return;
    // The gold is lowered here and not on the reply, and the notice lets its displays follow. A
    // free draw changes nothing, hence the return before.
    player().gold -= gold;
    post(ResourceInfo::resourcesUpdate);
}

void ActivityExcNewView::onClickBuyBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    PopupViewController::getInstance()->removeAllPopupView();
    // Made and opened after the popups are cleared, or the store would be closed along with them.
    StoreView* store = StoreView::create(StoreView::bagIfFilled, StoreView::warItems);
    store->onClickStoreBtn(nullptr, 0);
    openPanel(store);
}

void ActivityExcNewView::onClickTipBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    const std::string text = wordsFor(m_event, &LuaController::getActTips, "137493") + "\n \n";
    openPopup(TipsView::create(text, 0));
}

void ActivityExcNewView::close()
{
    closeSelf();
}

void ActivityExcNewView::onClickCloseBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    close();
}

bool ActivityExcNewView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Claims every touch, because ccTouchEnded decides and comes only for claimed ones. As the
    // view does not swallow it, the list can use the same touch.
    return true;
}

void ActivityExcNewView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float tapDistance = 10;
    // A way of 10 or more counts as a scroll and neither closes nor folds.
    if (movedDistance(touch) >= tapDistance)
        return;
    // Three zones: outside m_touchNode a tap closes the window, between that node and the list it
    // folds the open row, and inside the list nothing happens here, as the rows send their own
    // notices.
    if (!isTouchInside(m_touchNode, touch))
        close();
    else if (!isTouchInside(m_listNode, touch))
        onGetTouchBodyMsg(nullptr);
}
