/*
 * Runs the month card's ship and building and the cargo ship's daily reward sign. For the month
 * card's ship, `updateShipState` picks a timeline from the cards, `changeShipAnimation` plays it
 * with its particles, and `addShipPop` sets the bubble. A tap goes through `clickShip`, which asks
 * for a reward; the notice that answers it reaches `clickShipCallBack`, which lets gold fly to the
 * display and sends the ship away after a pause. `m_shipAnim`, `m_shipNextAnim` and
 * `m_claimedCard` carry the state between these steps, and the card map's order decides which card
 * counts first.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/ScalarIn.h"
#include "Net/command/OfferCommands.h"
#include "controller/ActivityController.h"
#include "controller/GoldExchangeController.h"
#include "controller/ParticleController.h"
#include "controller/PortActController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/MonthCardInfo.h"
#include "scene/cropscene/CitySigns.h"
#include "scene/cropscene/FlyCell.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/Particles.h"

#include <algorithm>

// The month card's ship and building, and the ship that brings the daily rewards.

namespace
{
// The same number as `goldTag`, which does no harm because the two hang on different parents: this
// one on the city's layer, the gold on the display's collect node.
constexpr int glowTag = 19999;
constexpr int lightTag = 20000;
constexpr int goldTag = 19999;
constexpr int timeTag = 1;

std::map<std::string, MonthCardInfo>& cards()
{
    return GlobalData::shared()->monthCards;
}

/** Today's reward of the card waits. */
bool isCollectable(MonthCardInfo& card)
{
    return card.canReward() && !card.getAccepted();
}

// Finds the holder's child with this tag or creates and adds it, so repeated calls share one node.
// The result is null if `create` fails, which callers have to check.
template <class Kind>
Kind* childOf(Node* holder, int tag, Kind* (*create)())
{
    auto* child = dynamic_cast<Kind*>(holder->getChildByTag(tag));
    if (!child)
    {
        child = create();
        if (child)
            holder->addChild(child, 0, tag);
    }
    return child;
}

// A sprite batch draws from a single texture, so it is made from the one that holds the frame its
// sprites will use.
SpriteBatch* batchOf(const char* frame)
{
    return SpriteBatch::createWithTexture(CCLoadSprite::loadResource(frame)->getTexture());
}
} // namespace

// The ship's bubble: the daily sign-in, then the month card

void SpeBuild::addShipPop(RefObject* object)
{
    // Called directly with a state and also as an observer of the login reward. If the object is
    // no text, the state is unknown and the cards themselves are asked whether one is still
    // unbought.
    const auto* text = dynamic_cast<BoxedText*>(object);
    const std::string state = text ? text->getValue() : "";
    const char* icon = nullptr;
    m_popIconKey.clear();
    if (PortActController::getInstance()->m_isValid == 0)
    {
        icon = "qiandao_icon.png";
        m_popIconKey = "qiandao";
        // Only the state "init" registers the observer, so later updates do not add it again. The
        // notice brings the bubble back here once the login reward is taken, and the month card
        // can then have its turn.
        if (state == "init")
            CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(
                this, &SpeBuild::addShipPop, PortActController::loginRewardTaken);
    }
    else if (text ? state == "buy"
                  : std::ranges::any_of(cards(), [](auto& card) { return !card.second.getBuy(); }))
    {
        icon = "monthcard_icon.png";
        m_popIconKey = "monthcard";
    }
    // Cleared before the early return, so that without an icon neither the old picture nor its
    // timer stays behind.
    m_popNode->removeAllChildren();
    unschedule(&SpeBuild::onShowTextAniShip);
    if (!icon)
        return;
    Sprite* picture = CCLoadSprite::createSprite(icon);
    picture->setPosition(0, 110);
    m_popNode->addChild(picture, 2);
    buildBubble(true);
    schedule(&SpeBuild::onShowTextAniShip, 1);
}

void SpeBuild::onShowTextAniShip(float /*unused*/)
{
    if (!m_popNode)
        return;
    // The timer ticks once a second and `m_popSeconds` counts the ticks. Once the bubble has been
    // hidden for long enough it shows again and the count starts over.
    if (isBubbleDue(30))
    {
        m_popNode->setVisible(true);
        m_popSeconds = 0;
    }
    m_popSeconds += 1;
}

// The ship comes, waits and leaves

