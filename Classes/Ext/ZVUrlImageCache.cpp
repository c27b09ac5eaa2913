/*
 * Answers requests for web pictures with the path of a file, downloading the picture when there is
 * no fresh one. loadImageAsync() either answers at once or files the callback under its URL, and
 * downHeadImage() starts one loader for a URL however many wait. When the loader is done, the
 * picture is saved, the waiting callbacks run one after the other and the loader is dropped.
 */
#include "Ext/ZVUrlImageCache.h"

#include "Ext/CCDevice.h"
#include "Ext/MD5.h"
#include "Ext/ZVUrlImage.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/files/CCFileUtils.h"

#include <sys/stat.h>

namespace
{
constexpr double freshFor = 3 * 24 * 3600; // seconds

ZVUrlImageCache* s_shared = nullptr;
} // namespace

ZVUrlImageCache* ZVUrlImageCache::shared()
{
    if (!s_shared)
        s_shared = new ZVUrlImageCache;
    return s_shared;
}

void ZVUrlImageCache::purge()
{
    if (ZVUrlImageCache* cache = std::exchange(s_shared, nullptr))
        cache->release();
}

ZVUrlImageCache::ZVUrlImageCache() = default;

ZVUrlImageCache::~ZVUrlImageCache() = default;

void ZVUrlImageCache::loadImageAsync(const std::string& url, ObjectCallback* callback)
{
    EXPECT_THAT_OR_LOG(callback, "loadImageAsync callback is null");
    if (!callback)
        return;
    // Keeps the callback alive while it runs, whatever it releases.
    const KeepAlive keep(callback);
    if (url.empty())
    {
        callback->execute();
        return;
    }
    if (RefObject* path = initWithCache(url))
    {
        LOG_INFO("loadImageAsync textureFile != NULL");
        callback->setObject(path);
        callback->execute();
        return;
    }
    // Filed before the download starts, as its completion looks for callbacks here.
    m_callbacks.emplace(url, callback);
    downHeadImage(url);
}

void ZVUrlImageCache::cancelImageLoad(const std::string& url, RefObject* target)
{
    // Equal keys keep the order in which they were added, so the oldest callback of the target is
    // found. The download itself goes on and still fills the cache.
    const auto [first, last] = m_callbacks.equal_range(url);
    const auto found = std::find_if(
        first, last, [target](const auto& waiting) { return waiting.second->getCallTarget() == target; });
    if (found == last)
        return;
    // The target may end with its callback, and ask for something again.
    const auto cancelled = m_callbacks.extract(found);
}

void ZVUrlImageCache::downHeadImage(const std::string& url)
{
    // A loader under way serves later requests for the same URL too.
    if (getLoader(url))
        return;
    LOG_INFO("loader == NULL");
    const CCSafeObject<ZVUrlImage> loader = new ZVUrlImage;
    loader->release();
    // The map keeps the loader alive during the download and lets getLoader() find it.
    m_loaders.emplace(url, loader);
    loader->startLoadImageAsync(url.c_str(),
                                ObjectCallback::create(this, &ZVUrlImageCache::imageLoadCompletedCallback));
}

std::string ZVUrlImageCache::getCachePath(const std::string& url) const
{
    std::string folder = CCDevice::getSDcardPath();
    if (folder.empty())
        folder = CCFileUtils::shared()->getWritablePath();
    // The hash makes a file name of fixed length without the slashes and question marks of a URL.
    // The same URL gives the same name, which is how a file is found again.
    return folder + "cache_" + MD5(url).toString();
}

bool ZVUrlImageCache::isCacheExpired(const std::string& path) const
{
    struct stat file;
    // A missing file counts as expired, so initWithCache() needs no check of its own.
    if (stat(path.c_str(), &file) != 0)
        return true;
    // From the future: the player has set the clock back.
    const double age = std::floor(Clock::now()) - static_cast<double>(file.st_mtime);
    // Three days are 259200 seconds: a file of just that age is still fresh, one a second older is
    // not.
    return age < 0 || age > freshFor;
}

bool ZVUrlImageCache::isHeadImgExist(const std::string& path) const
{
    return CCFileUtils::shared()->isFileExist(path);
}

RefObject* ZVUrlImageCache::initWithCache(const std::string& url) const
{
    const std::string path = getCachePath(url);
    return isCacheExpired(path) ? nullptr : BoxedText::create(path);
}

ZVUrlImage* ZVUrlImageCache::getLoader(const std::string& url) const
{
    const auto found = m_loaders.find(url);
    return found == m_loaders.end() ? nullptr : found->second.getObject();
}

void ZVUrlImageCache::imageLoadCompletedCallback(RefObject* object)
{
    LOG_INFO("imageLoadCompletedCallback");
    if (auto* image = dynamic_cast<ZVUrlImage*>(object))
        doLoadCompletedCallback(image->getImageUrl(), image);
}

void ZVUrlImageCache::doLoadCompletedCallback(const std::string& url, ZVUrlImage* image)
{
    // Stays null unless the picture was loaded. Its type also picks the overload below that takes
    // a path; a ZVUrlImage* would call this one again.
    RefObject* delivered = nullptr;
    if (image && image->getImageLoadStat() == ZVUrlImage::loaded)
    {
        const std::string path = getCachePath(url);
        image->saveToFile(path, true);
        delivered = BoxedText::create(path);
    }
    doLoadCompletedCallback(url, delivered);
}

void ZVUrlImageCache::doLoadCompletedCallback(const std::string& url, RefObject* path)
{
    LOG_INFO("doLoadCompletedCallback");
    // One at a time: callbacks may ask for the same URL, which joins them, or cancel others.
    const std::string mine = url;
    // The URL was copied because it may be the image's own string, and the image may go during a
    // callback. The cache is kept because a callback may purge it.
    const KeepAlive keep(this);
    for (auto next = m_callbacks.find(mine); next != m_callbacks.end(); next = m_callbacks.find(mine))
    {
        // Taken out before it runs, so that the loop can't find it again and a cancel can't remove
        // it midway.
        const CCSafeObject<ObjectCallback> callback = m_callbacks.extract(next).mapped();
        callback->setObject(path);
        callback->execute();
    }
    // From now on a request for this URL without a fresh file starts a new download.
    m_loaders.erase(mine);
}
