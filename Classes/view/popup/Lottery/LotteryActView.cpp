/*
 * Runs the wheel: sells chips, asks the server for a prize when a spin begins and presents that
 * prize when the wheel stops. The wheel reports through `wheelEvent`, and the server's answer
 * comes through `spinEnded`. commandCallBack keeps the answer in m_reply and the m_reward members,
 * then tells the wheel, and doRewardAct uses them up once. A chest leads on to the window with the
 * cards. If the window is opened while a request is still out, m_wait blocks the wheel until the
 * answer is there.
 */
#include "view/popup/Lottery/LotteryActView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/ParticleFireAni.h"
#include "Net/LogInData.h"
#include "Net/command/LotteryCommands.h"
#include "controller/LocalController.h"
#include "controller/LotteryController.h"
#include "controller/ParticleController.h"
#include "controller/RewardController.h"
#include "controller/SoundController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/layout/AnimationManager.h"
#include "engine/node/Layer.h"
#include "model/GlobalData.h"
#include "model/ServerDay.h"
#include "model/ServerTime.h"
#include "view/guiExt/FlyHint.h"
#include "view/popup/Lottery/LotteryAct2View.h"
#include "view/popup/Lottery/LotteryRotateView.h"
#include "view/popup/items/UseToolView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr int wheelTag = 999;
constexpr int prizeTag = 2;
// Shared by the hint and by the timer that frees the wheel, so both end together.
constexpr float presentationTime = 3;

LotteryController* lottery()
{
    return LotteryController::shared();
}

int chips()
{
    return GlobalData::shared()->resourceInfo.chip;
}

bool isChips(const std::string& type)
{
    return integerOf(type) == RewardController::chip;
}
} // namespace

LotteryActView* LotteryActView::create(bool fadesIn)
{
    // There is more than one init, so the cast picks the one that takes a bool.
    return createWith<LotteryActView>(static_cast<bool (LotteryActView::*)(bool)>(&LotteryActView::init),
                                      fadesIn);
}

LotteryActView::~LotteryActView() = default;

bool LotteryActView::init(bool fadesIn)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {11, 8});
    loadLayout(this, "LotteryActView");
    setTitleName(localText("111100"));
    stretchToScreen();
    // Made once and hung under m_popNode while a prize is shown.
    m_prizeLayer = Node::create();
    initRewardMap();

    m_superNode->setVisible(false);
    m_superIcon->setVisible(false);
    m_infoTTF1->setString(localText("111105"));
    m_superTTF->setString(localText("111104", {"5"}));
    m_goldTTF->setString(localText("111116"));
    m_goldNum->setString(localText("102153"));
    m_infoTTF2->setVisible(false);
    // The guide stays away once the user defaults say that the player knows how to spin.
    m_aniGuide->setVisible(!UserDefaults::shared()->getBool(LotteryRotateView::knowsSpin));
    m_lightNode->setVisible(false);
    for (const float x : {50.f, 555.f})
    {
        Node* fire = ParticleFireAni::create();
        fire->setPosition(x, 0);
        m_fireNode->addChild(fire);
    }
    if (fadesIn)
        playTimeline("FadeIn", &LotteryActView::openComplete);
    m_arrowSp->setVisible(false);

    touchesOnStage(this, 3, Swallow::no);
    observeOnStage(this, LotteryController::spinEnded, &LotteryActView::commandCallBack);
    observeOnStage(this, LotteryRotateView::wheelEvent, &LotteryActView::rotateListener);
    observeOnStage(this, LotteryController::chipsBought, &LotteryActView::buyChipBack);
    // A new day can change the price and the countdown, so it needs the same refresh as bought
    // chips.
    observeOnStage(this, newDay, &LotteryActView::buyChipBack);
    observeOnStage(this, LogInData::renewed, &LotteryActView::onDataRenewed);
    tickOnStage(this, &LotteryActView::onGameTick);
    return true;
}

