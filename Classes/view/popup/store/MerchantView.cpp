/*
 * Fetches the merchant's offers and shows them as a list with a panel above it. Entering, a new
 * day or a refresh leads to getHotItems, whose answer goes through refreshTime to the panel and
 * then to refreshView, which reloads the rows. The offers themselves lie in ToolController, as
 * does the flag that a refresh is being animated. That flag is set before the request and blocks
 * further refreshes until enough rows have reported that they turned over, so each way out of a
 * refresh has to clear it through endRefreshAnimation.
 */
#include "view/popup/store/MerchantView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCMathUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/LogInData.h"
#include "Net/command/MerchantCommands.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Layer.h"
#include "model/EquipmentInfo.h"
#include "model/GlobalData.h"
#include "model/ServerDay.h"
#include "model/ServerTime.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/store/MerchantCell.h"
#include "view/popup/store/MerchantOffer.h"
#include "view/popup/store/StoreBuyConfirmDialog.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace
{
constexpr Size rowSize = {600, 185};

// What is remembered of the refreshes of the day
constexpr const char* lastCost = "merchante.fresh.cost";
constexpr const char* pricesAgreed = "merchante.fresh.show.flag"; // 0 to 2 times to another one
constexpr const char* dayOfFirst = "merchante.fresh.key";

// In the panel above the list
enum Tag
{
    nameTag = 1,
    iconTag = 2,
    countTag = 3,
    touchTag = 4,
    oldPriceTag = 5,
    currencyTag = 6,
    priceTag = 7,
    // This one and talkTag mark children that are added at run time; the other tags are looked up
    // and expected to be there.
    payingItemTag = 8,
    talkTag = 100
};

constexpr const char* merchantTips[] = {"104934", "104935", "104936", "104937",
                                        "104938", "104945", "104946", "104947"};

ToolController* tools()
{
    return ToolController::getInstance();
}

double nextDay()
{
    return GlobalData::shared()->nextDayTime;
}

// Does nothing when the panel has no child with this tag or the child is not a CCLabelQJ.
void setLabel(const Node* panel, int tag, const std::string& text)
{
    if (auto* label = dynamic_cast<CCLabelQJ*>(panel->getChildByTag(tag)))
        label->setString(text);
}
} // namespace

MerchantView* MerchantView::create()
{
    return createWith<MerchantView>(&MerchantView::init);
}

bool MerchantView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {11, 8}, {CCLoadSpriteType::goods});
    setTitleName("");
    const Node* root = loadLayout(this, "MerchantView");
    if (!root)
        return false;

    // The HD height comes to 592; elsewhere a window 960 high leaves 620. finishAnimation later
    // works out from this height how many rows are in view.
    const float height = isHD() ? 852 - 340 + 80 : Director::shared()->getWinSize().height - 340;
    m_infoList->setContentSize({m_infoList->getContentSize().width, height});
    LayerColor* ground = LayerColor::create({0, 0, 0, 255});
    ground->setPositionY(root->getPositionY() - 340);
    addChild(ground, -10);
    m_tableView = ListView::in(
        m_infoList, rowSize, [] { return tools()->m_merchantItems.size(); },
        [this](int index) { return cellOf(index); });
    m_tableView->setTouchPriority(1);
    m_tableView->stopAtTop(20);

    m_itemNode1->setVisible(false);
    m_lblInfo1->setString(localText("104950"));
    m_lblTitleRefresh->setString(localText("104932"));
    makeRoomForCaption();
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, newDay, &MerchantView::onNewDay, Missed::forget);
    observeOnStage(this, LogInData::renewed, &MerchantView::onDataRenewed);
    observeOnStage(this, leave, &MerchantView::closeView, Missed::forget);
    observeOnStage(this, MerchantCell::turnedOver, &MerchantView::finishAnimation, Missed::forget);
    return true;
}

/** A long one widens the button, and its texts stay in the middle. */
void MerchantView::makeRoomForCaption()
{
    // The caption may take the button's width less 200. On a button 250 wide a caption of 90 lacks
    // 40, so the button grows to 290 and the three parts move by 20, half of the growth.
    constexpr float margins = 200;
    const float caption = m_lblTitleRefresh->getShownSize().width;
    const Size& button = m_btnRefresh->getContentSize();
    const float missing = caption - (button.width - margins);
    if (missing <= 0)
        return;
    m_btnRefresh->setPreferredSize({caption + margins, button.height});
    for (Node* part : partsOf(m_lblTitleRefresh, m_sprRefresh, m_lblRefresh))
        part->moveBy(missing / 2, 0);
}

