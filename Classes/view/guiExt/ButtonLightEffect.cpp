#include "view/guiExt/ButtonLightEffect.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCClipNode.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"

namespace
{
constexpr int lightSheet = 102;
constexpr float buttonEdge = 20;     // both sides
constexpr float sweepSpeed = 400;    // points a second
constexpr int lightOfItsOwnSize = 1; // kind
} // namespace

ButtonLightEffect* ButtonLightEffect::create(const Size& size, const Color3B& color, bool playNow,
                                             float interval, int kind)
{
    return createWith<ButtonLightEffect>(&ButtonLightEffect::init, size, color, playNow, interval, kind);
}

bool ButtonLightEffect::init(const Size& size, const Color3B& color, bool playNow, float interval, int kind)
{
    CCLoadSprite::doResourceByCommonIndex(lightSheet, true);
    setCleanFunction([] { CCLoadSprite::doResourceByCommonIndex(lightSheet, false); });
    m_interval = interval;
    m_bound = {size.width - buttonEdge, size.height};
    m_sweepTime = m_bound.width / sweepSpeed;

    const bool keepsSize = kind == lightOfItsOwnSize;
    m_light = CCLoadSprite::createSprite(keepsSize ? "ButtonLight_7.png" : "ButtonLight_6.png");
    m_light->setAnchorPoint({0, 0.5f});
    m_light->setPosition(-m_bound.width, m_bound.height / 2);
    m_light->setOpacity(200);
    if (!keepsSize && m_light->getContentSize().height > 0)
        m_light->setScale(m_bound.height / m_light->getContentSize().height);
    setEffColor(color);

    CCClipNode* clip = CCClipNode::create(static_cast<int>(m_bound.width), static_cast<int>(m_bound.height));
    clip->setPosition(-m_bound.width / 2, -m_bound.height / 2);
    clip->addChild(m_light);
    addChild(clip);

    if (playNow)
        playEffect();
    else if (interval > 0)
        m_light->runAction(Sequence::create(DelayTime::create(interval),
                                            ObjectCallback::create(this, &ButtonLightEffect::loopEffect)));
    return true;
}

void ButtonLightEffect::playEffect()
{
    m_light->runAction(Sequence::create(MoveTo::create(m_sweepTime, {m_bound.width, m_bound.height / 2}),
                                        DelayTime::create(m_interval),
                                        ObjectCallback::create(this, &ButtonLightEffect::loopEffect)));
}

void ButtonLightEffect::loopEffect(RefObject* /*object*/)
{
    m_light->stopAllActions();
    m_light->setPosition(-m_bound.width, m_bound.height / 2);
    playEffect();
}

void ButtonLightEffect::stopEffect()
{
    m_light->stopAllActions();
}

void ButtonLightEffect::setBlendFunc(BlendFunc blend)
{
    m_light->setBlendFunc(blend);
}

void ButtonLightEffect::setEffColor(const Color3B& color)
{
    m_color = color;
    m_light->setColor(color);
}
