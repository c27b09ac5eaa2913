/*
 * Keeps the markers over a building in step with its state by comparing what is true now with what
 * was shown at the last tick. canShowState is the entry: it sends the building's type to one
 * method for output, help, prayer, fire or queue work, then settles the idle bubble. m_isShowState
 * remembers what was shown, so that bubbles and timelines mostly start on a change. m_buildState
 * holds the state bubble and m_buildFree the idle one; both are null while none stands. The
 * hunting sign under m_signNode has its own refresh and countdown.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/QJSkeletonAnimation.h"
#include "Ext/ScalarIn.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/files/CCFileUtils.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/cropscene/BuildFree.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildState.h"
#include "view/popup/monsters/HuntMonsterView.h"

#include <cstdlib>

// Which bubble stands over a building. The city asks once a second.

namespace
{
using enum FunBuildController::Type;

constexpr int materials = 12;
// refreshSignState puts this tag on the sign's holder, and isCallingForHunt and updateSignCCBCD
// find it again by the same number.
constexpr int signTag = 100;

bool isResourceType(int type)
{
    // Relies on the order of the enumerators: a type inserted between quarry and farm would count
    // as a resource building without a change here.
    return type >= quarry && type <= farm;
}

/** Those that ask for work while they have none. */
bool asksForWork(int type)
{
    // The range from barracks to siegeWorkshop depends on the enumerator order too, while the
    // other three are named one by one.
    return type == academy || type == trapWorkshop || (type >= barracks && type <= siegeWorkshop) ||
           type == hospital;
}
} // namespace

// The state bubble

void FunBuild::addFunBuildState()
{
    // What could be collected or helped with makes room for the time bar.
    const bool offers = isResourceType(type()) || type() == embassy;
    if (offers && m_buildState && !m_buildState->isOfWork() && m_info->state != FunBuildInfo::idle)
    {
        removeFunBuildState();
        // The flag goes with the bubble, so that the next tick of showOutputState takes the output
        // as not yet shown.
        m_isShowState = false;
    }
    // At most one state bubble exists for a building, which makes repeated calls harmless. Callers
    // test m_buildState again afterwards, as nothing is made without a layer or when create fails.
    if (!m_upLayer || m_buildState)
        return;
    removeTips();
    m_buildState = FunBuildState::create(m_buildingKey);
    if (!m_buildState)
        return;
    // The scale lifts the bubble above the corner: at 1.0 it adds nothing, at 1.5 it adds 50.
    m_buildState->setPosition(static_cast<float>(m_parentX + m_mainNodeW / 2),
                              static_cast<float>(m_parentY + (m_buildSprScale - 1.0) * 100));
    m_upLayer->addChild(m_buildState, m_zOrder);
}

void FunBuild::removeFunBuildState()
{
    if (!m_upLayer || !m_buildState)
        return;
    m_buildState->removeFromParent();
    // Reset at once, because addFunBuildState refuses to make a new bubble while this is set.
    m_buildState = nullptr;
}

void FunBuild::onRemoveBuildState(RefObject* key)
{
    // The key arrives as a boxed number, and a building whose own key differs ignores the call.
    if (numberIn(key) == m_buildingKey && m_info && !m_isQuickTroop)
    {
        removeFunBuildState();
        if (type() != trapWorkshop)
            playTimeline("TrainingFadeOut");
        if (type() == forge)
            stopForgeFire();
        if (type() == workshop)
            onHideSpeParticle();
        else
            onHideParticle();
        onShowParticleByType(2);
        // With several forges, only the one that getMaxLvBuildByType names posts this, so the tip
        // is not asked for repeatedly.
        if (FunBuildController::getInstance()->getMaxLvBuildByType(forge) == m_buildingKey)
            post("showEquipTips");
    }
}

void FunBuild::addWorkShopBuildState(RefObject* /*unused*/)
{
    if (type() != workshop || !m_upLayer || m_buildState)
        return;
    addFunBuildState();
    if (m_buildState)
        m_buildState->setPositionY(static_cast<float>(m_parentY));
    // With the flag cleared, the next tick that finds the queue busy starts over with FadeIn and
    // showProduct. The old figure and product are taken away here so that they do not stand twice.
    m_isShowState = false;
    m_upEffectNode->removeAllChildren();
}

