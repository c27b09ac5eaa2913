/*
 * Gives short notices their common course: a place near the last touch, unfolding, a wait and
 * folding up. Subclasses decide what removal means through removeSelf and removeAllSelf; the first
 * ends the sequence of unfold, the second answers the message that a newer notice sends.
 */
#include "view/guiExt/PassingNotice.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/DynamicResourceController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "view/shapes/OnStage.h"

namespace
{
constexpr float aboveTouch = 140;
constexpr float topMargin = 230;
constexpr int noticeTag = 19999;
} // namespace

PassingNotice::PassingNotice()
{
    touchesOnStage(this, 1, Swallow::yes);
    observeOnStage(this, removeAllHint, &PassingNotice::removeAllSelf, Missed::forget);
}

void PassingNotice::placeAtTouch(float verticalOffset)
{
    const float touched = PopupViewController::getInstance()->getTouchPoint().y;
    setPosition(Director::shared()->getWinSize().width / 2,
                fittingHeight(touched + verticalOffset + aboveTouch));
}

float PassingNotice::fittingHeight(float y)
{
    // Turns 140 above the touch into 140 below it. On a screen 852 high the limit is 622: a touch
    // at 500 without an offset gives 640, which is too high, so the notice goes to 360.
    return y > Director::shared()->getWinSize().height - topMargin ? y - 2 * aboveTouch : y;
}

void PassingNotice::useGoodsSheet()
{
    // False loads the sheet and true in the clean function lets it go, so the two calls must stay
    // a pair.
    DynamicResourceController::getInstance()->loadNameTypeResource("goods", false);
    setCleanFunction([] { DynamicResourceController::getInstance()->loadNameTypeResource("goods", true); });
}

void PassingNotice::unfold(float seconds)
{
    // The others leave before this one can hear it.
    post(removeAllHint);
    if (Layer* layer = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelNotice))
        layer->addChild(this, 1000, noticeTag);
    setScaleY(0);
    // The notice lasts 0.6 seconds longer than the time given, for unfolding and folding.
    runAction(Sequence::create(EaseExponentialIn::create(ScaleTo::create(0.2f, 1, 1)),
                               DelayTime::create(seconds),
                               EaseExponentialIn::create(ScaleTo::create(0.4f, 1, 0.1f)),
                               ObjectCallback::create(this, &PassingNotice::removeSelf)));
}

bool PassingNotice::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Without a mail the touch is not claimed and goes on to whatever lies beneath, although this
    // node swallows what it claims.
    return !m_mailId.empty() && isTouchInside(m_touchNode, touch);
}

void PassingNotice::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // With the id empty, ccTouchBegan refuses every later tap.
    m_mailId.clear();
}