void SpeBuild::updateShipState(const std::string& state)
{
    // A given state is played as it is. An empty one is worked out from the cards: the first that
    // can be collected or bought decides, and a bought card without a waiting reward is passed
    // over. If the first card is bought and already collected and the second is unbought, the
    // result is "buy"; if no card fits, it stays "out".
    std::string shown = state;
    std::string next;
    if (state.empty())
    {
        shown = "out";
        for (auto& [id, card] : cards())
        {
            if (isCollectable(card))
            {
                shown = "come";
                next = "collect";
                break;
            }
            if (!card.getBuy())
            {
                shown = "buy";
                break;
            }
        }
    }
    changeShipAnimation(shown, next, true);
    // For an arriving ship the bubble is told "collect", the state in which the ship will settle,
    // and not the passing "come".
    addShipPop(BoxedText::create(next.empty() ? shown : next));
}

void SpeBuild::changeShipAnimation(const std::string& name, const std::string& next, bool particles)
{
    // A follow-up timeline is started by the completion callback. Without one the callback is
    // cleared, or the end of this timeline would call `resetShipAnimation` with an empty name.
    m_shipNextAnim = next;
    AnimationManager* timelines = getAnimationManager();
    if (timelines)
        timelines->setAnimationCompletedCallback(next.empty() ? nullptr : this,
                                                 next.empty() ? Handler<>()
                                                              : Handler<>(&SpeBuild::resetShipAnimation));
    if (particles)
        addShipParticle(name);
    m_shipAnim = name;
    playTimeline(name);
}

void SpeBuild::resetShipAnimation()
{
    // The copy is needed: `changeShipAnimation` takes its name by reference and overwrites
    // `m_shipNextAnim` first, so passing the member itself would leave it with an empty name.
    changeShipAnimation(std::string(m_shipNextAnim), "", true);
}

void SpeBuild::addShipParticle(const std::string& name)
{
    if (m_buildId != monthCardShip || !m_layer)
        return;
    Node* glows = childOf<ParticleBatchNode>(m_layer, glowTag,
                                             [] { return ParticleController::createParticleBatch(); });
    auto* lights = childOf<SpriteBatch>(m_layer, lightTag, [] { return batchOf("Effect_0277.png"); });
    // Both kinds are cleared whatever the name is, so "leave" or "out" ends with neither in the
    // batches; only "collect" and "buy" put new ones in.
    if (glows)
        glows->removeAllChildren();
    if (lights)
        lights->removeAllChildren();
    if (name == "collect" && glows)
    {
        const Rect& bow = m_shipRects[0];
        // The rectangles are relative to the building's corner. A bow at (10, 20) of size 40 by 60
        // puts the glow at the corner plus (30, 50), its middle.
        const Point place = corner() + bow.origin + Point(bow.size.width * 0.5f, bow.size.height * 0.5f);
        ::addParticles(glows, "BaoZangGlow_", 2, place);
    }
    else if (name == "buy" && lights)
    {
        constexpr int count = 5;
        const Rect& deck = m_shipRects[1];
        const Point base = corner() + deck.origin + Point(deck.size.width * 0.4f, 0);
        for (int i = 0; i < count; ++i)
        {
            if (Node* light = FlyCell::createCycleLight("Effect_0277.png", deck.size.height, i, count, lights,
                                                        {158, 158, 255}, base))
                addChild(light);
        }
    }
}

// A tap on it takes the reward

bool SpeBuild::canClickShip()
{
    // The card and the timeline must agree. While the ship is still in "come", a waiting reward
    // does not count yet, because `m_shipAnim` becomes "collect" only when that timeline starts.
    return std::ranges::any_of(cards(),
                               [this](auto& entry)
                               {
                                   MonthCardInfo& card = entry.second;
                                   return (isCollectable(card) && m_shipAnim == "collect") ||
                                          (!card.getBuy() && m_shipAnim == "buy");
                               });
}

void SpeBuild::clickShip(float /*unused*/)
{
    // Goes through the cards in the same order as `updateShipState` and stops at the first that
    // fits, so one tap asks for one reward at most.
    for (auto& [id, card] : cards())
    {
        if (isCollectable(card))
        {
            setWhite();
            // Registered before the command is sent, so that the answer cannot come before there
            // is a listener.
            CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(
                this, &SpeBuild::clickShipCallBack, GoldExchangeController::exchangeInfo);
            m_claimedCard = card.getItemId();
            (new MonthCardRewardCommand(m_claimedCard))->sendAndRelease();
            scheduleOnce(&SpeBuild::onCanClick, 0.2f);
            return;
        }
        if (!card.getBuy())
        {
            onClickThis();
            return;
        }
    }
    // The card has changed since the touch: the next one counts again.
    setWhite();
    scheduleOnce(&SpeBuild::onCanClick, 0.2f);
}