bool MerchantView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_timeNode, m_itemNode1, m_lblInfo1, m_timeLeftText, m_btnRefresh, m_lblRefresh,
                 m_sprRefresh, m_lblTitleRefresh, m_desNode, m_desName, m_desLabel, m_receiveGlow);
}

ControlHandler MerchantView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onRefreshClick", &MerchantView::onRefreshClick)
        .does("onTipClick", &MerchantView::onTipClick);
}

void MerchantView::onEnter()
{
    PopupBaseView::onEnter();
    // Coming back on the same day needs no request, just the timer that onExit has stopped.
    // Without a loaded list, or once the time is up, the offers are fetched anew.
    if (m_isLoaded && secondsUntil(m_leaveTime) > 0)
        schedule(&MerchantView::onTimer, 1);
    else
        getHotItems(false);
}

void MerchantView::onExit()
{
    // Off the stage the rows' notices are missed, so the count in finishAnimation could stay
    // short. The flag lies in ToolController and outlives this view, and left set it would block
    // the refresh button.
    endRefreshAnimation();
    unschedule(&MerchantView::onTimer);
    PopupBaseView::onExit();
}

// The offers

void MerchantView::getHotItems(bool refresh)
{
    // One request at a time: m_isRequesting is handed to the request below, and a second call
    // meanwhile is dropped.
    if (m_isRequesting)
        return;
    CommandBase* command = nullptr;
    if (refresh)
        command = new ToolMerchantRefreshCommand;
    else
        command = new ToolMerchantGetCommand;
    // Both flags must be set before the answer comes, because refreshView hands m_isRefreshAni to
    // the rows and finishAnimation counts while the controller's flag is set. The cost is stored
    // now, as the answer may bring a new one; resetRefreshTip compares the next price with it.
    if (m_isLoaded && refresh)
    {
        m_isRefreshAni = true;
        tools()->setMerchante_animation(true);
        UserDefaults::shared()->setInt(lastCost, m_refreshCost);
        UserDefaults::shared()->flush();
    }
    request(this, command)
        .waitOnScreen()
        .sets(m_isRequesting)
        .orElse(&MerchantView::offersLost)
        .then(&MerchantView::refreshTime);
}

/** The view shows what the controller still has, and the player may go on. */
void MerchantView::offersLost(RefObject* /*result*/)
{
    endRefreshAnimation();
    // refreshTime sets m_isLoaded, so the old value is put back afterwards. If the very first list
    // was lost, the next click on refresh or the next onEnter then still asks for it. The empty
    // dictionary brings no goldCost, and the known cost stays.
    const bool wasLoaded = m_isLoaded;
    refreshTime(ValueDict::create());
    m_isLoaded = wasLoaded;
}

void MerchantView::refreshTime(ValueDict* params)
{
    if (params->read("goldCost", m_refreshCost))
        showRefreshCost();
    // The day's end is fixed here for the countdown. onTimer(0) writes the time at once instead of
    // a second later. Off the stage nothing is scheduled, as onEnter does that when the view comes
    // back.
    m_leaveTime = nextDay();
    onTimer(0);
    if (isRunning())
        schedule(&MerchantView::onTimer, 1);
    // Must come before the choice below, since talk() hides this node again.
    m_timeNode->setVisible(true);
    constexpr int lastResource = 8;
    // A copy, so that the changed type stays out of the controller's data. Ids up to 8 are
    // resources, and id 0 means that there is no best offer and the merchant talks instead.
    MerchantToolInfo best = tools()->m_merchantBestItem;
    if (best.itemId <= lastResource) // whatever the server calls it
        best.type = MerchantToolInfo::resource;
    if (best.itemId != 0)
        showBestOffer(best);
    else
        talk();
    m_itemNode1->setVisible(true);
    m_isLoaded = true;
    refreshView();
}