void LotteryActView::stretchToScreen()
{
    const Size screen = Director::shared()->getWinSize();
    const float extra = std::trunc(getExtendHeight());
    // The ground is stretched, never shrunk: 1100 on a ground of 1000 gives 1.1, and a lower
    // screen leaves it alone.
    if (const float ground = m_bg0->getContentSize().height; ground > 0 && screen.height > ground)
    {
        m_bg0->setScaleY(screen.height / ground);
        m_bg1->setScaleY(screen.height / ground);
    }
    m_listNode->moveBy(0, -std::trunc(extra / 2));
    m_buyNode->moveBy(0, -extra);
    m_colorLayer->moveBy(0, -extra);
    m_colorLayer->setContentSize(screen);
}

void LotteryActView::initRewardMap()
{
    std::map<int, std::vector<std::string>> rewards;
    const ValueArray* sectors = lottery()->getLotteryReward();
    for (int place = 0; sectors && place < sectors->count(); ++place)
        if (const auto* sector = dynamic_cast<BoxedText*>(sectors->get(place)))
            rewards[place] = CCCommonUtils::splitString(sector->getValue(), ":");
    // Clears an earlier wheel, so that the tag stays unique.
    m_aniNode->removeAllChildren();
    LotteryRotateView* made = LotteryRotateView::create();
    made->setRotateData(rewards, false);
    m_aniNode->addChild(made, 0, wheelTag);
}

LotteryRotateView* LotteryActView::wheel() const
{
    // Null when there is no wheel, so callers test the result.
    return dynamic_cast<LotteryRotateView*>(m_aniNode->getChildByTag(wheelTag));
}

bool LotteryActView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_listNode, m_superNode, m_popNode, m_aniGuide, m_chipTTF2, m_infoTTF1, m_infoTTF2,
                 m_infoTTF3, m_superTTF, m_superBg, m_superIcon, m_bg0, m_bg1, m_arrowSp, m_aniNode,
                 m_particleNode, m_lightNode, m_buyNode, m_fireNode, m_buyBtn, m_goldTTF, m_goldNum,
                 m_colorLayer, m_timeTTF);
}

ControlHandler LotteryActView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBuyBtnClick", &LotteryActView::onBuyBtnClick);
}

void LotteryActView::onEnter()
{
    PopupBaseView::onEnter();
    // A request from before is still unanswered. The sign makes commandCallBack present its prize
    // without a spin.
    if (lottery()->getSendCMD())
    {
        const Size& size = m_colorLayer->getContentSize();
        if (Node* sign = m_wait.showOn(m_colorLayer, -1))
            sign->setPosition(m_colorLayer->getPositionX() + size.width / 2, size.height / 2);
    }
    // Comes after the sign, because isChipEnough looks at m_wait to decide whether the wheel may
    // turn.
    isChipEnough();
    updateAccount(nullptr);
}

void LotteryActView::onExit()
{
    unschedule(&LotteryActView::rewardAniBack);
    PopupBaseView::onExit();
    endEffects(); // the wheel has stopped, too
    // A prize whose wheel had not stopped is still announced on leaving. readPrize sets no value
    // for a chest, so a chest does not count by itself here.
    if (m_reply && m_reply->count() > 0 && !m_rewardType.empty() && m_rewardValue != 0)
        doRewardAct();
    m_wait.remove();
}

void LotteryActView::openComplete()
{
    playTimeline("0", nullptr);
}

// Chips

void LotteryActView::updateAccount(RefObject* /*unused*/)
{
    const int price = lottery()->getLotteryCost1();
    m_chipTTF2->setString(CC_CMDITOA(chips()));
    m_infoTTF3->setString(price == 0 ? localText("111124") : localText("111125", {CC_CMDITOA(price)}));
}