void SpeBuild::clickShipCallBack(RefObject* cardId)
{
    if (textIn(cardId) != m_claimedCard) // the store's packs have changed
        return;
    // Removed only after the card has matched; a notice about something else leaves the observer
    // waiting for the right one.
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(
        this, GoldExchangeController::exchangeInfo);
    if (m_shipNode)
    {
        const Size size = m_shipNode->getContentSize();
        // The ship's middle, with its scale: position (100, 50), size 80 by 40 and scale 0.5 give
        // (120, 60). The parent's position is added next, and the casts then cut off fractions.
        const Point middle = m_shipNode->getPosition() + Point(size.width / 2 * m_shipNode->getScaleX(),
                                                               size.height / 2 * m_shipNode->getScaleY());
        const Point place = middle + (getParent() ? getParent()->getPosition() : Point());
        flyGold(Point(static_cast<float>(static_cast<int>(place.x)),
                      static_cast<float>(static_cast<int>(place.y))));
    }
    // Played without touching the particles, so the glow of "collect" stays until `shipLeave`
    // clears it 2.5 seconds later.
    changeShipAnimation("buy", "", false);
    scheduleOnce(&SpeBuild::shipLeave, 2.5f);
}

/** To the display's gold, on many arcs. */
void SpeBuild::flyGold(const Point& start)
{
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    UIComponent* hud = UIComponent::getInstance();
    if (!city || !hud || !hud->m_collectNode)
        return;
    struct Arc
    {
        Point offset;
        float bend1, bend2;
    };
    constexpr Arc arcs[] = {
        {{0, -30}, 150, -50}, {{-5, -15}, 50, -20}, {{-15, -5}, -150, 50}, {{-10, 5}, -50, 20}};
    Point place = city->onGetSceenPt(start.x, start.y);
    // With a window 900 high, a point at y 700 becomes -200.
    place.y -= Director::shared()->getWinSize().height; // the display's points count from the top
    SpriteBatch* batch = batchOf("gold1.png");
    // Holds the batch and the coins together, so that `shipLeave` can remove them all with one
    // tag.
    Node* holder = Node::create();
    holder->addChild(batch);
    // Five rounds over four arcs make up to 20 calls. The value passed rises from 0 to 0.8 in
    // steps of 0.2; the limit of 2 would matter only with more than eleven rounds.
    for (int round = 0; round < 5; ++round)
    {
        for (const Arc& arc : arcs)
        {
            if (Node* gold = FlyCell::createCircle(place + arc.offset, Point(570, -60), "gold", 5, batch,
                                                   std::min(0.2f * static_cast<float>(round), 2.0f),
                                                   arc.bend1, arc.bend2))
                holder->addChild(gold);
        }
    }
    hud->m_collectNode->addChild(holder, 0, goldTag);
}

void SpeBuild::shipLeave(float /*unused*/)
{
    if (m_buildId != monthCardShip)
        return;
    changeShipAnimation("leave", "", true);
    UIComponent* hud = UIComponent::getInstance();
    if (hud && hud->m_collectNode)
        hud->m_collectNode->removeChildByTag(goldTag);
}

// The cargo ship

void SpeBuild::onAnimationPlayFinished()
{
    // Both flags are set below, so a second call returns here unless one of the setters has
    // cleared them in the meantime. The values are saved together with a single flush.
    if (getIsClickPlay() || m_buildId != cargoShip || getIsPlayAnimationFinish())
        return;
    setIsClickPlay(true);
    setIsPlayAnimationFinish(true);
    ++m_clickPlayNum;
    UserDefaults* saved = UserDefaults::shared();
    saved->setBool("SPE_BUILD_CARGO_isClickPlay", true);
    saved->setInt("SPE_BUILD_CARGO_ClickPlayNum", m_clickPlayNum);
    if (!getIsHaveClickPlay())
    {
        setIsHaveClickPlay(true);
        saved->setBool("SPE_BUILD_CARGO_isHaveClickPlay", true);
    }
    saved->flush();
    m_topNode->setVisible(true);
}

void SpeBuild::openCargo()
{
    if (GlobalData::shared()->portEventOpen)
        return;
    SoundController::sharedSound()->playEffects("city_building");
    ActivityController::getInstance()->showDailyRwd();
    tellGuide("SMC_", m_buildId);
}

