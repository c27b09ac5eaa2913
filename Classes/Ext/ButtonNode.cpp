/*
 * Registers a node with the touch dispatcher while it is on stage and turns each touch phase into
 * a callback. onEnter registers it and onExit removes it; in between, a changed priority or
 * swallow flag registers it again. The beginning of a touch has its own logic, and the other three
 * phases share follow.
 */
#include "Ext/ButtonNode.h"

#include "engine/input/TouchDispatcher.h"

using ButtonNode = CCCommonUtils::ButtonNode;

ButtonNode* ButtonNode::create(const Size& touchSize)
{
    auto* node = new ButtonNode;
    node->autorelease();
    // Already autoreleased, so a node whose init fails needs no release here.
    return node->init(touchSize) ? node : nullptr;
}

bool ButtonNode::init(const Size& touchSize)
{
    m_touchSize = touchSize;
    return Node::init();
}

void ButtonNode::setPriority(int priority)
{
    if (m_priority == priority)
        return;
    m_priority = priority;
    resetTouch();
}

void ButtonNode::setSwallow(bool swallow)
{
    if (m_swallow == swallow)
        return;
    m_swallow = swallow;
    resetTouch();
}

void ButtonNode::resetTouch()
{
    // Off stage there is nothing to renew: onEnter registers with the values that are set by then.
    if (!isRunning())
        return;
    // Removed first, so that the node is not registered twice and the new values replace the old
    // ones.
    TouchDispatcher::shared()->removeDelegate(this);
    TouchDispatcher::shared()->addTargetedDelegate(this, m_priority, m_swallow);
}

bool ButtonNode::isTouchInNode(Touch* touch) const
{
    if (!getParent())
        return false;
    // Measured in the parent's space, where the position lies, so the node's own scale and
    // rotation play no part. With a touch size of 100 by 40, an offset of (49, 19) is inside and
    // (50, 0) is not.
    const Point offset = getParent()->convertTouchToNodeSpace(touch) - getPosition();
    return std::abs(offset.x) < m_touchSize.width / 2 && std::abs(offset.y) < m_touchSize.height / 2;
}

void ButtonNode::onEnter()
{
    // Must come first, as resetTouch does nothing while the node is not running.
    Node::onEnter();
    resetTouch();
}

void ButtonNode::onExit()
{
    TouchDispatcher::shared()->removeDelegate(this);
    Node::onExit();
}

bool ButtonNode::ccTouchBegan(Touch* touch, TouchEvent* event)
{
    // Copies are called, as a callback may set another in its place.
    if (const BeganCallback began = m_touchBegan)
        return began(this, touch, event);
    const bool inside = isTouchInNode(touch);
    if (const InsideCallback doBegin = m_touchDoBegin; inside && doBegin)
        doBegin(true);
    return inside;
}

void ButtonNode::ccTouchMoved(Touch* touch, TouchEvent* event)
{
    follow(m_touchMoved, m_touchDoMove, touch, event);
}

void ButtonNode::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    follow(m_touchEnded, m_touchDoEnd, touch, event);
}

void ButtonNode::ccTouchCancelled(Touch* touch, TouchEvent* event)
{
    follow(m_touchCancelled, m_touchDoCancel, touch, event);
}

// The callbacks come by value, so a callback that replaces its own member does not destroy the
// function that is running.
void ButtonNode::follow(TouchCallback callback, InsideCallback doCallback, Touch* touch, TouchEvent* event)
{
    if (callback)
        callback(this, touch, event);
    else if (doCallback)
        doCallback(isTouchInNode(touch));
}