bool LotteryActView::isChipEnough()
{
    // A free spin costs 0, so it is possible without chips.
    const bool isEnough = lottery()->getLotteryCost1() <= chips();
    m_buyNode->setVisible(!isEnough);
    // The layer covers the wheel for either reason, too few chips or an open request.
    m_colorLayer->setVisible(!isEnough || m_wait.isShown());
    m_buyBtn->setEnabled(true);
    if (LotteryRotateView* turning = wheel())
        turning->setEnabled(isEnough && !m_wait.isShown());
    // Fills in the countdown at once and does not wait for the next tick.
    if (!isEnough)
        onGameTick(0);
    return isEnough;
}

/** The first spin of each day is free. */
void LotteryActView::onGameTick(float /*seconds*/)
{
    if (!m_buyNode->isVisible())
        return;
    const int left = secondsUntil(GlobalData::shared()->nextDayTime);
    // Once the day is over the rest would be negative, so it is held at 0.
    m_timeTTF->setString(localText("111128", {CC_SECTOA(std::max(left, 0))}));
}

void LotteryActView::onBuyBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(UseToolView::create("lottery.buy1", ValueDict::create(), "111101"));
}

void LotteryActView::buyChipBack(RefObject* /*unused*/)
{
    updateAccount(nullptr);
    isChipEnough();
}

/** The answer that brought the chest may be lost, but its cards lie there all the same. */
void LotteryActView::onDataRenewed(RefObject* /*object*/)
{
    buyChipBack(nullptr);
    const LotteryActInfo& game = lottery()->m_actInfo;
    const bool isDealt = game.type == LotteryActInfo::cards && !game.hasOpenedCards;
    const LotteryRotateView* turning = wheel();
    // Between the request and the end of the spin, the usual way through endSpin opens the cards;
    // fading out here as well would cut the spin short.
    const bool isUnderWay = lottery()->getSendCMD() || (turning && turning->isSpinning());
    if (isDealt && !isUnderWay)
        playTimeline("FadeOut", &LotteryActView::closeComplete);
}

// A spin

void LotteryActView::rotateListener(RefObject* event)
{
    // The event names what happened under "key" and gives details under "value".
    const ValueDict* told = CCCommonUtils::castDict(event);
    const std::string key = told->getText("key");
    if (key == LotteryRotateView::spinBegins)
        beginSpin(told);
    else if (key == LotteryRotateView::spinEnds)
        endSpin(told->getText("value") != LotteryRotateView::noPrize);
    else if (key == LotteryRotateView::firstSpin)
        m_aniGuide->setVisible(false);
    else if (key == LotteryRotateView::effectsEnd && told->getText("value") == "0")
        m_particleNode->removeAllChildren();
    else if (key == LotteryRotateView::effectsEnd)
        m_lightNode->setVisible(false);
    else if (key == "LOTTERYACTVIEW_UPDATE")
        updateAccount(nullptr);
}

void LotteryActView::beginSpin(const ValueDict* event)
{
    // Stays off until rewardAniBack, which lets isChipEnough decide again.
    if (LotteryRotateView* turning = wheel())
        turning->setEnabled(false);
    // The request leaves as the spin begins, so the wheel turns while the server answers.
    playAnimation(event->getText("value"));
    const bool isForward = event->getInt("value1") == 1;
    for (const char* name : {"LuckTurntable_1", "LuckTurntable_2"})
    {
        ParticleSystem* sparks = ParticleController::createParticle(name);
        if (!sparks)
            continue;
        sparks->setPositionType(ParticleSystem::positionRelative);
        if (isForward)
        {
            // For a forward spin the sparks are mirrored and moved to the other side.
            sparks->setScale(-1);
            sparks->setPosition(-286, 0);
        }
        m_particleNode->addChild(sparks);
    }
    m_arrowSp->setVisible(true);
    m_lightNode->setVisible(true);
    playTimeline("1", nullptr);
}

void LotteryActView::playAnimation(const std::string& useGold)
{
    // One request at a time: a second spin before the answer sends nothing.
    if (lottery()->getSendCMD())
        return;
    lottery()->setSendCMD(true);
    // The command also serves single cards; a spin of the wheel has none to name.
    constexpr int noCard = -1;
    (new LotteryActCommand(noCard, wholeOf(useGold), LotteryActInfo::wheel))->sendAndRelease();
}