void MerchantView::showRefreshCost()
{
    // A free refresh is written as the button's own title and the three separate parts disappear;
    // with a cost it is the other way round. A cost below 0 counts as free too.
    const bool isFree = m_refreshCost <= 0;
    setButtonTitle(m_btnRefresh, isFree ? localText("115062").c_str() : "", 0.9f, 0.75f, false);
    if (!isFree)
        m_lblRefresh->setString(CC_ITOA(m_refreshCost));
    CCCommonUtils::setNodeShow(!isFree, 3, static_cast<Node*>(m_lblRefresh),
                               static_cast<Node*>(m_lblTitleRefresh), static_cast<Node*>(m_sprRefresh));
}

void MerchantView::refreshView(RefObject* /*object*/)
{
    // The count starts again with the rows that are about to turn. m_keepsPlace is used up by this
    // one reload, so the next one starts at the top unless it is asked for again.
    m_finishCount = 0;
    if (std::exchange(m_keepsPlace, false))
        m_tableView->reloadInPlace();
    else
        m_tableView->reloadData();
    // Cleared after the reload, because cellOf reads it while the rows are filled. Rows that are
    // scrolled into view later then show their offer without turning.
    m_isRefreshAni = false;
    if (tools()->m_merchantItems.empty()) // no row will turn over
        endRefreshAnimation();
}

TableViewCell* MerchantView::cellOf(int index)
{
    auto* row = dynamic_cast<MerchantTabelCell*>(m_tableView->dequeueCell());
    if (!row)
        return MerchantTabelCell::create(index, m_infoList);
    row->setData(index, m_isRefreshAni);
    return row;
}

/** A row has turned over. When all that are in view have, the player may buy and refresh again. */
void MerchantView::finishAnimation(RefObject* /*object*/)
{
    // Rows also report when no refresh is running, and such notices must not count. Neither do
    // those that arrive while the answer is still awaited, as they belong to the old offers.
    if (!tools()->getMerchante_animation() || m_isRequesting)
        return;
    // A list 592 high with rows of 185 shows 3.2 of them, rounded up to 4. With just 3 offers the
    // smaller number counts, otherwise the fourth notice would be awaited in vain.
    const auto inView = static_cast<int>(std::ceil(m_infoList->getContentSize().height / rowSize.height));
    if (++m_finishCount >= std::min(inView, static_cast<int>(tools()->m_merchantItems.size())))
        endRefreshAnimation();
}

void MerchantView::endRefreshAnimation()
{
    tools()->setMerchante_animation(false);
    m_isRefreshAni = false;
    m_finishCount = 0;
}

void MerchantView::onNewDay(RefObject* /*unused*/)
{
    // Without these two values the new day's prices are judged afresh. dayOfFirst may stay, since
    // resetRefreshTip compares it with the day's end and sees by itself that it is old.
    UserDefaults::shared()->setInt(lastCost, 0);
    UserDefaults::shared()->setInt(pricesAgreed, 0);
    UserDefaults::shared()->flush();
    getHotItems(false);
}

/** They don't tell of his offers, which a lost refresh has replaced. Those that turn over are new. */
void MerchantView::onDataRenewed(RefObject* /*object*/)
{
    const bool isRefreshLost = LogInData::shared()->followLost("hot.item.refresh");
    if (!isRefreshLost || m_isRequesting || tools()->getMerchante_animation())
        return;
    // Set before the request, because refreshView uses it when the answer is there. A list that
    // was not loaded has no place to keep.
    m_keepsPlace = m_isLoaded;
    getHotItems(false);
}

void MerchantView::onTimer(float /*seconds*/)
{
    // Zero is still shown; the first negative value ends the day. An open purchase dialog closes,
    // the buy index goes back to 0 and the timer stops. The view itself stays until the notice to
    // leave arrives or a new day brings other offers.
    const int left = secondsUntil(m_leaveTime);
    if (left >= 0)
    {
        m_timeLeftText->setString(localText("102164") + ": " + CC_SECTOA(left));
        return;
    }
    PopupBaseView* top = PopupViewController::getInstance()->getCurrentPopupView();
    if (auto* dialog = dynamic_cast<StoreBuyConfirmDialog*>(top))
        dialog->closeSelf();
    tools()->m_merchantBuyIndex = 0;
    unschedule(&MerchantView::onTimer);
}

