#include "view/guiExt/ButtonLightEffect.h"

#include "Ext/GUI/CCClipNode.h"
#include "engine/base/Log.h"

ButtonLightEffect* ButtonLightEffect::create(const Size& /*size*/, const Color3B& /*color*/, bool /*playNow*/,
                                             float /*interval*/, int /*kind*/)
{
    PENDING();
    return {};
}

bool ButtonLightEffect::init(const Size& /*size*/, const Color3B& /*color*/, bool /*playNow*/,
                             float /*interval*/, int /*kind*/)
{
    PENDING();
    return {};
}

void ButtonLightEffect::playEffect()
{
    PENDING();
}

void ButtonLightEffect::loopEffect(RefObject* /*object*/)
{
    PENDING();
}

void ButtonLightEffect::stopEffect()
{
    PENDING();
}

void ButtonLightEffect::setBlendFunc(BlendFunc /*blend*/)
{
    PENDING();
}

const Color3B& ButtonLightEffect::getEffColor()
{
    PENDING();
    return m_color;
}

void ButtonLightEffect::setEffColor(const Color3B& /*color*/)
{
    PENDING();
}

const Size& ButtonLightEffect::getEffBound()
{
    PENDING();
    return m_bound;
}

void ButtonLightEffect::setEffBound(const Size& /*bound*/)
{
    PENDING();
}
