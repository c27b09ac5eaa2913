/*
 * Keeps at most one wait sign for its owner, either the masking one of GameController or a bare
 * turning ring. Both ways of showing it remove the last one first, and m_sign remembers the new
 * one.
 */
#include "view/shapes/WaitSign.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "controller/GameController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"
#include "view/popup/dialogs/WaitInterface.h"

Node* WaitSign::showOn(Node* node, int maskOpacity)
{
    remove();
    Node* sign = GameController::getInstance()->showWaitInterface(node, maskOpacity);
    m_sign = sign;
    if (sign) // a view that was covered may have missed the notification
        sign->whileOnStage(
            [sign, visits = 0]() mutable
            {
                // The first visit is the showing itself. From the second on the view has come
                // back, and the sign goes by an action instead of being removed while it is still
                // entering.
                if (++visits > 1)
                    sign->runAction(RemoveSelf::create());
            },
            [] {});
    return sign;
}

Node* WaitSign::spinIn(Node* holder, float tabletScale)
{
    constexpr int aboveAll = 1000000;
    // Comes before the null check, so a missing holder still takes the old sign away.
    remove();
    if (!holder)
        return nullptr;
    Sprite* ring = CCLoadSprite::createSprite("loading_1.png");
    ring->setPosition(holder->getContentSize().width / 2, holder->getContentSize().height / 2);
    if (isHD())
        ring->setScale(tabletScale);
    ring->runAction(RepeatForever::create(RotateTo::create(0.5f, 720)));
    holder->addChild(ring, aboveAll);
    m_sign = ring;
    return ring;
}

void WaitSign::remove()
{
    if (m_sign)
        m_sign->removeFromParent(true);
    m_sign = nullptr;
}