// Above the list: the best offer ...

void MerchantView::showBestOffer(const MerchantToolInfo& best)
{
    // Stops the wait started by tellNextTipLater. Otherwise refreshTip would run later for a text
    // whose scroll view is removed in the next step.
    m_itemNode1->stopAllActions();
    m_itemNode1->removeChildByTag(talkTag);
    // Makes visible again what talk() has hidden. The old price stays out until showBestPrice
    // finds one.
    for (Node* child : m_itemNode1->getChildren())
        child->setVisible(child->getTag() != oldPriceTag); // that of the offer before
    // The two methods below use several of these children without a check, so an incomplete panel
    // ends here.
    for (const int tag : {nameTag, iconTag, countTag, oldPriceTag, currencyTag, priceTag})
        if (!m_itemNode1->getChildByTag(tag))
            return;
    showBestPrice(best);
    showBestGoods(best);
}

void MerchantView::showBestPrice(const MerchantToolInfo& best)
{
    constexpr Point fromCurrency(10, -20);
    const bool hasPrice = best.price > 0;
    auto* currency = dynamic_cast<Sprite*>(m_itemNode1->getChildByTag(currencyTag));
    Node* price = m_itemNode1->getChildByTag(priceTag);
    price->setVisible(hasPrice);
    setLabel(m_itemNode1, countTag, " x" + CC_CMDITOA(best.itemNum));
    if (hasPrice && currency)
    {
        setLabel(m_itemNode1, priceTag, CC_CMDITOA(best.price));
        // Removed before the way of paying is known, so that the item of the offer before also
        // goes when this one costs a resource.
        m_itemNode1->removeChildByTag(payingItemTag);
        currency->setVisible(!isPaidWithItems(best));
        if (isPaidWithItems(best))
        {
            Node* item = createPayingItem(best.priceType);
            // Subtracting (10, -20) means 10 to the left and 20 up: a currency at (100, 30) puts
            // the item at (90, 50).
            item->setPosition(currency->getPosition() - fromCurrency);
            m_itemNode1->addChild(item, 0, payingItemTag);
        }
        else if (SpriteFrame* frame =
                     CCLoadSprite::getSF(CCCommonUtils::getResourceIconByType(best.priceType)))
            currency->setDisplayFrame(frame);
    }
    // Resources show no old price. showBestOffer has hidden it already, so it is enough to leave
    // here.
    if (best.type == MerchantToolInfo::resource)
        return;

    // The old price stands struck out below the new one.
    const int before = hasPrice ? usualMerchantPrice(best) : 0;
    Node* old = m_itemNode1->getChildByTag(oldPriceTag);
    auto* label = dynamic_cast<CCLabelQJ*>(old->getChildByTag(2));
    const bool isCheaper = before > 0 && label;
    old->setVisible(isCheaper);
    // With an old price below it the new one moves up to 52; alone it stands at 35.
    price->setPositionY(isCheaper ? 52 : 35);
    if (currency)
    {
        currency->setPositionX(186);
        currency->setScale(1);
    }
    if (!isCheaper)
        return;
    label->setString(CC_CMDITOA(before));
    // The line reaches 10 beyond the text: a price 97 wide gives a scale of 1, one 204 wide gives
    // 2.
    if (Node* line = old->getChildByTag(3))
        line->setScaleX((label->getShownSize().width + 10) / 107);
}

void MerchantView::showBestGoods(const MerchantToolInfo& best)
{
    Node* holder = m_itemNode1->getChildByTag(iconTag);
    // addMerchantPicture just adds to the holder, so the picture before must go first.
    holder->removeAllChildren();
    addMerchantPicture(holder, best, {.ground = 95, .resource = 75, .equipment = 90});
    std::string name;
    std::string description;
    if (best.type == MerchantToolInfo::resource)
    {
        name = CCCommonUtils::getResourceNameByType(best.itemId);
        description = name + " x" + CC_ITOA(best.itemNum);
    }
    else if (best.type == MerchantToolInfo::item)
    {
        ToolInfo& tool = tools()->getToolInfoById(best.itemId);
        name = tool.getName();
        description = localText(tool.des);
    }
    else
    {
        const EquipmentInfo& piece = EquipmentController::getInstance()->m_equipInfos[best.itemId];
        name = localText(piece.name);
        description = localText(piece.description);
    }
    setLabel(m_itemNode1, nameTag, name);
    // The description is filled in here but stays hidden until ccTouchEnded shows it after a touch
    // on the offer.
    m_desName->setString(name);
    m_desLabel->setString(description);
}

