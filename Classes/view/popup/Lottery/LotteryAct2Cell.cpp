/*
 * Shows one card of a table, closed or with its prize, and has the server turn it. An empty
 * m_prize means closed. A tap leads through onTouchClick, mostly by way of a question about the
 * price, to turn, which sends the command; the reply reaches cmdCallBack, which shows the prize
 * with doRewardAni and setData. s_flipPending is shared by the cards and lets one turn run at a
 * time, while m_isAsked marks the card that waits. Cards that miss a reply get their prize from
 * the controller in catchUp.
 */
#include "view/popup/Lottery/LotteryAct2Cell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/NumberedName.h"
#include "Net/LogInData.h"
#include "Net/command/LotteryCommands.h"
#include "controller/LocalController.h"
#include "controller/LotteryController.h"
#include "controller/RewardController.h"
#include "controller/SoundController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/layout/AnimationManager.h"
#include "engine/text/BitmapLabel.h"
#include "model/GlobalData.h"
#include "view/guiExt/FlyHint.h"
#include "view/popup/Lottery/LotteryCards.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/items/UseToolView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"

#include <algorithm>

namespace
{
constexpr const char* diamondPicture = "item410.png";
constexpr int factorTag = 2;

LotteryController* lottery()
{
    return LotteryController::shared();
}
} // namespace

// Set in turn and cleared by the answer to the card that asked, or when a card leaves the stage.
bool LotteryAct2Cell::s_flipPending = false;

LotteryAct2Cell* LotteryAct2Cell::create(const std::string& prize, int index, const std::string& amount)
{
    // The cast picks the init with these three parameters.
    return createWith<LotteryAct2Cell>(
        static_cast<bool (LotteryAct2Cell::*)(const std::string&, int, const std::string&)>(
            &LotteryAct2Cell::init),
        prize, index, amount);
}

bool LotteryAct2Cell::init(const std::string& prize, int index, const std::string& amount)
{
    // Comes first, because setData and setLightEffect work on the nodes that the layout binds.
    loadLayout(this, "LotteryAct2Cell");
    setAnchorPoint({0, 0});
    m_index = index;
    setData(prize, amount);
    setLightEffect();
    touchesOnStage(this, 1, Swallow::no);
    // Notices that come while the card is off the stage are made up for by catchUp in onEnter.
    observeOnStage(this, LotteryController::cardTurned, &LotteryAct2Cell::cmdCallBack, Missed::forget);
    observeOnStage(this, LogInData::renewed, &LotteryAct2Cell::onDataRenewed, Missed::forget);
    return true;
}

bool LotteryAct2Cell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_touchNode, m_itemNode, m_particleNode, m_particleNode2, m_bg, m_icon, m_iconBg,
                 m_lotteryRatingSp, m_numLabel, m_numBg, m_lightBg);
}

void LotteryAct2Cell::onEnter()
{
    CCAniNode::onEnter();
    catchUp();
    // onExit took the card off the cardsChanged notices, so a factor has to sign up for them
    // again.
    if (isFactor())
        setMultiEffect(nullptr);
}

/** The reply may have come while the table was off the stage, or after it. */
void LotteryAct2Cell::catchUp()
{
    // Entry 0 is the prize and entry 1 the amount; both are read by index, so getReward2Map has to
    // fill them.
    std::vector<std::string> card;
    lottery()->getReward2Map(m_index, card);
    if (m_prize.empty() && !card[0].empty())
        setData(card[0], card[1]);
}

void LotteryAct2Cell::onDataRenewed(RefObject* /*object*/)
{
    if (!m_isAsked) // its answer turns it
        catchUp();
}

void LotteryAct2Cell::onExit()
{
    // Without this, a card that left the stage while waiting would keep the whole table locked. A
    // late reply then finds m_isAsked false and goes through catchUp.
    s_flipPending = false;
    stopAsking();
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, cardsChanged);
    unschedule(&LotteryAct2Cell::onGameTick);
    CCAniNode::onExit();
}

// The face

bool LotteryAct2Cell::isFactor() const
{
    return LotteryController::isMultiplier(wholeOf(m_prize));
}

std::string LotteryAct2Cell::getIcon() const
{
    return isFactor() ? m_prize : lottery()->getLotteryIcon(wholeOf(m_prize));
}

void LotteryAct2Cell::setData(const std::string& prize, const std::string& amount)
{
    // Has to be set before the rest, since isFactor, getIcon and showPrize read the member and not
    // the parameter.
    m_prize = prize;
    // A missing amount and "0" both count as one piece.
    m_amount = amount.empty() || amount == "0" ? "1" : amount;
    m_itemNode->setVisible(!m_prize.empty());
    m_lightBg->setVisible(false);
    playTimeline("0", nullptr);
    m_particleNode2->removeAllChildren();
    if (!m_prize.empty())
        showPrize();
    m_bg->setDisplayFrame(
        CCLoadSprite::loadResource(m_prize.empty() ? "Lottery_Card2.png" : "Lottery_Card1.png"));
}