void FunBuild::canShowState()
{
    if (!m_info)
        return;
    const int queue = CCCommonUtils::getQueueTypeByBuildType(type());
    // A queue type of 0 or less means that the building has no queue, and it then counts as not
    // busy.
    const bool isBusy = queue > 0 && QueueController::getInstance()->getQueueNumByType(queue) > 0;
    // The order matters: the types tested by name come first and never reach showQueueState, even
    // if they have a queue type.
    if (isResourceType(type()))
        showOutputState();
    else if (type() == embassy)
        showHelpState();
    else if (type() == wishingWell)
        showPrayerState();
    else if (type() == mainCity)
        showFire();
    else if (queue > 0)
        showQueueState(isBusy);
    // Apart from the chain above, since a barracks, for example, needs both its queue bubble and
    // its idle bubble settled in one tick.
    if (asksForWork(type()))
        showFreeState(isBusy);
    // Comes last so that an idle bubble made a moment ago is hidden too while the building's
    // buttons are shown.
    hideFreeState(GlobalData::shared()->buildButtonsShown);
}

/** The bubble comes with the work of a queue, and stays while its results wait. */
void FunBuild::showQueueState(bool isBusy)
{
    // Only these two leave something to collect; for the others the bubble goes as soon as the
    // queue is empty.
    const bool makesGoods = type() == forge || type() == workshop;
    if (isBusy && !m_isShowState)
    {
        // Set before the effects, so a queue that stays busy passes this branch once and FadeIn is
        // not restarted at each tick.
        m_isShowState = true;
        addFunBuildState();
        if (type() != hospital)
            playTimeline("FadeIn");
        if (type() == forge)
            drowEffectSpr(0, 0);
        else if (type() == workshop)
            showProduct();
    }
    else if (!isBusy && m_isShowState)
    {
        m_isShowState = false;
        if (type() == workshop)
        {
            m_upEffectNode->removeAllChildren();
            onHideSpeParticle();
        }
        if (makesGoods && isCanRecState())
        {
            // The same bubble is kept and switched to its collecting look instead of being
            // replaced.
            if (m_buildState)
                m_buildState->onShowRecState();
            onShowParticleByType(1);
            if (type() == workshop)
                QueueController::getInstance()->refreshMateQueue(m_buildingKey);
        }
        else
        {
            removeFunBuildState();
            if (type() == forge)
            {
                onHideParticle();
                stopForgeFire();
            }
        }
        if (type() != hospital)
            playTimeline(makesGoods || type() == academy ? "FadeOut" : "TrainingFadeOut");
    }
    else if (!isBusy && type() == workshop)
        showFinishedGoods();
    else if (!isBusy && type() == forge && !m_buildState && m_info->state == FunBuildInfo::idle &&
             isCanRecState()) // forged while the player was away
    {
        // The flag stays false here; it is the test for a missing m_buildState that keeps this
        // branch from running again at the next tick.
        addFunBuildState();
        if (m_buildState)
            m_buildState->onShowRecState();
        onShowParticleByType(1);
    }
}

static void addCraftsman(Node* holder)
{
    constexpr const char* skeleton = "Spine/Imperial/lianjingongfang.json";
    constexpr const char* atlas = "Imperial/Imperial_30.atlas";
    constexpr float loopSeconds = 8;
    // Without both files the holder stays empty and the workshop simply runs without a figure.
    if (!CCFileUtils::shared()->isFileExist(skeleton) || !CCFileUtils::shared()->isFileExist(atlas))
        return;
    auto* figure = new QJSkeletonAnimation(skeleton, atlas, 1);
    figure->setVisibleStop(false);
    figure->setPosition(100, -20);
    holder->addChild(figure);
    // The holder took its own reference in addChild, so giving up the one from new leaves the
    // holder as the owner.
    figure->release();
    // Stretches or shortens the animation to eight seconds a loop: one that ends at 4 seconds gets
    // a time scale of 0.5.
    if (const TrackEntry* work = figure->setAnimation(0, "gongzuo", true))
        figure->setTimeScale(work->getEndTime() / loopSeconds);
}