/** Today's reward, and how long the next one takes. */
void SpeBuild::refreshSignState(RefObject* /*unused*/)
{
    constexpr int questionSheet = 11;
    if (!m_signNode)
        return;
    m_signNode->removeAllChildren();
    Button* button = createSignButton();
    button->setOpacity(2);
    button->addTargetWithActionForControlEvents(this, &SpeBuild::onClickRecBtn, ControlEvent::touchUpInside);
    m_signNode->addChild(button);
    const std::string picture = getSignRewardIcon();
    const bool isUnknown = picture == "wenhao.png";
    if (isUnknown)
        CCLoadSprite::doResourceByCommonIndex(questionSheet, true);
    Sprite* reward = CCLoadSprite::createSprite(picture);
    reward->setPosition(4, 53);
    reward->setAnchorPoint(Point(0.5f, 0.5f));
    CCCommonUtils::setSpriteMaxSize(reward, 120, true);
    m_signNode->addChild(reward);
    if (isUnknown)
        CCLoadSprite::doResourceByCommonIndex(questionSheet, false);

    m_titleNode->removeChildByTag(timeTag);
    // While today's reward can still be taken there is no countdown. A timer left from before
    // finds its label gone and stops itself in `showSignEndTime`.
    if (PortActController::getInstance()->m_isValid == 0)
        return;
    Sprite* frame = CCLoadSprite::createSprite("UI_biaotikuang.png");
    frame->setPosition(20, -70);
    m_titleNode->addChild(frame);
    CCLabelQJTTF* time = CCLabelQJTTF::create("", 20);
    time->setFntFile("Arial_Bold_Border.fnt");
    time->setColor({255, 198, 0});
    time->setAnchorPoint(Point(0.5f, 0.5f));
    time->setPosition(frame->getPosition());
    m_titleNode->addChild(time, 0, timeTag);
    // Called once by hand, or the label would stay empty until the first tick a second later.
    showSignEndTime(0);
    schedule(&SpeBuild::showSignEndTime, 1);
}

void SpeBuild::showSignEndTime(float /*unused*/)
{
    constexpr int day = 86400;
    auto* label = dynamic_cast<CCLabelQJTTF*>(m_titleNode->getChildByTag(timeTag));
    if (!label)
    {
        unschedule(&SpeBuild::showSignEndTime);
        return;
    }
    // Seconds left until the world's next day: 3600 seconds into a day, 86400 - 3600 gives 82800,
    // or 23 hours. Exactly at the change of day it is the full 86400.
    label->setString(CC_SECTOA(day - worldTime() % day));
}

std::string SpeBuild::getSignRewardIcon()
{
    const PortActController* port = PortActController::getInstance();
    // The remainder keeps the key between 1 and 7 for days from 0 up: day 6 gives 7, and day 7
    // starts again at 1. A day without an entry, an empty reward or a first item without a value
    // falls through to the second picture.
    const auto today = port->m_dailyRewards.find(port->m_currentDay % 7 + 1);
    const bool hasReward =
        today != port->m_dailyRewards.end() && today->second.reward && today->second.reward->count() > 0;
    const auto* reward = hasReward ? dynamic_cast<ValueDict*>(today->second.reward->first()) : nullptr;
    const ValueDict* value = reward ? reward->getDict("value") : nullptr;
    return value && value->getInt("id") == ItemId::portReward ? "item783.png" : "item606.png";
}

// The month card's building

void SpeBuild::addMonthCardSign()
{
    Sprite* card = CCLoadSprite::createSprite("com01_yueka.png");
    card->setPosition(0, 60);
    card->setAnchorPoint(Point(0.5f, 0.5f));
    m_topNode->addChild(card);
    // The node sits 50 below the centre and the card 60 above the node, so the card ends up 10
    // above the centre.
    m_topNode->setPosition(centre() - Point(0, 50));
    m_topNode->setScale(1);
}

/** Only the first card counts: its reward waits, or it can be bought. */
void SpeBuild::updateMonthCardState()
{
    // An earlier blinking would go on switching the sign on and off, even for a reward that should
    // show steadily.
    m_topNode->stopAllActions();
    m_topNode->setVisible(false);
    if (cards().empty())
        return;
    MonthCardInfo& card = cards().begin()->second;
    if (isCollectable(card))
        m_topNode->setVisible(true);
    else if (!card.getBuy())
        m_topNode->runAction(RepeatForever::create(
            Sequence::create(DelayTime::create(3), Hide::create(), DelayTime::create(3), Show::create())));
    else
        schedule(&SpeBuild::checkMonthCardReward, 1);
}

void SpeBuild::checkMonthCardReward(float /*unused*/)
{
    if (std::ranges::none_of(cards(), [](auto& entry) { return isCollectable(entry.second); }))
        return;
    // Stopped before the update, because `updateMonthCardState` may schedule this check again and
    // a later unschedule would cancel it.
    unschedule(&SpeBuild::checkMonthCardReward);
    updateMonthCardState();
}
