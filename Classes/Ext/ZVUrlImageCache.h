#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/RefObject.h"

#include <map>
#include <string>

class ObjectCallback;
class ZVUrlImage;

/**
 * Pictures from the web as files that are kept for three days. The shell's chat window reads the same files,
 * by the same names.
 */
class ZVUrlImageCache : public RefObject
{
public:
    static ZVUrlImageCache* shared();
    static void purge();

    /**
     * The callback gets the file's path as its object, or null when the picture can't be had; at once when
     * the file is there. An empty URL runs it at once as it is.
     */
    void loadImageAsync(const std::string& url, ObjectCallback* callback);
    /** Takes back the target's first waiting callback. */
    void cancelImageLoad(const std::string& url, RefObject* target);
    /** Into the cache, for nobody in particular. */
    void downHeadImage(const std::string& url);

    std::string getCachePath(const std::string& url) const;
    bool isCacheExpired(const std::string& path) const;
    bool isHeadImgExist(const std::string& path) const;
    /** The path of a URL's fresh file, else null. */
    RefObject* initWithCache(const std::string& url) const;
    /** What is downloading it, or null. */
    ZVUrlImage* getLoader(const std::string& url) const;

    void imageLoadCompletedCallback(RefObject* image);
    void doLoadCompletedCallback(const std::string& url, ZVUrlImage* image);
    void doLoadCompletedCallback(const std::string& url, RefObject* path);

private:
    ZVUrlImageCache();
    ~ZVUrlImageCache() override;

    std::map<std::string, CCSafeObject<ZVUrlImage>> m_loaders;
    std::multimap<std::string, CCSafeObject<ObjectCallback>> m_callbacks;
};