/** Somebody works before the workshop, and what he is making hovers over it. */
void FunBuild::showProduct()
{
    onShowParticleByType(7);
    addCraftsman(m_upEffectNode);
    auto& queues = GlobalData::shared()->queueMap;
    const auto job = queues.find(QueueController::getInstance()->getMinTimeQidByType(materials));
    // No job found leaves the craftsman at work with nothing hovering above him.
    if (job == queues.end())
        return;
    const int itemId = QueueController::getItemId(job->second.key);
    Sprite* product = CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(itemId)));
    product->setPosition(100, 70);
    // The two moves cancel out, so the picture bobs by 20 once a second without drifting from its
    // place.
    product->runAction(RepeatForever::create(
        Sequence::create(MoveBy::create(0.5f, Point(0, 20)), MoveBy::create(0.5f, Point(0, -20)))));
    m_upEffectNode->addChild(product);
    m_upEffectNode->setZOrder(999999);
}

void FunBuild::showFinishedGoods()
{
    // Runs at each tick while the workshop's queue is empty and the flag is down. The bubble is
    // removed only from an idle building, because otherwise it may belong to an upgrade under way.
    if (!isCanRecState())
    {
        if (m_info->state == FunBuildInfo::idle)
            removeFunBuildState();
        onHideSpeParticle();
        return;
    }
    auto& queues = GlobalData::shared()->queueMap;
    const auto job = queues.find(QueueController::getInstance()->getMinTimeQidByType(materials));
    // An existing bubble is left alone, and a job with an empty allId has nothing to announce.
    if (m_buildState || job == queues.end() || job->second.allId.empty())
        return;
    addFunBuildState();
    if (m_buildState)
        m_buildState->onShowRecState();
    onShowParticleByType(1);
}

void FunBuild::showOutputState()
{
    const bool isFull = FunBuildController::getInstance()->canShowOutPut(m_buildingKey);
    const bool grows = type() == lumberMill || type() == farm;
    // What was collected from it may have grown again by the next tick.
    const bool isEmptied = m_isShowState && m_buildState && !m_buildState->isOfWork() &&
                           !m_buildState->isPressed() && !m_buildState->isGetNodeDisplay();
    // Clearing the flag here lets the next test add a fresh bubble in the same tick. Without it,
    // full output would meet a flag that is still up and an emptied bubble would stay.
    if (isFull && isEmptied)
    {
        removeFunBuildState();
        m_isShowState = false;
    }
    if (isFull && !m_isShowState)
    {
        addFunBuildState();
        m_isShowState = true;
        if (grows)
            playTimeline("GrowthProcess");
    }
    else if (!isFull && m_isShowState && !(m_buildState && m_buildState->isPressed()))
    {
        // A pressed bubble is spared by the condition above and goes at a later tick, once it is
        // no longer pressed.
        removeFunBuildState();
        m_isShowState = false;
        if (grows)
            playTimeline("Havest");
    }
    else if (type() == farm)
        playTimeline("Default");
}

void FunBuild::showHelpState()
{
    const bool isAsked = player().allianceInfo.helpcount > 0;
    if (isAsked)
    {
        // Repeated at each tick while help is asked for; addFunBuildState returns early if a
        // suitable bubble already stands.
        m_isShowState = true;
        addFunBuildState();
        if (m_buildState && !m_buildState->isHlpNodeDisplay()) // a member may ask right after the last help
            m_buildState->onCheckAllianceHelp();
    }
    else if (!isAsked && m_isShowState)
    {
        if (m_buildState)
            m_buildState->onHideBtn(FunBuildState::collect);
        // On a building that is not idle the bubble stays for the work, and only its collect
        // button has been hidden.
        if (m_info->state == FunBuildInfo::idle)
            removeFunBuildState();
        m_isShowState = false;
    }
}