// ... or what the merchant has to say

void MerchantView::talk()
{
    m_desNode->setVisible(false);
    m_timeNode->setVisible(false);
    CCCommonUtils::setButtonTitle(m_btnRefresh, "");
    m_itemNode1->stopAllActions();
    m_itemNode1->removeChildByTag(talkTag);
    // Done before the scroll view is added, which would otherwise be hidden with the rest.
    for (Node* child : m_itemNode1->getChildren())
        child->setVisible(false);
    ScrollView* view = ScrollView::create({320, 140});
    view->setDirection(ScrollDirection::vertical);
    view->setPosition(0, 40);
    // Height 0 lets the text wrap at 320 and grow downwards as far as it needs; setTip then
    // measures it.
    m_tipLabel = CCLabelQJ::create("", 20, {320, 0}, HorizontalAlignment::left, VerticalAlignment::top);
    m_tipLabel->setAnchorPoint({0, 0});
    m_tipLabel->setColor({194, 158, 116});
    view->addChild(m_tipLabel);
    m_itemNode1->addChild(view, 0, talkTag);
    // The merchant starts with one of the first five texts.
    setTip(CCMathUtils::getRandomInt(0, 4));
    tellNextTipLater();
}

void MerchantView::setTip(int index)
{
    constexpr float roomForText = 120;
    m_tipIndex = index;
    m_tipLabel->setString(localText(merchantTips[index]));
    auto* view = dynamic_cast<ScrollView*>(m_itemNode1->getChildByTag(talkTag));
    if (!view)
        return;
    // A text 80 high fits into 120 and is put at 40, so that its top is at 120. One 200 high lies
    // at 0 in a content of 200, and the offset of -80 brings its top to 120 as well; the rest is
    // reached by scrolling.
    const float height = m_tipLabel->getShownSize().height;
    const bool scrolls = height > roomForText;
    m_tipLabel->setPositionY(scrolls ? 0 : roomForText - height);
    view->setTouchEnabled(scrolls);
    if (!scrolls)
        return;
    view->setContentSize({320, height});
    view->setContentOffset({0, roomForText - height});
}

/** From the second text on only the last three follow, never one twice in a row. */
void MerchantView::refreshTip()
{
    constexpr int first = 5;
    constexpr int last = 7;
    m_itemNode1->stopAllActions();
    int next = CCMathUtils::getRandomInt(first, last);
    if (m_tipIndex >= first)
    {
        // Draws from one number fewer and skips the text shown now: after 6, a 5 stays 5 and a 6
        // becomes 7. Both remaining texts are equally likely, and no second draw is needed.
        next = CCMathUtils::getRandomInt(first, last - 1);
        next += next >= m_tipIndex ? 1 : 0;
    }
    setTip(next);
    tellNextTipLater();
}

void MerchantView::tellNextTipLater()
{
    // One wait of 90 seconds, after which refreshTip starts the next. It runs on m_itemNode1, so
    // stopping that node's actions breaks the chain.
    m_itemNode1->runAction(
        Sequence::create(DelayTime::create(90), VoidCallback::create(this, &MerchantView::refreshTip)));
}

// Other offers for gold

/** What the player is asked first. */
void MerchantView::resetRefreshTip()
{
    m_refreshTipType = none;
    // Comes before the other questions: a refresh would take away the best offer while it can
    // still be bought.
    if (std::ranges::any_of(tools()->m_merchantItems, isBestMerchantOffer))
    {
        m_refreshTipType = bestIsOnSale;
        return;
    }
    const UserDefaults* defaults = UserDefaults::shared();
    // The text holds the end of the day on which the first refresh was agreed to. A later end now
    // means another day; a difference of up to 0.1 still counts as the same one.
    const std::string day = defaults->getText(dayOfFirst);
    if (day.empty())
        m_refreshTipType = firstOfDay;
    else if (secondsUntil(nextDay()) > 0 && nextDay() - realOf(day) > 0.1)
    {
        m_refreshTipType = firstOfDay;
        return;
    }
    // With no price agreed to, one that differs from the last paid asks: 100 after 50, for
    // example. After one agreement it must exceed the controller's limit, and after two this
    // question is not put again until the count is reset.
    const int agreed = defaults->getInt(pricesAgreed);
    if ((agreed == 0 && m_refreshCost != defaults->getInt(lastCost)) ||
        (agreed == 1 && m_refreshCost > tools()->getMerchanteCostTip()))
        m_refreshTipType = otherPrice;
}

