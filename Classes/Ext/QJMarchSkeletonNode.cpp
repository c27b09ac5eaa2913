/*
 * Gives a march's creature a touch area of fixed size, keeps its mirroring when scaled, and shows
 * the march's troop info when a touch on it ends.
 */
#include "Ext/QJMarchSkeletonNode.h"

#include "model/MarchInfo.h"
#include "scene/world/WorldMapView.h"
#include "view/shapes/OnStage.h"

bool QJMarchSkeletonNode::init()
{
    setAnchorPoint({0.5f, 0.5f});
    setContentSize(getSpinSize());
    touchesOnStage(this, WorldMapView::marchTouchPriority, Swallow::yes);
    return true;
}

void QJMarchSkeletonNode::onExit()
{
    unscheduleAllSelectors();
    QJSkeletonNode::onExit();
}

void QJMarchSkeletonNode::setScale(float scale)
{
    // A scale of 2 on a creature at -1 across gives -2 across and 2 upwards.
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
