/*
 * Runs the window of the random gift, whose contents, rate and price are held by
 * GoldExchangeController. A draw is a request to the server, and setData rebuilds the window from
 * the controller when randPackSetData is announced. Each rebuild lays the rewards into the slots
 * under lids that open in a wave. While a request is out, isDrawing stops both a further draw and
 * a purchase, so the player can't pay for a gift that is being replaced. Touches inside show a
 * reward's description, those outside close the window.
 */
#include "view/popup/offers/RandPackView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/OfferCommands.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/PayController.h"
#include "engine/action/Animation.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/BitmapLabel.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/offers/PackOffer.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

/** Until the gift that the server has drawn is known; also for a window that was closed and opened anew. */
static bool isDrawing = false;

// The gift is made of fields of the controller itself and so outlasts the window; every method
// reads it afresh through here.
static GoldExchangeController* randomGift()
{
    return GoldExchangeController::getInstance();
}

RandPackView* RandPackView::create()
{
    return createWith<RandPackView>(&RandPackView::init);
}

bool RandPackView::init()
{
    PopupBaseView::init();
    useSheets(this, {1011, 8});
    loadLayout(this, "Rand_package");
    CCCommonUtils::setButtonTitle(m_randBtn, localText("10005021"));
    m_titleLabel->setString(localText("10005020"));
    // Needs the bound layout, which is why it follows loadLayout. If the controller has no gift
    // yet, this call already sends the first draw.
    setData(nullptr);
    m_decNode->setVisible(false);
    observeOnStage(this, GoldExchangeController::randPackSetData, &RandPackView::setData);
    tellStoreFailures(this);
    touchesOnStage(this, 1, Swallow::yes);
    return true;
}

void RandPackView::setData(RefObject* /*object*/)
{
    // Takes away the former gift along with its lids and opening effects, which may still be
    // waiting for their turn; otherwise the new icons would be stacked on the old ones.
    for (const Bound<Sprite>& slot : m_iconBg)
        slot->removeAllChildren();
    const GoldExchangeController* gift = randomGift();
    m_costBtn->setEnabled(!gift->m_rewards.empty());
    if (gift->m_rewards.empty())
    {
        m_percentLabel->setString("0%");
        m_getGoldNumText->setString("0");
        m_oldPriceLabel->setString("0");
        m_newPriceLabel->setString("0");
        if (!m_hasDrawn) // a server without gifts is not asked for ever
            onRandClick(nullptr, 0);
        m_hasDrawn = true;
        return;
    }

    // Rewards beyond the 16 slots are not shown.
    for (int i = 0; i < std::min(static_cast<int>(gift->m_rewards.size()), slots); ++i)
        showReward(i);
    // The rate is a percentage of the dollar value: a value of 4.99 at a rate of 500 is shown as
    // "500%" and an old price of 24.95. The new price is that of the offer which is really bought.
    const float worth = gift->m_dollarValue * static_cast<float>(gift->m_rate) / 100;
    m_percentLabel->setString(std::to_string(gift->m_rate) + "%");
    m_oldPriceLabel->setString(
        PayController::getInstance()->getDollarText(CCCommonUtils::format("%.2f", worth), ""));
    m_newPriceLabel->setString(
        PayController::getInstance()->getDollarText(gift->m_offer.dollar, gift->m_offer.product_id));
    m_getGoldNumText->setString(CC_ITOA(gift->m_sendGold));
}

/** The slots open from the first one to the opposite corner. */
void RandPackView::showReward(int slot)
{
    constexpr float step = 0.23f;
    const RandGiftItem& reward = randomGift()->m_rewards[slot];
    const Size& size = m_iconBg[slot]->getContentSize();
    Node* place = Node::create();
    place->setPosition(size.width / 2, size.height / 2);
    m_iconBg[slot]->addChild(place);
    // Added before the ground and the number, which have to lie over it.
    CCCommonUtils::createGoodsIcon(wholeOf(reward.id), place, {106, 106});

    NineSprite* ground = CCLoadSprite::createScale9Sprite("BG_quatnity.png");
    ground->setPreferredSize({106, 26});
    ground->setColor({0, 0, 0});
    CCLabelQJ* count = CCLabelQJ::create(CC_ITOA(reward.num), 22);
    count->setColor({255, 220, 0});
    for (Node* part : {static_cast<Node*>(ground), static_cast<Node*>(count)})
    {
        // The place is the middle of the slot and the icon is 106 high, so -53 is its lower edge.
        // With their anchors at the bottom centre, the ground and the number both stand on that
        // edge, the number on top because it is added last.
        part->setAnchorPoint({0.5f, 0});
        part->setPosition(0, -53);
        place->addChild(part);
    }
    // Row plus column gives the turn, so slots on the same diagonal open together: slot 0 at once,
    // slot 5 (row 1, column 1) after 0.46 seconds, slot 15 (row 3, column 3) after 1.38.
    showEffect(place, static_cast<float>(slot / columns + slot % columns) * step);
}

