#include "scene/cropscene/SpeedUpClickEffect.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/ParticleController.h"
#include "engine/draw/SpriteFrame.h"

SpeedUpClickEffect* SpeedUpClickEffect::create()
{
    return createWith<SpeedUpClickEffect>(&SpeedUpClickEffect::init);
}

SpeedUpClickEffect::~SpeedUpClickEffect() = default;

bool SpeedUpClickEffect::init()
{
    CCBLoadFile("jiasu_guang.ccbi", this, this);
    m_batchNode =
        ParticleBatchNode::createWithTexture(CCLoadSprite::loadResource("Effect_0030.png")->getTexture());
    if (m_batchNode)
        addChild(m_batchNode);
    if (AnimationManager* timelines = getAnimationManager())
        timelines->setAnimationCompletedCallback(this, &SpeedUpClickEffect::hide);
    return true;
}

void SpeedUpClickEffect::play()
{
    show();
    addParticle();
    playTimeline("fire");
}

/** A few at a time are enough for the fastest finger. */
void SpeedUpClickEffect::addParticle()
{
    if (!m_batchNode || m_batchNode->getChildrenCount() > 2)
        return;
    if (SelfParticle* stars = ParticleController::createParticle("qz_xingxing1"))
    {
        stars->setAutoRemoveOnFinish(true);
        m_batchNode->addChild(stars);
    }
    m_batchNode->setPosition(0, 50);
}