void LotteryActView::commandCallBack(RefObject* result)
{
    auto* ended = dynamic_cast<NetResult*>(result);
    if (!ended)
        return;
    m_reply = CCCommonUtils::castDict(ended->getData());
    const ValueDict* rewards = m_reply->dict("rewards");
    // An error code or an empty list of rewards means that there is nothing to present.
    const bool hasPrize = m_reply->getText("errorCode").empty() && rewards->count() > 0;
    if (hasPrize)
    {
        updateAccount(nullptr);
        readPrize(rewards);
    }
    if (m_wait.isShown())
    {
        // The wheel that span for this one is gone.
        m_wait.remove();
        // No wheel will report an end here, so the prize is announced straight away.
        if (hasPrize)
            doRewardAct();
        // Must follow the removal of the sign, or the wheel would stay disabled.
        isChipEnough();
        return;
    }
    if (hasPrize && isChips(m_rewardType)) // the count rises when the prize has been shown
        m_chipTTF2->setString(CC_CMDITOA(chips() - m_rewardValue));
    // The wheel learns here what it should stop on. `noPrize` comes back with `spinEnds` and makes
    // endSpin skip the presentation.
    post(LotteryRotateView::prizeKnown, hasPrize ? m_rewardType : LotteryRotateView::noPrize);
}

void LotteryActView::readPrize(const ValueDict* rewards)
{
    m_rewardId = rewards->getInt("rewardId");
    // Id 0 carries type and value directly, the chest needs just its id, and other ids bring a
    // list of items.
    if (m_rewardId == 0)
    {
        m_rewardType = rewards->getText("type");
        m_rewardValue = rewards->getInt("value");
        return;
    }
    if (m_rewardId == LotteryController::chest)
    {
        m_rewardType = std::to_string(LotteryController::chest);
        return;
    }
    // There is room for one prize, so with several items the last one decides.
    for (const ValueDict* item : rewards->records("items"))
    {
        if (item->getInt("type") == RewardController::goods)
        {
            const ValueDict* value = item->dict("value");
            // For goods the type is the item's own id, which getIcon uses for the picture.
            m_rewardType = value->getText("itemId");
            m_rewardValue = value->getInt("rewardAdd");
            m_isItem = true;
        }
        else
        {
            m_rewardType = std::to_string(item->getInt("type"));
            m_rewardValue = item->getInt("value");
        }
    }
}

void LotteryActView::endSpin(bool hasPrize)
{
    endEffects();
    playTimeline("0", nullptr);
    // The chest has the window fade out, so its timeline comes last.
    if (hasPrize)
        showPopParticle();
    else
        rewardAniBack(0);
}

void LotteryActView::endEffects()
{
    m_arrowSp->setVisible(false);
    m_arrowSp->stopAllActions();
    m_particleNode->removeAllChildren();
    m_lightNode->setVisible(false);
}

// The prize

std::string LotteryActView::getIcon() const
{
    // Pictures of the wheel's own cells come first, then the chest, then the general icons.
    const int type = wholeOf(m_rewardType);
    if (const char* picture = LotteryActCell::pictureOf(type))
        return picture;
    return type == LotteryController::chest ? "Lottery_baoxiang.png" : CCCommonUtils::getIcon(m_rewardType);
}