void MerchantView::onRefreshClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (tools()->getMerchante_animation())
        return;
    resetRefreshTip();
    if (m_isRequesting)
        return;
    if (!m_isLoaded) // his first list was lost, and with it the price of another
        return getHotItems(false);
    // Losing a best offer is worth a question even when the refresh is free. The other two are
    // about the price and are left out at a cost of 0. The test given to the dialog fails once the
    // day or the cost differs from what it was opened with.
    const bool asks = m_refreshTipType == bestIsOnSale || (m_refreshTipType != none && m_refreshCost > 0);
    if (!asks)
        onOkRefresh();
    else
        YesNoDialog::showButtonAndGold(localText(m_refreshTipType == bestIsOnSale ? "104951" : "104939"),
                                       VoidCallback::create(this, &MerchantView::onOkRefresh),
                                       localText("104932"), m_refreshCost, "")
            ->about([view = CCSafeObject<MerchantView>(this), cost = m_refreshCost, day = nextDay()]
                    { return nextDay() == day && view->m_refreshCost == cost; });
}

void MerchantView::onOkRefresh()
{
    if (hasGold(m_refreshCost))
        getHotItems(true);
    UserDefaults* defaults = UserDefaults::shared();
    if (m_refreshTipType == firstOfDay)
    {
        // Storing this day's end settles the first question until the next day. The count of
        // agreed prices starts again at 0 with it.
        defaults->setText(dayOfFirst, CC_ITOA(nextDay()));
        defaults->setInt(pricesAgreed, 0);
    }
    else if (m_refreshTipType == otherPrice && m_refreshCost > 0) // nobody is asked about a free one
        defaults->setInt(pricesAgreed, defaults->getInt(pricesAgreed) + 1);
    defaults->flush();
    m_refreshTipType = none;
}

// Touches

bool MerchantView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A new touch closes the description wherever it begins. Touches on the list are refused here
    // and left to the rows.
    m_desNode->setVisible(false);
    return !isTouchInside(m_infoList, touch);
}

void MerchantView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // While the merchant talks this child is hidden, so the visibility tests keep the description
    // of an earlier offer from opening.
    Node* best = m_itemNode1->getChildByTag(touchTag);
    if (best && m_itemNode1->isVisible() && best->isVisible() && isTouchInside(best, touch))
        m_desNode->setVisible(true);
}

void MerchantView::onTipClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(TipsView::create(localText("104952"), static_cast<int>(HorizontalAlignment::center)));
}

// A row

MerchantTabelCell* MerchantTabelCell::create(int index, Node* touchArea)
{
    return createWith<MerchantTabelCell>(&MerchantTabelCell::init, index, touchArea);
}

bool MerchantTabelCell::init(int index, Node* touchArea)
{
    m_cell = MerchantCell::create(index, touchArea);
    addChild(m_cell);
    return true;
}

// Row 0 turns at once, row 1 after 0.3 seconds and row 3 after 0.9. Without animation the offer is
// shown directly and animationCallback is called by hand, since no animation will end.
void MerchantTabelCell::setData(int index, bool animate)
{
    // Neither setData() nor playAnimation() is told an index, so it has to be in place before
    // them.
    m_cell->setDataIndex(index);
    if (!animate)
    {
        m_cell->setData();
        m_cell->animationCallback();
    }
    else if (index < 1)
        playAnimation();
    else
        m_cell->runAction(Sequence::create(DelayTime::create(static_cast<float>(index) * 0.3f),
                                           VoidCallback::create(this, &MerchantTabelCell::playAnimation)));
}

void MerchantTabelCell::playAnimation()
{
    m_cell->playAnimation(true);
}