void FunBuild::showPrayerState()
{
    constexpr int place = 12; // of the well, among the zones
    const bool isFree = GlobalData::shared()->sacrificeInfo.canFreePray();
    if (isFree)
    {
        // Also once the bubble of an upgrade has made room
        for (const auto& [id, zone] : FunBuildController::getInstance()->m_bigTiles)
        {
            if (zone.pos == place && zone.state != 1)
                addTips();
        }
        m_isShowState = true;
        // Arms the effect for the time after the free prayer. Once that is used up, the first tick
        // removes the tips, the second plays the effect and sets this again, and later ticks do
        // nothing.
        m_sacrificePlayed = false;
    }
    else if (!isFree && m_isShowState)
    {
        removeTips();
        m_isShowState = false;
        onHideSpeParticle();
    }
    else if (!isFree && !m_sacrificePlayed)
    {
        m_sacrificePlayed = true;
        playsacfriceEffect();
    }
}

void FunBuild::showFire()
{
    const bool burns = GlobalData::shared()->cityFireEndTime > WorldController::getInstance()->getTime();
    // Without this early return the particles would be started or stopped again at each tick.
    if (burns == m_isBurning)
        return;
    m_isBurning = burns;
    if (burns)
        onShowParticle();
    else
        onHideParticle();
}

// Counts the calls that find the output full and plays an attack once the count passes a limit
// drawn anew each time. With a draw of 0 the sixth such call is enough; with a draw of 3 it takes
// the ninth.
void FunBuild::canPlayAttackAni()
{
    const bool isFull = FunBuildController::getInstance()->canShowOutPut(m_buildingKey);
    if (isFull)
        ++m_attackCount;
    if (isFull && m_attackCount > GlobalData::shared()->getRand(0, 10) + 5)
    {
        playTimeline("Attack");
        m_attackCount = 0;
        m_isAttackPlayed = true;
        if (slot() <= 30 && PopupViewController::getInstance()->getCurrViewCount() == 0)
            post("attack_zombie", slot());
    }
    else if (m_isAttackPlayed)
    {
        // The first call after an attack that does not start another one returns the building to
        // its growing look.
        playTimeline("Growth");
        m_isAttackPlayed = false;
    }
}

// The idle bubble: one for each type

void FunBuild::showFreeState(bool isBusy)
{
    // True when something waits for an order: casualties in a hospital, an empty queue elsewhere.
    const bool hasWork = type() == hospital ? ArmyController::getInstance()->getTotalDead() > 0 : !isBusy;
    QueueController* queues = QueueController::getInstance();
    // Kept for the type and not for the building, so of several barracks of one type a single one
    // carries the idle bubble.
    const bool isShown = queues->getFreeState(type());
    // A state bubble takes precedence: while one stands, the idle bubble is removed or not added.
    if (!m_buildState && hasWork)
    {
        if (!isShown && FunBuildController::getInstance()->getMainCityLv() > 0)
            addFreeState(type());
    }
    else if (isShown)
        removeFreeState(type());
}

void FunBuild::addFreeState(int type)
{
    // Derived from the key so that each building finds its own bubble on the shared layer: key 12
    // gives tag 24.
    const int tag = m_buildingKey * 2;
    if (!m_showFreeState || !m_upLayer || m_buildFree || m_upLayer->getChildByTag(tag))
        return;
    m_buildFree = BuildFree::create(m_buildingKey);
    if (!m_buildFree)
        return;
    m_buildFree->setPosition(static_cast<float>(m_parentX + m_mainNodeW / 2),
                             static_cast<float>(m_parentY) + 80 * m_buildSprScale);
    m_upLayer->addChild(m_buildFree, m_buildingKey, tag);
    // Marked only after the bubble is in place; a failed create leaves the type open for another
    // building.
    QueueController::getInstance()->updateFreeState(type, true);
}

void FunBuild::removeFreeState(int type)
{
    if (!m_buildFree) // another building of the type may have it
        return;
    // Frees the type, so another building of it can take the idle bubble at its next tick.
    QueueController::getInstance()->updateFreeState(type, false);
    m_buildFree->removeFromParent();
    m_buildFree = nullptr;
}

