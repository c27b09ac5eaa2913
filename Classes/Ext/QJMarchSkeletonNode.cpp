#include "Ext/QJMarchSkeletonNode.h"

#include "engine/input/TouchDispatcher.h"
#include "model/MarchInfo.h"
#include "scene/world/WorldMapView.h"

bool QJMarchSkeletonNode::init()
{
    setAnchorPoint({0.5f, 0.5f});
    setContentSize(getSpinSize());
    return true;
}

void QJMarchSkeletonNode::onEnter()
{
    QJSkeletonNode::onEnter();
    TouchDispatcher::shared()->addTargetedDelegate(this, 3, true);
}

void QJMarchSkeletonNode::onExit()
{
    unscheduleAllSelectors();
    TouchDispatcher::shared()->removeDelegate(this);
    QJSkeletonNode::onExit();
}

void QJMarchSkeletonNode::setScale(float scale)
{
    setScaleX(getScaleX() < 0 ? -scale : scale);
    setScaleY(scale);
}

bool QJMarchSkeletonNode::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return getParent() && boundingBox().containsPoint(getParent()->convertTouchToNodeSpace(touch));
}

void QJMarchSkeletonNode::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    if (WorldMapView* map = WorldMapView::instance())
        map->showTroopInfo(m_march->uuid);
}