void LotteryActView::showPopParticle()
{
    // Takes m_prizeLayer off its parent, since a node must not be added while it still has one.
    removePopParticle(0);
    // Set before the early return, so the wheel is freed even if there is nothing to show.
    scheduleOnce(&LotteryActView::rewardAniBack, presentationTime);
    if (m_rewardValue == 0 && m_rewardType.empty())
        return;
    m_popNode->addChild(m_prizeLayer);
    for (const char* name : {"MallBag_1", "MallBag_2", "MallBag_3"})
        addPopParticleToBatch(ParticleController::createParticle(name));
    // The picture of the last prize is still on the layer, because removePopParticle merely
    // detaches the layer.
    m_prizeLayer->removeChildByTag(prizeTag);
    Sprite* prize = CCLoadSprite::createSprite(getIcon(), true,
                                               m_isItem ? CCLoadSpriteType::goods : CCLoadSpriteType::icon);
    prize->setScale(0.1f);
    prize->runAction(Sequence::create(ScaleTo::create(0.35f, 1.5f), ScaleTo::create(0.15f, 1.2f)));
    m_prizeLayer->addChild(prize, 0, prizeTag);
    SoundController::sharedSound()->stopAllEffects();
    SoundController::sharedSound()->playEffects("ui_loteryrwd");
    // Picture and particles go after 1.5 seconds, while the hint stays for the full 3.
    scheduleOnce(&LotteryActView::removePopParticle, 1.5f);
    doRewardAct();
}

/** Particles that blend alike are drawn together. */
void LotteryActView::addPopParticleToBatch(ParticleSystem* particle)
{
    if (!particle)
        return;
    auto batch =
        std::find_if(m_batches.rbegin(), m_batches.rend(),
                     [particle](const auto& one) { return one->getBlendFunc() == particle->getBlendFunc(); });
    if (batch != m_batches.rend())
    {
        (*batch)->addChild(particle);
        return;
    }
    ParticleBatchNode* made = ParticleController::createParticleBatch();
    if (!made)
        return;
    m_prizeLayer->addChild(made);
    made->addChild(particle);
    m_batches.emplace_back(made);
}

void LotteryActView::removePopParticle(float /*seconds*/)
{
    // Batches leave the layer before the list forgets them, or they would appear again with the
    // next prize.
    for (const auto& batch : m_batches)
        batch->removeFromParent();
    m_batches.clear();
    m_popNode->removeAllChildren();
}

void LotteryActView::doRewardAct()
{
    // An answer is presented once: m_reply is cleared below, so a later call, such as the one in
    // onExit, ends here.
    if (!m_reply || m_reply->count() == 0 || (m_rewardType.empty() && m_rewardValue == 0))
        return;
    // A chest gives no hint; the fade leads to closeComplete, which opens the cards.
    if (m_rewardId == LotteryController::chest)
        playTimeline("FadeOut", &LotteryActView::closeComplete);
    else
        CCCommonUtils::flyHintWithDefault(
            getIcon(), "",
            localText("104913", {lottery()->getLotteryName(wholeOf(m_rewardType), m_rewardValue)}),
            presentationTime);
    m_reply = nullptr;
    // The type is kept, because rewardAniBack still checks it to see whether chips were won.
    m_rewardValue = 0;
}

void LotteryActView::rewardAniBack(float /*seconds*/)
{
    // Puts the won chips, held back by commandCallBack, into the label.
    if (isChips(m_rewardType))
        m_chipTTF2->setString(CC_CMDITOA(chips()));
    isChipEnough();
}

/** The chest deals cards. */
void LotteryActView::closeComplete()
{
    // Keeps the view alive through closeSelf, as the lines after it still run in this method.
    const CCSafeObject<LotteryActView> alive = this;
    playTimeline("0", nullptr);
    // The shared state must say cards before their window is opened.
    lottery()->m_actInfo.type = LotteryActInfo::cards;
    closeSelf();
    SoundController::sharedSound()->playEffects("ui_putdown");
    openPanel(LotteryAct2View::create());
}

/** A touch cuts the presentation short. The wheel gets it, too. */
bool LotteryActView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    if (!FlyHint::dismiss())
        return true;
    // Both timers are cancelled and their work is done now; left running, they would do it again
    // later, perhaps during the next spin.
    unschedule(&LotteryActView::removePopParticle);
    removePopParticle(0);
    unschedule(&LotteryActView::rewardAniBack);
    rewardAniBack(0);
    return false;
}