void FunBuild::hideFreeState(bool hide)
{
    // Hiding leaves the type marked as shown, so no other building puts up a bubble in the
    // meantime.
    if (m_buildFree)
        m_buildFree->setVisible(!hide);
    if (m_signNode)
        m_signNode->setVisible(!hide);
}

void FunBuild::delayShowFreeState(float seconds)
{
    scheduleOnce(&FunBuild::scheduleDelayShowFreeState, seconds);
}

void FunBuild::showGlowEff()
{
    if (m_buildFree)
        m_buildFree->showGlowEff();
}

void FunBuild::hideGlowEff()
{
    if (m_buildFree)
        m_buildFree->hideGlowEff();
}

// The watch tower calls for the hunt when the army can take the next monster.

void FunBuild::refreshSignState(RefObject* /*unused*/)
{
    if (type() != watchTower || !m_signNode)
        return;
    ArmyController* army = ArmyController::getInstance();
    const int own = static_cast<int>(army->refreshCurArmsMax());
    const int next = static_cast<int>(army->refreshNextMonsterArms());
    // The army must be strictly stronger: 500 against 500 brings no sign, 501 does. Returning here
    // leaves an earlier sign as it was.
    if (next >= own || !ArmyController::hasStaminaForHunt())
        return;
    // Takes away the sign of an earlier refresh, or a second one would be stacked on it with the
    // same tag.
    m_signNode->removeAllChildren();
    m_signNode->stopAllActions();
    m_signNode->setZOrder(100);
    m_signNode->setPosition(130, 230);
    Node* holder = Node::create();
    holder->setPosition(50, 0);
    m_signNode->addChild(holder, 0, signTag);

    const Size size(88, 100);
    Button* button = Button::create(CCLoadSprite::createScale9Sprite("but_03.png"));
    button->setPreferredSize(size);
    button->setAnchorPoint(Point(0.5f, 0));
    button->setPosition(0, 0);
    button->setTouchPriority(4);
    button->addTargetWithActionForControlEvents(this, &FunBuild::onClickRecBtn, ControlEvent::touchUpInside);
    holder->addChild(button);
    m_signNode->setContentSize(size);
    Sprite* monster = CCLoadSprite::createSprite("HunterMonster.png");
    CCCommonUtils::setSpriteMaxSize(monster, 120, true);
    monster->setPosition(43, 54);
    button->addChild(monster);
    // The turns add up to zero (15 - 30 + 22 - 14 + 7), so the button ends upright, rests for two
    // seconds and does not tilt further with each round.
    button->runAction(RepeatForever::create(
        Sequence::create(RotateBy::create(0.1f, 15), RotateBy::create(0.1f, -30), RotateBy::create(0.1f, 22),
                         RotateBy::create(0.1f, -14), RotateBy::create(0.1f, 7), DelayTime::create(2))));
    m_signNode->setVisible(true);
    post(QueueController::freeMonster);
}

bool FunBuild::isCallingForHunt() const
{
    // Both levels count: hideFreeState and a click switch the node, while the countdown switches
    // the tagged holder inside it.
    const Node* sign = m_signNode && m_signNode->isVisible() ? m_signNode->getChildByTag(signTag) : nullptr;
    return sign && sign->isVisible();
}

void FunBuild::updateSignCCBCD(float seconds)
{
    if (!m_signNode)
        return;
    // The countdown is a static of HuntMonsterView and runs on even before a sign has been made.
    // The sign shows once it has dropped below zero and there is stamina for a hunt.
    HuntMonsterView::s_cdShowView -= seconds;
    if (Node* sign = m_signNode->getChildByTag(signTag))
        sign->setVisible(HuntMonsterView::s_cdShowView < 0 && ArmyController::hasStaminaForHunt());
}

void FunBuild::onClickRecBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!m_signNode || !m_signNode->isVisible())
        return;
    // Hidden before the panel opens, so a second touch that follows at once is turned away by the
    // test above.
    m_signNode->setVisible(false);
    openPanel(HuntMonsterView::create());
}
