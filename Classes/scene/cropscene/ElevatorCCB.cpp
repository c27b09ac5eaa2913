/*
 * Shows the port's elevator according to the time of the next cargo reward. At the start it takes
 * the matching state without an arrival; from then on a tick each second updates the countdown or
 * lets the elevator arrive, and the notice of a collected reward sends it off. All changes pass
 * through setState, which also adds or removes the reward's button.
 */
#include "scene/cropscene/ElevatorCCB.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/PortActController.h"
#include "controller/SoundController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "view/popup/city/TimeRwdShowView.h"
#include "view/popup/events/PortActView.h"
#include "view/shapes/OnStage.h"

namespace
{
// A cargo time of 0 or less means that there is no reward to wait for, so secondsLeft only has a
// meaning when this is true.
bool hasReward()
{
    return PortActController::getInstance()->m_cargoTime > 0;
}

int secondsLeft()
{
    return secondsUntil(PortActController::getInstance()->m_cargoTime);
}
} // namespace

ElevatorCCB* ElevatorCCB::create()
{
    return createWith<ElevatorCCB>(&ElevatorCCB::initElevatorCCB);
}

bool ElevatorCCB::initElevatorCCB()
{
    CCBLoadFile("Elevator", this, this);
    observeOnStage(this, PortActController::cargoRewardEnd, &ElevatorCCB::newTimeRewardEnd);
    schedule(&ElevatorCCB::updateLeftTime, 1);
    checkLeftTime();
    return true;
}

bool ElevatorCCB::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_upEffectNode, m_textNode, m_timeEventlabel, m_spr);
}

ControlHandler ElevatorCCB::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickElevator", &ElevatorCCB::onClickElevator);
}

// States

void ElevatorCCB::setState(int state)
{
    // updateLeftTime asks for arriving at every tick once the time is up, so neither a running
    // arrival nor an elevator that already waits may start over. One that is counting down is
    // already gone and can't leave again.
    if (state == m_state || (state == arriving && m_state == waiting) ||
        (state == leaving && m_state == countingDown))
        return;
    if (state >= arriving && state <= withoutReward)
        m_textNode->setVisible(state == leaving || state == countingDown);
    switch (state)
    {
    case arriving:
        // The button appears only when the arrival has played to its end.
        playTimeline("lai", &ElevatorCCB::addSpeBuildState);
        break;
    case waiting:
        // No timeline plays in this state, so the picture is made opaque directly; the resting
        // states below hide it the same way.
        m_spr->setOpacity(255);
        addSpeBuildState();
        break;
    case leaving:
        removeSpeBuildState();
        playTimeline("zou");
        break;
    case countingDown:
    case withoutReward:
        m_spr->setOpacity(0);
        removeSpeBuildState();
        break;
    default:
        break;
    }
    m_state = state;
}

void ElevatorCCB::checkLeftTime()
{
    const int left = secondsLeft();
    // Goes straight to a resting state: with 30 seconds left it counts down, with 0 it waits,
    // where updateLeftTime would play the arrival.
    setState(!hasReward() ? withoutReward : left > 0 ? countingDown : waiting);
    if (hasReward() && left > 0)
        m_timeEventlabel->setString(CC_SECTOA(left));
}

void ElevatorCCB::updateLeftTime(float /*unused*/)
{
    const int left = secondsLeft();
    if (!hasReward())
        setState(withoutReward);
    else if (left > 0)
        m_timeEventlabel->setString(CC_SECTOA(left));
    else
        setState(arriving);
}

void ElevatorCCB::newTimeRewardEnd(RefObject* /*unused*/)
{
    setState(leaving);
}

// The reward's button

void ElevatorCCB::addSpeBuildState()
{
    // Called even when no button follows, as the test for the reward comes after it.
    PortActController::getInstance()->addPush();
    if (!PortActController::getInstance()->isCanRwd())
        return;
    // Clears what an earlier call left, so that buttons and rotations don't pile up.
    m_upEffectNode->stopAllActions();
    m_upEffectNode->removeAllChildren();
    Button* button = Button::create(CCLoadSprite::createScale9Sprite("but_03.png"));
    button->setPreferredSize({88, 100});
    button->setAnchorPoint({0.5f, 0});
    button->setPosition(0, 0);
    button->setTouchPriority(4);
    button->addTargetWithActionForControlEvents(this, &ElevatorCCB::onClickRecBtn,
                                                ControlEvent::touchUpInside);
    m_upEffectNode->addChild(button);
    Sprite* icon = CCLoadSprite::createSprite("icon_cargoOk.png");
    icon->setPosition(0, 60);
    icon->setScale(0.85f);
    m_upEffectNode->addChild(icon);
    m_upEffectNode->setScale(1);
    CCCommonUtils::playNodeRotation(m_upEffectNode);
    m_upEffectNode->setVisible(true);
}

void ElevatorCCB::removeSpeBuildState()
{
    m_upEffectNode->stopAllActions();
    m_upEffectNode->removeAllChildren();
    m_upEffectNode->setVisible(false);
}

void ElevatorCCB::onClickRecBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // The reward is tested anew, since its time may have changed after the button was added:
    // without one the button goes, and with time left there is only a hint.
    if (!hasReward())
        setState(withoutReward);
    else if (secondsLeft() > 0)
        hint("111094");
    else if (TimeRwdShowView* view = TimeRwdShowView::create())
        openPopup(view);
}

// The port

void ElevatorCCB::onClickElevator(RefObject* /*sender*/, unsigned /*event*/)
{
    onClickThis();
}

void ElevatorCCB::onClickThis(float /*unused*/)
{
    // Returns before the sound, so such a tap stays silent.
    if (GlobalData::shared()->portEventOpen)
        return;
    SoundController::sharedSound()->playEffects("city_building");
    if (PortActView* view = PortActView::create(0, 0))
        openPanel(view);
}
