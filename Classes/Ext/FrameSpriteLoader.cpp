#include "Ext/FrameSpriteLoader.h"

#include "engine/base/Log.h"

FrameSpriteLoader* FrameSpriteLoader::getInstance()
{
    static auto* instance = new FrameSpriteLoader;
    return instance;
}

void FrameSpriteLoader::start()
{
    PENDING();
}

void FrameSpriteLoader::update(float)
{
    PENDING();
}
