#include "Ext/ZVUrlImageCache.h"

#include "Ext/ZVUrlImage.h"
#include "engine/action/CallActions.h"
#include "engine/base/Log.h"

ZVUrlImageCache* ZVUrlImageCache::shared()
{
    static auto* instance = new ZVUrlImageCache;
    return instance;
}

void ZVUrlImageCache::purge()
{
    PENDING();
}

void ZVUrlImageCache::loadImageAsync(const std::string&, ObjectCallback*)
{
    PENDING();
}

void ZVUrlImageCache::cancelImageLoad(const std::string&, RefObject*)
{
    PENDING();
}

void ZVUrlImageCache::downHeadImage(const std::string&)
{
    PENDING();
}

std::string ZVUrlImageCache::getCachePath(const std::string&) const
{
    PENDING();
    return {};
}

bool ZVUrlImageCache::isCacheExpired(const std::string&) const
{
    PENDING();
    return {};
}

bool ZVUrlImageCache::isHeadImgExist(const std::string&) const
{
    PENDING();
    return {};
}

RefObject* ZVUrlImageCache::initWithCache(const std::string&) const
{
    PENDING();
    return {};
}

ZVUrlImage* ZVUrlImageCache::getLoader(const std::string&) const
{
    PENDING();
    return {};
}

void ZVUrlImageCache::imageLoadCompletedCallback(RefObject*)
{
    PENDING();
}

void ZVUrlImageCache::doLoadCompletedCallback(const std::string&, ZVUrlImage*)
{
    PENDING();
}

void ZVUrlImageCache::doLoadCompletedCallback(const std::string&, RefObject*)
{
    PENDING();
}

ZVUrlImageCache::ZVUrlImageCache() = default;

ZVUrlImageCache::~ZVUrlImageCache() = default;

void ZVUrlImageCache::startLoader(const std::string&)
{
    PENDING();
}
