#include "Ext/GUI/FilterSprite.h"

#include "engine/base/Log.h"

FilterSprite* FilterSprite::create(const std::string& /*file*/)
{
    PENDING();
    return nullptr;
}

FilterSprite* FilterSprite::createWithSpriteFrame(SpriteFrame* /*frame*/)
{
    PENDING();
    return nullptr;
}

FilterSprite* FilterSprite::createWithSpriteFrameName(const std::string& /*name*/)
{
    PENDING();
    return nullptr;
}

void FilterSprite::setParam(const Color3B& /*color*/, float /*brightness*/, float /*contrast*/,
                            float /*saturation*/)
{
    PENDING();
}