void LotteryAct2Cell::showPrize()
{
    const std::string icon = getIcon();
    const int quality = lotteryQuality(m_prize);
    LOG_INFO("itemId:%s,icon:%s", m_prize.c_str(), icon.c_str());
    m_icon->removeAllChildren();
    m_icon->setVisible(!isFactor()); // a factor has a label in place of a picture
    if (!isFactor())
        m_icon->setDisplayFrame(CCLoadSprite::loadResource(icon));
    m_numLabel->setString(m_amount);
    m_iconBg->setDisplayFrame(CCLoadSprite::loadResource(CCCommonUtils::getToolBgByColor(quality)));
    // Qualities count from 0 and the pictures from 1, so quality 2 takes Lottery_rating3.png.
    m_lotteryRatingSp->setDisplayFrame(
        CCLoadSprite::loadResource(numberedName("Lottery_rating%d.png", quality + 1)));
    // The card can be filled more than once; an earlier factor label would otherwise remain under
    // the new face.
    m_itemNode->removeChildByTag(factorTag);
    m_numBg->setVisible(!isFactor());
    m_numLabel->setVisible(!isFactor());
    if (isFactor())
    {
        BitmapLabel* factor = lottery()->getLabelBMfont(wholeOf(m_prize));
        factor->setScale(2);
        factor->setAnchorPoint({0.5f, 0.5f});
        factor->setPosition(m_itemNode->getContentSize().width / 2, m_itemNode->getContentSize().height / 2);
        m_itemNode->addChild(factor, 2, factorTag);
        setMultiEffect(nullptr);
    }
    // Lets the glowing cards check whether the glow is still theirs. This card may be among them,
    // having just signed up; setMultiEffect clears the old glow first, so it is not doubled.
    post(cardsChanged);
    LotteryController::addCountInfo(m_itemNode, m_prize);
}

/** A light runs over the closed cards, from corner to corner. */
void LotteryAct2Cell::setLightEffect()
{
    // The delay grows with row plus column in a table three cards wide: card 1 and card 3 both
    // wait 0.5 s, card 5 waits (1 + 2) * 0.5 = 1.5 s. Card 0 starts at once.
    if (m_index == 0)
        onGameTick(0);
    else
        scheduleOnce(&LotteryAct2Cell::onGameTick, static_cast<float>(m_index / 3 + m_index % 3) * 0.5f);
}

void LotteryAct2Cell::onGameTick(float /*seconds*/)
{
    // The card may have been opened during the delay, so the light depends on its state now.
    m_lightBg->setVisible(m_prize.empty());
    playTimeline("2", nullptr);
}

/** Only the card that was turned last can glow. */
void LotteryAct2Cell::setMultiEffect(RefObject* /*unused*/)
{
    auto* notices = CCSafeNotificationCenter::sharedNotificationCenter();
    m_particleNode2->removeAllChildren();
    // A card without the glow also stops listening; showPrize or onEnter signs it up again when it
    // holds the right factor.
    if (!lottery()->isMultiReward(m_prize))
    {
        notices->removeObserver(this, cardsChanged);
        return;
    }
    notices->addObserver(this, &LotteryAct2Cell::setMultiEffect, cardsChanged);
    addMultiplierGlow(m_particleNode2);
}

// Turning it

bool LotteryAct2Cell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    constexpr int explainsFactor = 3;
    // While the guide is at this step, the card takes no touches at all.
    if (UserDefaults::shared()->getInt(guideStep) == explainsFactor || !isTouchInside(m_touchNode, touch))
        return false;
    // Only an open card has something to tell. The notice is posted again without a number when
    // the touch ends.
    if (!m_prize.empty())
        post(showBubble, m_index);
    return true;
}

void LotteryAct2Cell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A drag, an open card and a card that is still waiting for its answer turn nothing.
    if (movedDistance(touch) < 10 && m_prize.empty() && !m_isAsked)
        onTouchClick();
    post(showBubble);
}

void LotteryAct2Cell::onTouchClick()
{
    // Another card is waiting for its answer, so no second question is asked.
    if (s_flipPending)
        return;
    // With 30 diamonds, a price of 50 offers diamond items instead of a turn, and a price of 20
    // asks for consent. A price of 0 asks too, with a text in place of the number; a negative one
    // turns the card without asking. The question about a turn holds only while the card is closed
    // and the price is the same.
    const int price = lottery()->getLotteryCost2();
    if (price > GlobalData::shared()->resourceInfo.diamond)
        YesNoDialog::lotteryShow(localText("111112", {CC_ITOA(price)}),
                                 VoidCallback::create(this, &LotteryAct2Cell::openDiamondItems), 0, true,
                                 nullptr, nullptr, localText("102153"), diamondPicture);
    else if (price >= 0)
        YesNoDialog::lotteryShow(localText("111111"), VoidCallback::create(this, &LotteryAct2Cell::turn), 0,
                                 price == 0, nullptr, nullptr,
                                 price == 0 ? localText("111124") : CC_ITOA(price), diamondPicture)
            ->about([card = CCSafeObject<LotteryAct2Cell>(this), price]
                    { return card->m_prize.empty() && lottery()->getLotteryCost2() == price; });
    else
        turn();
}

