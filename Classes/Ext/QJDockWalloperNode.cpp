/*
 * Walks a dock worker round a fixed path by an endless action on m_animation. Each leg begins with
 * a callback that sets his animation; the one that starts a round also checks for a waiting
 * reward, and if there is one it ends the walk and hides him. The cargoRewardEnd notification
 * starts it again through startLoop.
 */
#include "Ext/QJDockWalloperNode.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/ScalarIn.h"
#include "controller/PortActController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/OnStage.h"

// Of the city.
static constexpr Point home{2236, 1590};
static constexpr Point corner{2173, 1560};
static constexpr Point storehouse{2106, 1600};

QJDockWalloperNode* QJDockWalloperNode::create()
{
    return createWith<QJDockWalloperNode>(&QJDockWalloperNode::init);
}

bool QJDockWalloperNode::init()
{
    if (!findAnimation("Spine/Imperial/worker.json", "Imperial/Imperial_30.atlas"))
        return false;
    m_animation->setVisibleStop(false);
    reorderChild(m_animation, 2);
    m_animation->setPosition(home);

    Sprite* shadow = CCLoadSprite::createSprite("imperialShadow.png");
    shadow->setScale(0.3f);
    shadow->setOpacity(170);
    shadow->setAnchorPoint({0.5f, 0.2f});
    m_animation->addChild(shadow, -1);
    startLoop(nullptr);
    observeOnStage(this, PortActController::cargoRewardEnd, &QJDockWalloperNode::startLoop, Missed::forget);
    return true;
}

void QJDockWalloperNode::startLoop(RefObject* /*object*/)
{
    // A second notification must not put another endless walk on top of the running one.
    if (m_looping)
        return;
    setVisible(true);
    m_looping = true;
    const auto begin = [this](int state)
    {
        // The type picks the overload that takes the boxed number.
        constexpr void (QJDockWalloperNode::*set)(RefObject*) = &QJDockWalloperNode::setDockWalloperState;
        return ObjectCallback::create(this, set, BoxedInt::create(state));
    };
    // Seven seconds for each leg out, one at work and six for each leg back make a round of 27
    // seconds.
    m_animation->runAction(RepeatForever::create(Sequence::create(
        {begin(0), MoveTo::create(7, corner), begin(1), MoveTo::create(7, storehouse), begin(2),
         DelayTime::create(1), begin(3), MoveTo::create(6, corner), begin(4), MoveTo::create(6, home)})));
}

void QJDockWalloperNode::setDockWalloperState(RefObject* object)
{
    setDockWalloperState(numberIn(object));
}

void QJDockWalloperNode::setDockWalloperState(int state)
{
    static constexpr const char* names[] = {"walk_1", "walk_2", "banyun", "walk_3", "walk_4"};
    if (state < 0 || state > 4 || !m_animation)
        return;
    m_state = state;
    m_animation->setToSetupPose();
    play(names[state], true, 1, nullptr, 0);
    // State 0 comes at the start of a round, when he is at home, so a later restart begins from
    // the right place.
    if (state == 0 && PortActController::getInstance()->isCanRwd())
    {
        m_animation->stopAllActions();
        setVisible(false);
        m_looping = false;
    }
}
