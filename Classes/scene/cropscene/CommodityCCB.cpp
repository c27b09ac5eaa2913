/*
 * Shows the merchant's stall as the controller's data describe it, and asks the server for news
 * when his time runs out. Notices of a new state choose the picture, the icon and the timers; a
 * clock ticks each second and, once the end has passed, gives way to a slower one that repeats the
 * request. Taps on the stall are delayed a little for a highlight, while the icon leads to the
 * same click at once.
 */
#include "scene/cropscene/CommodityCCB.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/LogInData.h"
#include "Net/command/CommodityCommands.h"
#include "controller/CommodityController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "model/ServerTime.h"
#include "view/shapes/OnStage.h"

namespace
{
constexpr int away = 1; // the merchant's state
constexpr int rareTrader = 2;
constexpr float talkPause = 20;
constexpr float askPause = 10;

// Computed from the controller's end time at each call, so a new end time counts without
// restarting a timer.
int secondsLeft()
{
    return secondsUntil(CommodityController::getInstance()->m_endTime);
}

void ask(CommodityController::Mode mode)
{
    (new CommodityGetCommand(mode))->sendAndRelease();
}
} // namespace

CommodityCCB* CommodityCCB::create()
{
    return createWith<CommodityCCB>(&CommodityCCB::init);
}

bool CommodityCCB::init()
{
    CCBLoadFile("picCommodity", this, this);
    // The layout has to be loaded before this, as loading is what binds m_mainNode. The sprites
    // are kept for the highlight of a tap.
    for (Node* child : m_mainNode->getChildren())
        if (auto* picture = dynamic_cast<Sprite*>(child))
            m_pictures.emplace_back(picture);
    observeOnStage(this, CommodityController::stateChange, &CommodityCCB::updateState);
    observeOnStage(this, CommodityController::arrival, &CommodityCCB::showACTCell);
    observeOnStage(this, LogInData::renewed, &CommodityCCB::askAfterLostOrder);
    schedule(&CommodityCCB::onTime, 1);
    ask(CommodityController::refresh);
    addIcon();
    return true;
}

void CommodityCCB::addIcon()
{
    Node* holder = Node::create();
    holder->setPosition(85, 160);
    addChild(holder);
    m_icon = Button::create(CCLoadSprite::createScale9Sprite("but_03.png"));
    m_icon->setPreferredSize({88, 100});
    m_icon->setAnchorPoint({0.5f, 0});
    m_icon->setPosition(0, 0);
    m_icon->setTouchPriority(4);
    m_icon->setScale(0.9f);
    m_icon->addTargetWithActionForControlEvents(this, &CommodityCCB::onIcon, ControlEvent::touchUpInside);
    holder->addChild(m_icon);
    // The sign is a child of the button, so updateState hides both at once. Its place is in the
    // button's space: (43, 54) is near the middle of 88 by 100.
    Sprite* sign = CCLoadSprite::createSprite("icon_mysterious.png");
    sign->setPosition(43, 54);
    sign->setScale(0.6f);
    CCCommonUtils::setSpriteMaxSize(sign, 120, true);
    m_icon->addChild(sign);
    CCCommonUtils::playNodeRotation(m_icon);
}

bool CommodityCCB::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_mainNode, m_touchNode, m_timeLabel, m_timeNode);
}

// The merchant

/** He only comes to a city of some size. */
bool CommodityCCB::isExpected()
{
    return FunBuildController::getInstance()->getMainCityLv() >=
           CommodityController::getInstance()->m_cityLevel;
}

