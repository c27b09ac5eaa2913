#include "Ext/CCLoadSprite.h"

#include "engine/base/Log.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"

Sprite* CCLoadSprite::createSprite(const std::string&)
{
    PENDING();
    return {};
}

Sprite* CCLoadSprite::createSprite(const std::string&, bool, CCLoadSpriteType)
{
    PENDING();
    return {};
}

NineSprite* CCLoadSprite::createScale9Sprite(const std::string&)
{
    PENDING();
    return {};
}

SpriteFrame* CCLoadSprite::loadResource(const std::string&)
{
    PENDING();
    return {};
}

SpriteFrame* CCLoadSprite::getSF(const std::string&)
{
    PENDING();
    return {};
}

void CCLoadSprite::doResourceByCommonIndex(int, bool)
{
    PENDING();
}

void CCLoadSprite::doResourceByWorldIndex(int, bool)
{
    PENDING();
}

void CCLoadSprite::doResourceByImperialIndex(int, bool)
{
    PENDING();
}

void CCLoadSprite::doResourceByGeneralIndex(int, bool)
{
    PENDING();
}

void CCLoadSprite::doResourceByPathIndex(const std::string&, int, bool)
{
    PENDING();
}

void CCLoadSprite::doLoadResource(const std::string&, int)
{
    PENDING();
}

void CCLoadSprite::doReleaseResource(const std::string&, int)
{
    PENDING();
}

void CCLoadSprite::doLoadResourceAsync(const std::string&, ObjectCallback*, int)
{
    PENDING();
}

void CCLoadSprite::doLoadCommonResourceAsync()
{
    PENDING();
}

Size CCLoadSprite::getSpriteSize(const std::string&, int, const std::string&)
{
    PENDING();
    return {};
}

void CCLoadSprite::loadCommonResource()
{
    PENDING();
}

void CCLoadSprite::loadResourceBySceneId(int)
{
    PENDING();
}

void CCLoadSprite::releaseResourceBySceneId(int)
{
    PENDING();
}

void CCLoadSprite::releaseCommonResourceForWorld()
{
    PENDING();
}

void CCLoadSprite::releaseDynamicResourceByType(CCLoadSpriteType)
{
    PENDING();
}

void CCLoadSprite::releaseDynamicResourceByName(const std::string&)
{
    PENDING();
}
