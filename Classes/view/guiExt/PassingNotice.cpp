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
#include "engine/input/TouchDispatcher.h"

namespace
{
constexpr float aboveTouch = 140;
constexpr float topMargin = 230;
constexpr int noticeTag = 19999;
} // namespace

void PassingNotice::placeAtTouch(float verticalOffset)
{
    const float touched = PopupViewController::getInstance()->getTouchPoint().y;
    setPosition(Director::shared()->getWinSize().width / 2,
                fittingHeight(touched + verticalOffset + aboveTouch));
}

float PassingNotice::fittingHeight(float y)
{
    return y > Director::shared()->getWinSize().height - topMargin ? y - 2 * aboveTouch : y;
}

void PassingNotice::useGoodsSheet()
{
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
    runAction(Sequence::create(EaseExponentialIn::create(ScaleTo::create(0.2f, 1, 1)),
                               DelayTime::create(seconds),
                               EaseExponentialIn::create(ScaleTo::create(0.4f, 1, 0.1f)),
                               ObjectCallback::create(this, &PassingNotice::removeSelf)));
}

void PassingNotice::onEnter()
{
    Node::onEnter();
    TouchDispatcher::shared()->addTargetedDelegate(this, 1, true);
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, &PassingNotice::removeAllSelf,
                                                                      removeAllHint);
}

void PassingNotice::onExit()
{
    TouchDispatcher::shared()->removeDelegate(this);
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, removeAllHint);
    Node::onExit();
}

bool PassingNotice::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return !m_mailId.empty() && isTouchInside(m_touchNode, touch);
}

void PassingNotice::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    m_mailId.clear();
}
