#include "Ext/GUI/SpriteBlur.h"

#include "engine/base/Log.h"

SpriteBlur* SpriteBlur::create(const std::string& /*file*/)
{
    PENDING();
    return nullptr;
}

void SpriteBlur::setBlurSize(float /*size*/)
{
    PENDING();
}

void SpriteBlur::listenBackToForeground(RefObject* /*object*/)
{
    PENDING();
}
