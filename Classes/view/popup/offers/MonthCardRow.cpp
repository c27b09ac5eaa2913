/*
 * Draws the rows of the month card list and answers their taps. Both kinds of row go through
 * load(), which binds the layout's labels, and showRewards(), which turns the daily rewards into
 * icons, amounts and totals, so load() has to come first. A row keeps the card's id and looks up
 * the record or the store pack anew when it needs one. One kind claims the day's reward and counts
 * down to the next day, the other sells the card. When a card changes sides, the row posts
 * MonthCardView::refresh and the view builds its rows again.
 */
#include "view/popup/offers/MonthCardRow.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/command/OfferCommands.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/PayController.h"
#include "controller/RewardController.h"
#include "controller/SceneController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/MonthCardInfo.h"
#include "model/ServerTime.h"
#include "model/ToolInfo.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/offers/MonthCardView.h"
#include "view/popup/offers/PackOffer.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/QualityGround.h"
#include "view/shapes/Request.h"

#include <algorithm>

namespace
{
constexpr int daysOfCard = 30;

// Multiplies a daily amount by the days of a card: a text that reads as 100 gives "x3000".
// showRewards() hands in the whole "amount name" text, so the amount has to stay in front of the
// name.
std::string inAll(const std::string& daily)
{
    return "x" + std::to_string(daysOfCard * wholeOf(daily));
}
} // namespace

void showMonthCardSign()
{
    // Without a city scene there is no sign to update, and the call does nothing.
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
        city->updateMonthCardState();
}

// What both have

MonthCardRow::MonthCardRow() = default;
MonthCardRow::~MonthCardRow() = default;

// The id is stored before anything else because card() searches by it, and the labels can be used
// only after loadLayout() has bound them. The touch handler swallows what ccTouchBegan() accepts.
void MonthCardRow::load(const char* layout, const std::string& cardId)
{
    m_cardId = cardId;
    loadLayout(this, layout);
    m_lblTitle1->setString(localText("101281"));
    m_lblTitle1->setMaxScaleXByWidth(byScreen(550, 1100));
    touchesOnStage(this, 1, Swallow::yes);
}

// Searches on every call instead of keeping a pointer, so a row does not hold on to a record that
// has since been replaced. A failed search adds no empty record.
MonthCardInfo* MonthCardRow::card() const
{
    auto& cards = GlobalData::shared()->monthCards;
    const auto found = cards.find(m_cardId);
    return found == cards.end() ? nullptr : &found->second;
}

// Rewards are sorted into resource and item by their type, not by their place in the list, so the
// total text gets them in a fixed order whichever comes first.
void MonthCardRow::showRewards(const char* totalText)
{
    const MonthCardInfo* info = card();
    if (!info)
        return;
    std::string resource, item;
    const ValueArray* rewards = info->reward;
    // The label and icon arrays have two places, so a list of three rewards is cut to two. A
    // missing list counts as empty.
    const int count = rewards ? std::min(static_cast<int>(rewards->count()), shownRewards) : 0;
    for (int i = 0; i < count; ++i)
    {
        const auto [text, isItem] = showReward(i, rewards->get(i));
        (isItem ? item : resource) = text;
    }
    m_lblTotal->setString(localText(totalText, {resource, item}));
    m_totalTxt1->setString(localText("10005019"));
    m_num1->setString(inAll(resource));
    m_num2->setString(inAll(item));
}

// Goods carry a dictionary with id and number under "value"; for other types "value" is the amount
// itself. The returned text feeds the totals in showRewards().
std::pair<std::string, bool> MonthCardRow::showReward(int index, RefObject* entry)
{
    const ValueDict* reward = CCCommonUtils::castDict(entry);
    const int type = reward->getInt("type");
    const Bound<Node>& holder = m_picNode[index];
    // A claim fills the same row again through refreshData(); without this the new icon would be
    // laid over the old one.
    holder->removeAllChildren();
    if (type == RewardController::goods)
    {
        const ValueDict* item = reward->dict("value");
        const std::string amount = item->getText("num");
        CCCommonUtils::createGoodsIcon(item->getInt("id"), holder, {120, 120});
        m_numLabel[index]->setString("x " + amount);
        return {amount + " " + toolOf(item->getInt("id")).getName(), true};
    }

    constexpr int quality = 3;
    const std::string amount = reward->getText("value");
    addOnGround(holder, quality, 110,
                CCLoadSprite::createSprite(type == RewardController::gold
                                               ? "ActivitiesCoin_1.png"
                                               : RewardController::getInstance()->getPicByType(type, 0)));
    m_numLabel[index]->setString("x " + amount);
    return {amount + " " + CCCommonUtils::getResourceNameByType(type), false};
}

// A touch outside the reward areas is refused and goes on to whatever else listens.
bool MonthCardRow::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return std::ranges::any_of(m_itemSpr, [touch](Sprite* area) { return isTouchInside(area, touch); });
}

// Subclasses ask this first and try their own members only when it returns false.
bool MonthCardRow::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_lblTitle1, m_lblTitle2, m_lblDes, m_lblTotal, m_totalTxt1, m_num1, m_num2)
        .asFamily("m_numLabel", m_numLabel)
        .asFamily("m_picNode", m_picNode)
        .asFamily("m_itemSpr", m_itemSpr);
}

// A card that he has

MonthCardRewardNode* MonthCardRewardNode::create(const std::string& cardId)
{
    return createWith<MonthCardRewardNode>(&MonthCardRewardNode::init, cardId);
}