void CommodityCCB::updateState(RefObject* /*unused*/)
{
    const auto* merchant = CommodityController::getInstance();
    // A city that is too small gets the same empty stall as an absent merchant, but without the
    // countdown, since waiting wouldn't bring him.
    const bool isAway = merchant->m_state == away || !isExpected();
    playTimeline(isAway ? "0" : merchant->m_traderType == rareTrader ? "2" : "1");
    m_timeNode->setVisible(isAway && isExpected());
    m_icon->setVisible(!isAway);
    // News has come, so the repeated request stops; onTime below starts it again if the new end
    // time has passed too.
    unschedule(&CommodityCCB::updateTime);
    if (!isExpected())
        return;
    schedule(&CommodityCCB::onTime, 1);
    if (!isAway)
        return;
    m_timeLabel->setString(CC_SECTOA(secondsLeft()));
    // Only his absence gets here: the bubble is told to go, and the timer that would bring it back
    // is stopped.
    post(leaves, getParent());
    unschedule(&CommodityCCB::updateShowACTCell);
}

void CommodityCCB::onTime(float /*seconds*/)
{
    // Zero still counts as running. Below it, one request goes out now and others follow every 10
    // seconds until updateState hears an answer.
    if (secondsLeft() >= 0)
    {
        m_timeLabel->setString(CC_SECTOA(secondsLeft()));
        return;
    }
    schedule(&CommodityCCB::updateTime, askPause);
    unschedule(&CommodityCCB::onTime);
    ask(CommodityController::refresh);
}

void CommodityCCB::updateTime(float /*unused*/)
{
    ask(CommodityController::refresh);
}

/** He may have traded or been sent away unheard, and the data leave him out. */
void CommodityCCB::askAfterLostOrder(RefObject* /*unused*/)
{
    const LogInData* data = LogInData::shared();
    if (data->followLost("mysterious.buy.item") || data->followLost("mysterious.banish"))
        ask(CommodityController::refresh);
}

void CommodityCCB::showACTCell(RefObject* /*unused*/)
{
    // He talks at once on arrival, since the timer's first call comes only after 20 seconds.
    updateShowACTCell(0);
    schedule(&CommodityCCB::updateShowACTCell, talkPause);
}

void CommodityCCB::updateShowACTCell(float /*unused*/)
{
    // Tested at every tick, because updateState stops this timer only when he is away from a city
    // that is large enough.
    if (isExpected() && CommodityController::getInstance()->m_state == CommodityController::present)
        post(talks, getParent());
}

// Taps

bool CommodityCCB::ccTouchBegan(Touch* touch)
{
    const Node* holder = m_touchNode->getParent();
    // The node's position is in its parent's space, so the touch is converted to that space, too.
    // The position serves as the rectangle's corner, whatever the node's anchor.
    return holder && Rect(m_touchNode->getPosition(), m_touchNode->getContentSize())
                         .containsPoint(holder->convertTouchToNodeSpace(touch));
}

void CommodityCCB::ccTouchEnded(Touch* touch)
{
    // The finger must also be lifted over the stall. Further taps are dropped until onClickThis
    // has run, 0.1 seconds later.
    if (!m_canClick || !ccTouchBegan(touch))
        return;
    m_canClick = false;
    playShadow();
    scheduleOnce(&CommodityCCB::onClickThis, 0.1f);
}

void CommodityCCB::onIcon(RefObject* /*sender*/, unsigned /*event*/)
{
    onClickThis(0);
}

void CommodityCCB::onClickThis(float /*unused*/)
{
    if (isExpected())
        ask(CommodityController::stallTapped);
    else
        hint("151016", {std::to_string(CommodityController::getInstance()->m_cityLevel)});
    // Ends the highlight and admits taps again, whichever way the click came; after a click on the
    // icon there may be no highlight to end.
    stopShadow();
    m_canClick = true;
}

void CommodityCCB::playShadow()
{
    for (Sprite* picture : m_pictures)
        if (picture->isVisible())
            picture->runAction(RepeatForever::create(
                Sequence::create(HighlightIn::create(0.5f), HighlightOut::create(0.5f))));
}

void CommodityCCB::stopShadow()
{
    // Goes through hidden pictures as well, as one may have been hidden since its highlight began.
    // Stopping the action can leave a picture half lit, hence the reset.
    for (Sprite* picture : m_pictures)
    {
        picture->stopAllActions();
        picture->setHighlighted(false);
    }
}