void LotteryAct2Cell::openDiamondItems()
{
    openPanel(UseToolView::create("lottery.buy2", ValueDict::create(), "111102"));
}

void LotteryAct2Cell::turn()
{
    // Both marks are set before the command is sent, so that the reply finds the card waiting.
    s_flipPending = true;
    m_isAsked = true;
    m_wait.showOn(this);
    (new LotteryActCommand(m_index, 0, LotteryActInfo::cards))->sendAndRelease();
}

// Leaves s_flipPending alone; both callers clear it themselves just before.
void LotteryAct2Cell::stopAsking()
{
    m_wait.remove();
    m_isAsked = false;
}

void LotteryAct2Cell::cmdCallBack(RefObject* result)
{
    auto* ended = dynamic_cast<NetResult*>(result);
    const ValueDict* reply = CCCommonUtils::castDict(ended ? ended->getData() : nullptr);
    // A card may have been turned before the table was left and entered again.
    const bool isOwn = !reply->has("position") || reply->getInt("position") == m_index;
    // The notice reaches each card on the stage. Those that did not ask, or whose number differs
    // from the reply's, only look up whether they have a prize by now.
    if (!m_isAsked || !isOwn)
    {
        catchUp();
        return;
    }
    // Released before the reply is checked for errors, so that a failed turn leaves the card
    // closed but the table usable.
    s_flipPending = false;
    stopAsking();
    const ValueDict* rewards = reply->dict("rewards");
    if (!reply->getText("errorCode").empty() || rewards->getInt("rewardId") == 0)
        return;

    m_itemNode->setVisible(true);
    SoundController::sharedSound()->playEffects("ui_drafting");
    // Must precede the last two steps: it fills m_prize for addCountInfo, and its setData plays
    // timeline "0", which would cut off the turning timeline if that were started earlier.
    doRewardAni(rewards);
    addParticles(m_particleNode, "Reversal_", 4);
    post(burst, CC_ITOA(m_index));
    playTimeline("1", &LotteryAct2Cell::aniComplete);
    LotteryController::addCountInfo(m_itemNode, m_prize);
}

void LotteryAct2Cell::aniComplete()
{
    m_particleNode->removeAllChildren();
    playTimeline("0", nullptr);
}

// Works out what was won, then updates the card and tells the player. If the reply has a count of
// 600 and a multiple of 3, the notice says 600 and the card shows 200; a missing or zero multiple
// counts as 1, which also keeps the division valid.
void LotteryAct2Cell::doRewardAni(const ValueDict* rewards)
{
    std::string prize = rewards->getText("rewardId");
    int count = 1;
    // A factor keeps its rewardId as the prize with a count of 1, and nothing flies off for it.
    if (!LotteryController::isMultiplier(wholeOf(prize)))
    {
        const int type = rewards->getInt("type");
        // Outside goods and equipment the type itself serves as the prize's number. Goods replace
        // it with their itemId below, equipment with the itemId of its first piece, counted by the
        // number of pieces.
        prize = type == RewardController::equip ? "" : CC_ITOA(type);
        if (type == RewardController::goods)
        {
            const ValueDict* item = rewards->dict("value");
            prize = item->getText("itemId");
            count = item->getInt("rewardAdd");
        }
        else if (type != RewardController::equip)
        {
            count = rewards->getInt("value");
        }
        else if (const ValueArray* pieces = rewards->getArray("value"); pieces && pieces->count() > 0)
        {
            prize = CCCommonUtils::castDict(pieces->first())->getText("itemId");
            count = pieces->count();
        }
        // Carries the full count, not the one divided for the card's face.
        ValueDict* flight = ValueDict::create();
        flight->set("dataId", CC_ITOA(m_index));
        flight->set("itemId", prize);
        flight->set("itemCnt", CC_ITOA(count));
        post(flyPrize, flight);
    }
    // The card shows what was dealt, the notice what the player got.
    setData(prize, CC_ITOA(count / std::max(rewards->getInt("multiple"), 1)));
    post(refresh, "1");
    const std::string gain = localText("104913", {lottery()->getLotteryName(wholeOf(prize), count)});
    // getIcon reads m_prize, so the hint can only be made after setData. It may be null and is
    // then skipped.
    if (FlyHint* hint = FlyHint::create(getIcon(), "", gain, 3, 0, true, 0))
    {
        const Size window = Director::shared()->getWinSize();
        hint->setPosition(window.width / 2, window.height * 0.8f);
    }
    // Only a factor that turns up while the guide is running, at a step other than 6, gets the
    // explanation.
    const int step = UserDefaults::shared()->getInt(guideStep);
    if (isFactor() && step > 0 && step != 6)
        post(explainFactor, CC_ITOA(m_index));
}