// The layout must be loaded before refreshData() writes to its labels. After that the row follows
// two things: the notice that a reward was taken, and the clock.
bool MonthCardRewardNode::init(const std::string& cardId)
{
    load("MonthCardRewardCell", cardId);
    refreshData();
    observeOnStage(this, GoldExchangeController::exchangeInfo, &MonthCardRewardNode::rewardCard);
    tickOnStage(this, &MonthCardRewardNode::onGameTick);
    return true;
}

// Used for the first filling and again after each claim. The second title shows the card's count
// less the times, so 30 and 12 give 18.
void MonthCardRewardNode::refreshData()
{
    MonthCardInfo* info = card();
    if (!info)
        return;
    showRewards("160023");
    m_lblTitle2->setString(localText("101024") + ": " + CC_ITOA(info->getCount() - info->getTimes()));
    // onGameTick() returns early for a card that gives nothing more, and the label then stays
    // blank instead of showing the layout's sample.
    m_lblTime->setString("");
    m_lblDes->setString(localText("101312"));
    m_lblDes2->setString(localText("101021"));
    showClaim(info->getAccepted());
    // Fills in the countdown at once, without waiting for the first tick.
    onGameTick(0);
}

// The button and the countdown take turns: a taken reward disables the button, clears its title
// and shows the time left, an open one does the reverse.
void MonthCardRewardNode::showClaim(bool isTaken)
{
    setButtonTitle(m_btnReward, isTaken ? "" : localText("107516").c_str(), 0.9f, 0.75f, false);
    m_btnReward->setEnabled(!isTaken);
    m_lblDes->setVisible(isTaken);
    m_nodeTime->setVisible(isTaken);
}

void MonthCardRewardNode::onGameTick(float /*seconds*/)
{
    MonthCardInfo* info = card();
    if (!info || !info->canReward())
        return;
    // showClaim() keeps the button enabled exactly when the reward is not accepted, so equal
    // values mean the row lags behind the record. After a claim both are false once the record is
    // open again, and the button comes back.
    if (m_btnReward->isEnabled() == info->getAccepted()) // the day has ended
        showClaim(info->getAccepted());
    // Once the next day's time has passed the difference turns negative, and the label stays at
    // zero.
    const int left = secondsUntil(GlobalData::shared()->nextDayTime);
    m_lblTime->setString(CC_SECTOA(std::max(left, 0)));
}

void MonthCardRewardNode::onClickReward(RefObject* /*sender*/, unsigned /*event*/)
{
    // The request is given the flag, and while that is true further taps send nothing.
    if (!m_isClaiming)
        request(this, new MonthCardRewardCommand(m_cardId)).waitOn(m_btnReward).sets(m_isClaiming).send();
}

// Every reward row on stage hears this notice, so each one compares the id with its own.
void MonthCardRewardNode::rewardCard(RefObject* cardId)
{
    if (textIn(cardId) != m_cardId)
        return;
    // The refresh notice makes the view remove its rows, this one included, while this method is
    // still running.
    const KeepAlive keepAlive(this);
    if (MonthCardInfo* info = card(); info && !info->canReward()) // that was the last: it is for sale again
        return post(MonthCardView::refresh, m_cardId);
    refreshData();
}

bool MonthCardRewardNode::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return MonthCardRow::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_lblDes2, m_lblTime, m_btnReward, m_nodeTime);
}

ControlHandler MonthCardRewardNode::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickReward", &MonthCardRewardNode::onClickReward);
}

// A card for sale

MonthCardBuyNode* MonthCardBuyNode::create(const std::string& cardId)
{
    return createWith<MonthCardBuyNode>(&MonthCardBuyNode::init, cardId);
}

// Without a pack in the store there is no price, and the buy button keeps the title from the
// layout.
bool MonthCardBuyNode::init(const std::string& cardId)
{
    load("MonthCardBuyCell", cardId);
    m_lblDes->setString(localText("101021"));
    m_lblTitle2->setString(localText("101287"));
    if (const std::string dollars = price(); !dollars.empty())
        setButtonTitle(m_btnBuy, localText("101245", {dollars}).c_str(), 0.9f, 0.75f, false);
    showRewards("160022");
    observeOnStage(this, "pay_return", &MonthCardBuyNode::buySuccess);
    tellStoreFailures(this);
    return true;
}

std::string MonthCardBuyNode::price() const
{
    const GoldExchangeItem* pack = GoldExchangeController::findPack(m_cardId);
    return pack ? PayController::getInstance()->getDollarText(pack->dollar, pack->product_id) : "";
}

void MonthCardBuyNode::onClickBuy(RefObject* /*sender*/, unsigned /*event*/)
{
    buyPack(m_cardId, "GoldExchangeView");
}

void MonthCardBuyNode::onClickTip(RefObject* /*sender*/, unsigned /*event*/)
{
    // The tip quotes the price, which would be blank without the pack.
    if (!GoldExchangeController::findPack(m_cardId))
        return;
    std::string tip = localText("101286", {price()});
    if (const std::string more = localText("101289"); !more.empty())
        tip += "\n" + more;
    openPopup(TipsView::create(tip, static_cast<int>(HorizontalAlignment::center)));
}

/** The list is made anew, without this row. */
void MonthCardBuyNode::buySuccess(RefObject* packId)
{
    // Posting the refresh removes this row from the list, so it has to be held until the method
    // returns.
    const KeepAlive keepAlive(this);
    if (textIn(packId) == m_cardId && GoldExchangeController::findPack(m_cardId))
        post(MonthCardView::refresh, m_cardId);
}

bool MonthCardBuyNode::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return MonthCardRow::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_btnBuy);
}

ControlHandler MonthCardBuyNode::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickBuy", &MonthCardBuyNode::onClickBuy)
        .does("onClickTip", &MonthCardBuyNode::onClickTip);
}
