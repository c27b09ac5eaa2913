#include "controller/TouchSprite.h"

#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/base/Clock.h"
#include "engine/director/Director.h"
#include "engine/input/TouchDispatcher.h"
#include "view/shapes/OnStage.h"

namespace
{
/**
 * The second half of a double tap on a button that has closed everything: it would press what lay below. It
 * asks before all buttons: a building's ring may have opened there, and those of a question take their taps
 * for themselves.
 */
class SecondTap : public Node, public TouchDelegate
{
public:
    bool init() override
    {
        touchesOnStage(this, -101, Swallow::yes);
        observeOnStage(this, PopupViewController::allClosed, &SecondTap::popupsClosed, Missed::forget);
        return true;
    }
    bool ccTouchBegan(Touch* touch, TouchEvent* /*event*/) override
    {
        constexpr double doubleTap = 0.8; // for an impatient finger, and an answer on the way
        constexpr double notYetSeen = 0.4;
        constexpr float sameSpot = 40;
        const double now = Clock::running();
        const bool isSecond = m_closedAt >= m_touchedAt && now - m_touchedAt < doubleTap &&
                              now - m_closedAt < notYetSeen &&
                              touch->getLocation().distance(m_spot) < sameSpot &&
                              PopupViewController::getInstance()->getCurrViewCount() == 0;
        if (!isSecond)
        {
            m_touchedAt = now;
            m_spot = touch->getLocation();
        }
        return isSecond;
    }

private:
    void popupsClosed(RefObject* /*unused*/) { m_closedAt = Clock::running(); }

    Point m_spot;
    double m_touchedAt = -1;
    double m_closedAt = -1;
};
} // namespace

TouchSprite* TouchSprite::create()
{
    return createWith<TouchSprite>(&TouchSprite::init);
}

bool TouchSprite::init()
{
    setContentSize(Director::shared()->getWinSize());
    if (Layer* layer =
            SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelTouchCatcher))
        layer->addChild(this);
    addChild(createWith<SecondTap>(&SecondTap::init));
    return true;
}

void TouchSprite::onEnter()
{
    Node::onEnter();
    TouchDispatcher::shared()->addTargetedDelegate(this, -1, false);
}

void TouchSprite::onExit()
{
    TouchDispatcher::shared()->removeDelegate(this);
    Node::onExit();
}

void TouchSprite::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    m_touchPoint = touch->getLocation();
}
