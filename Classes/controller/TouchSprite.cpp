#include "controller/TouchSprite.h"

#include "Ext/GUI/TouchInside.h"
#include "Net/Orders.h"
#include "controller/GuideController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/base/Clock.h"
#include "engine/director/Director.h"
#include "engine/input/TouchDispatcher.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/OnStage.h"

namespace
{
/**
 * Takes away the second half of a double tap that has given an order, or has brought a button under the
 * finger that pays at once, and any tap on a question or on rewards that nobody can have read yet, or the
 * back key that would answer it. It asks before all buttons, as those of a question take their taps for
 * themselves.
 */
class SecondTap : public Node, public TouchDelegate, public KeyDelegate
{
public:
    bool init() override
    {
        touchesOnStage(this, -101, Swallow::yes);
        keysOnStage(this, this);
        observeOnStage(this, PopupViewController::popupIn, &SecondTap::popupOpened, Missed::forget);
        observeOnStage(this, PopupViewController::slideIn, &SecondTap::popupOpened, Missed::forget);
        observeOnStage(this, PopupViewController::popupOut, &SecondTap::popupClosed, Missed::forget);
        observeOnStage(this, TouchSprite::paysBelow, &SecondTap::tapSpent, Missed::forget);
        observeOnStage(this, orderGiven, &SecondTap::tapSpent, Missed::forget);
        return true;
    }
    int getPriority() override { return 0; } // before the scene's
    bool isClickSwallowed() override { return isUnread(); }
    bool ccTouchBegan(Touch* touch, TouchEvent* /*event*/) override
    {
        const double now = Clock::running();
        const bool isSecond = m_spentAt != never && m_spentAt >= m_touchedAt &&
                              now - m_spentAt < notYetRead && now - m_touchedAt < doubleTap &&
                              touch->getLocation().distance(m_spot) < sameSpot;
        if (isSecond)
            m_second = touch;
        else if (touch == m_second) // a new one in the place of the old; another finger changes nothing
            m_second = nullptr;
        if (isSecond || isUnread())
            return true;
        m_touchedAt = now;
        m_spot = touch->getLocation();
        m_touchedID = idOf(PopupViewController::getInstance()->getCurrentPopupView());
        return false;
    }
    /** A finger that leaves the spot doesn't tap: what lies there now scrolls or slides with it. */
    void ccTouchMoved(Touch* touch, TouchEvent* /*event*/) override
    {
        if (touch != m_second || movedDistance(touch) < sameSpot ||
            touch->getLocation().distance(m_spot) < sameSpot)
            return;
        if (GuideController::share()->getGuideLock()) // the cover would take it for a tap on what it shows
            return;
        m_second = nullptr;
        TouchDispatcher::shared()->touchesCancelled({touch});
        TouchDispatcher::shared()->touchesBegan({touch});
    }

private:
    static constexpr double doubleTap = 0.95;  // for an impatient finger, and an answer on the way
    static constexpr double notYetRead = 0.49; // half a second, however the frames add up
    static constexpr float sameSpot = 40;
    static constexpr double never = -1;

    static int idOf(PopupBaseView* popup) { return popup ? popup->getViewID() : -1; }
    bool isUnread() const
    {
        PopupBaseView* top = PopupViewController::getInstance()->getCurrentPopupView();
        return top && top->needsReading() && idOf(top) == m_openedID &&
               Clock::running() - m_openedAt < notYetRead;
    }
    void popupOpened(RefObject* /*unused*/)
    {
        PopupBaseView* top = PopupViewController::getInstance()->getCurrentPopupView();
        if (idOf(top) == m_openedID) // the chat and battles post the notice too
            return;
        m_openedID = idOf(top);
        m_openedAt = Clock::running();
        if (top && top->paysAtOnce())
            tapSpent(nullptr);
    }
    void popupClosed(RefObject* /*unused*/)
    {
        PopupBaseView* top = PopupViewController::getInstance()->getCurrentPopupView();
        if (top && top->paysAtOnce() && idOf(top) < m_touchedID) // it lay below what the finger has touched
            tapSpent(nullptr);
    }
    void tapSpent(RefObject* /*unused*/) { m_spentAt = Clock::running(); }

    Point m_spot;
    const Touch* m_second = nullptr; // only to compare
    double m_touchedAt = never;
    int m_touchedID = -1;
    int m_openedID = -1;
    double m_openedAt = never;
    double m_spentAt = never;
};
} // namespace

TouchSprite* TouchSprite::create()
{
    return createWith<TouchSprite>(&TouchSprite::init);
}

bool TouchSprite::init()
{
    setContentSize(Director::shared()->getWinSize());
    touchesOnStage(this, -1, Swallow::no);
    if (Layer* layer =
            SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelTouchCatcher))
        layer->addChild(this);
    addChild(createWith<SecondTap>(&SecondTap::init));
    return true;
}

void TouchSprite::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    m_touchPoint = touch->getLocation();
}