/** A lid lies over the gift until its turn comes. */
void RandPackView::showEffect(Node* node, float delay)
{
    // Added after the icon and therefore covering it; the sequence removes it for good once the
    // delay is over.
    Sprite* lid = CCLoadSprite::createSprite("rand_package_wupinkuangdi.png");
    node->addChild(lid);
    lid->runAction(Sequence::create(DelayTime::create(delay), RemoveSelf::create()));

    // Starts at the moment the lid goes, as both wait for the same delay. Six frames of 0.08
    // seconds take 0.48; a picture that isn't found is skipped and shortens the effect.
    Animation* opening = Animation::create();
    for (int i = 1; i <= 6; ++i)
        if (SpriteFrame* frame = CCLoadSprite::getSF(CCCommonUtils::format("randpackage_%d.png", i)))
            opening->addSpriteFrame(frame);
    opening->setDelayPerUnit(0.08f);
    // The sprite begins without a picture, and going back to that at the end leaves nothing lying
    // over the gift.
    opening->setRestoreOriginalFrame(true);
    Sprite* effect = Sprite::create();
    node->addChild(effect);
    effect->runAction(Sequence::create(DelayTime::create(delay), Animate::create(opening)));
}

// Touches

bool RandPackView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A touch outside the panel closes the window and is claimed. Inside, the tip appears as soon
    // as the finger goes down and the touch is not claimed, so there is no handling of its end.
    if (!isTouchInside(m_touchNode, touch))
    {
        closeSelf();
        return true;
    }
    const std::vector<RandGiftItem>& rewards = randomGift()->m_rewards;
    // Bounded by the rewards as well as the slots, because a slot without a reward has no entry to
    // describe.
    for (int i = 0; i < std::min(static_cast<int>(rewards.size()), slots); ++i)
        if (isTouchInside(m_iconBg[i], touch))
        {
            const ValueDict* item = rowOf(rewards[i].id);
            showTipItem(localText(item->getText("name")) + ":" + localText(item->getText("description")));
        }
    return false;
}

void RandPackView::showTipItem(const std::string& text)
{
    m_decNode->setVisible(true);
    m_decLabel->setString(text);
    // Restarts the 2 seconds; the waiting Hide of an earlier tip would otherwise cut this one
    // short.
    m_decNode->stopAllActions();
    m_decNode->runAction(Sequence::create(DelayTime::create(2), Hide::create()));
}

// Buttons

void RandPackView::onRandClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (isDrawing)
        return;
    // Nobody pays for the gift on show, which is about to go.
    request(this, new RandGiftRandCommod)
        .sets(isDrawing)
        .disables(m_costBtn)
        .orElse(&RandPackView::askForGift)
        .send();
    // This pause runs apart from the request: the button comes back after 1.8 seconds, answered or
    // not. If the answer takes longer, isDrawing still turns the tap away.
    m_randBtn->setEnabled(false);
    scheduleOnce(&RandPackView::setRandEnabledTrue, 1.8f);
}

/** The lost answer may have brought another one. */
void RandPackView::askForGift(RefObject* result)
{
    // Asks only for the gift as it now stands instead of drawing once more. The same flag and
    // button are used, so buying and drawing stay blocked during this request too.
    if (isLostAnswer(result))
        request(this, new RandGiftInfoCommod).sets(isDrawing).disables(m_costBtn).send();
}

void RandPackView::setRandEnabledTrue(float /*seconds*/)
{
    m_randBtn->setEnabled(true);
}

void RandPackView::onClickCostBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    GoldExchangeController* gift = randomGift();
    if (!gift->m_isOpen || isDrawing)
        return;
    if (gift->m_rewards.empty())
        return hint("10005023");
    // Notes the gold of the gift for the payment about to start. While another payment is under
    // way the noted sum belongs to that one and must not be overwritten.
    if (PayController::getInstance()->getPayState() == PayController::idle)
        gift->m_payingGold = gift->m_sendGold;
    // The offer is handed over as an object, not by id, since it is not in the store's list of
    // packs.
    buyPack(gift->m_offer, "GoldExchangeView");
}

void RandPackView::onBtnInfoClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(TipsView::create(localText("10005022"), 0));
}

void RandPackView::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

// Bindings

bool RandPackView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_iconBg0", m_iconBg)
        .MEMBERS(m_randBtn, m_costBtn, m_oldPriceLabel, m_newPriceLabel, m_percentLabel, m_getGoldNumText,
                 m_titleLabel, m_touchNode, m_decNode, m_decLabel);
}

ControlHandler RandPackView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onRandClick", &RandPackView::onRandClick)
        .does("onClickCostBtn", &RandPackView::onClickCostBtn)
        .does("onBtnInfoClick", &RandPackView::onBtnInfoClick)
        .does("onCloseBtnClick", &RandPackView::onCloseBtnClick);
}
