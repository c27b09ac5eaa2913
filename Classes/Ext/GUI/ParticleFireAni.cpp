/*
 * Shows a fire of several particle systems and answers a touch by feeding it or putting it out.
 * init lights it; after that ccTouchBegan limits how often touches count, and ccTouchEnded checks
 * the place and picks the effect. Whether the fire burns is read from the children of m_fireNode,
 * so nothing else may be added there.
 */
#include "Ext/GUI/ParticleFireAni.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/ParticleController.h"
#include "engine/base/Clock.h"
#include "engine/draw/NineSprite.h"
#include "model/GlobalData.h"
#include "view/shapes/OnStage.h"

static constexpr int parts = 4; // particle systems of each effect

ParticleFireAni* ParticleFireAni::create()
{
    return createWith<ParticleFireAni>(&ParticleFireAni::init);
}

bool ParticleFireAni::init()
{
    m_touchArea = CCLoadSprite::createScale9Sprite("8999");
    m_touchArea->setOpacity(2);
    m_touchArea->setContentSize({120, 120});
    addChild(m_touchArea, -100);
    m_fireNode = Node::create();
    addChild(m_fireNode);
    m_effectNode = Node::create();
    addChild(m_effectNode);
    burn();
    touchesOnStage(this, 3, Swallow::no);
    return true;
}

void ParticleFireAni::burn(float scale)
{
    for (int part = 1; part <= parts; ++part)
    {
        ParticleSystem* particle = ParticleController::createParticle("UiFire_" + std::to_string(part));
        if (!particle)
            continue;
        particle->setScale(scale);
        m_fireNode->addChild(particle);
    }
}

bool ParticleFireAni::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    const double now = Clock::running();
    // Only accepted touches set the time, so quick tapping still gets through once every 0.2
    // seconds. The start value of -1 lets the very first touch pass.
    if (now - m_lastTouchTime <= 0.2)
        return false;
    m_lastTouchTime = now;
    return true;
}

void ParticleFireAni::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_touchArea, touch))
        return;
    std::string effect = "FireGrow";
    const bool even = GlobalData::shared()->getRand(0, 10000000) % 2 == 0;
    const bool burns = m_fireNode->getChildrenCount() > 0;
    // The first touch can't put the fire out. Later an even number does, if it burns; a dead fire
    // is relit whatever the number.
    if (even && !m_firstState && burns)
    {
        effect = "FireFlicker";
        m_fireNode->removeAllChildren();
    }
    else
    {
        if (!burns)
            burn(m_firstState ? 1.5f : 1);
        m_firstState = false;
    }
    for (int part = 1; part <= parts; ++part)
    {
        ParticleSystem* particle = ParticleController::createParticle(effect + "_" + std::to_string(part));
        if (!particle)
            continue;
        // Finished effects leave by themselves, so m_effectNode doesn't fill up with repeated
        // touches.
        particle->setAutoRemoveOnFinish(true);
        m_effectNode->addChild(particle);
    }
}
