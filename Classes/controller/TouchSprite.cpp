#include "controller/TouchSprite.h"

#include "controller/SceneController.h"
#include "engine/director/Director.h"
#include "engine/input/TouchDispatcher.h"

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
