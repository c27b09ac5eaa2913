/*
 * Keeps one texture for each full path or key and shares it among all who ask. A synchronous
 * request makes the texture at once; an asynchronous one joins a waiting list for its path, and
 * the first in that list begins a load. When a load is done, the GL thread takes finished loads
 * from the front of a queue, puts their textures in the cache and calls the handlers. The maps and
 * the queue have no lock, so they rely on being used from one thread.
 */
#include "engine/draw/TextureCache.h"

#include "engine/base/GLThread.h"
#include "engine/base/Log.h"
#include "engine/base/Ref.h"
#include "engine/base/Underway.h"
#include "engine/draw/PictureLoad.h"
#include "engine/draw/Texture.h"
#include "engine/files/CCFileUtils.h"

#include <deque>
#include <unordered_map>

struct TextureCache::State
{
    struct Waiting
    {
        // Keeps the target alive until its handler has run.
        Ref<RefObject> target;
        NoticeHandler handler;
    };

    // Each entry holds one reference, which removeUnusedTextures and the dump reckon with.
    std::unordered_map<std::string, Ref<Texture>> textures;
    // By full path. An entry is made before its load begins and goes when the load is finished.
    std::unordered_map<std::string, std::vector<Waiting>> waiting;
    struct Load
    {
        std::string path;
        std::shared_ptr<PictureLoad> file;
    };
    std::deque<Load> loads; // in the background
    bool useDownloaded = true;

    void finish(const std::string& path, PictureFile* picture);
    void finishInOrder();
    template <class Test>
    void remove(Test test);
};

/** Two workers read, yet the answers come in the order of the requests. */
void TextureCache::State::finishInOrder()
{
    // A finished load behind an unfinished one stays. If B is done before A, the call for B does
    // nothing and the call for A answers both.
    while (!loads.empty() && loads.front().file->isDone())
    {
        const Load load = std::move(loads.front());
        // Off the queue before the handlers run, since they may add loads of their own.
        loads.pop_front();
        finish(load.path, load.file->await());
    }
}

void TextureCache::State::finish(const std::string& path, PictureFile* picture)
{
    auto found = textures.find(path);
    // An addImage for the same path may have been quicker. Its texture is then given to the
    // handlers and the picture that was read is dropped. This reference also keeps the texture
    // alive if a handler removes it from the cache.
    Ref<Texture> texture = found == textures.end() ? nullptr : found->second;
    if (!texture && picture)
    {
        const auto made = makeRef<Texture>();
        if (made->initWithPicture(std::move(*picture), path))
            textures[path] = texture = made;
    }
    // The handlers may ask for more.
    auto answered = waiting.extract(path);
    // The list is already out of the map, so a handler that asks for a failed path again begins a
    // new list and a new load. With no texture made, the handlers get null.
    for (Waiting& request : answered.mapped())
    {
        request.handler(request.target, texture);
        // Lets each target go right after its own handler, not at the end of the list.
        request.target = nullptr;
    }
}

// Drops only the references of the cache; textures in use elsewhere live on.
template <class Test>
void TextureCache::State::remove(Test test)
{
    std::erase_if(textures, [&](const auto& entry) { return test(entry.second); });
}

TextureCache::TextureCache() : m_state(new State) {}

TextureCache::~TextureCache()
{
    removeAllTextures();
    delete m_state;
}

TextureCache* TextureCache::shared()
{
    static auto* cache = new TextureCache;
    return cache;
}

Texture* TextureCache::addImage(const std::string& path)
{
    if (Texture* known = textureForKey(path))
        return known;
    std::string fullPath = CCFileUtils::shared()->getFullPath(path);
    const auto texture = makeRef<Texture>();
    if (!texture->initWithFile(fullPath))
        return nullptr;
    // The entry in the map keeps the texture alive once the local reference ends.
    return m_state->textures[fullPath] = texture;
}

Texture* TextureCache::addImage(Image* image, const std::string& key)
{
    if (Texture* known = textureForKey(key))
        return known;
    const auto texture = makeRef<Texture>();
    if (!image || !texture->initWithImage(image))
        return nullptr;
    // The key is looked up like a file name, so one that names an existing file shares the entry
    // of that file.
    addTexture(texture, key);
    return texture;
}

void TextureCache::addImageAsync(const std::string& path, RefObject* target, NoticeHandler handler)
{
    if (Texture* known = textureForKey(path))
    {
        // The handler may drop the last other reference to either of them.
        KeepAlive keepTarget(target);
        KeepAlive keepTexture(known);
        handler(target, known);
        return;
    }
    std::string fullPath = CCFileUtils::shared()->getFullPath(path);
    auto& waiting = m_state->waiting[fullPath];
    waiting.push_back({target, handler});
    // A load for this path is already on its way. Three requests in a row make one load and three
    // calls of handlers.
    if (waiting.size() > 1)
        return;
    // The callback only posts: the cache itself is changed on the GL thread. The captured work
    // token lives as long as the callback does.
    const auto load =
        PictureLoad::begin(fullPath, [this, work = Underway::begin()](const std::shared_ptr<PictureLoad>&)
                           { GLThread::post([this] { m_state->finishInOrder(); }); });
    m_state->loads.push_back({fullPath, load});
}

Texture* TextureCache::textureForKey(const std::string& path) const
{
    auto found = m_state->textures.find(CCFileUtils::shared()->getFullPath(path));
    return found == m_state->textures.end() ? nullptr : found->second.getObject();
}

// Replaces a texture that was there under the same key.
void TextureCache::addTexture(Texture* texture, const std::string& key)
{
    if (texture)
        m_state->textures[CCFileUtils::shared()->getFullPath(key)] = texture;
}

// Compares pointers, so it goes from every key it was added under.
void TextureCache::removeTexture(Texture* texture)
{
    m_state->remove([&](Texture* other) { return other == texture; });
}

void TextureCache::removeTextureForKey(const std::string& path)
{
    if (Texture* texture = textureForKey(path))
        removeTexture(texture);
}

void TextureCache::removeUnusedTextures()
{
    // A count of 1 is the cache's own reference. A texture under two keys has at least 2 and
    // stays.
    m_state->remove([](Texture* texture) { return texture->retainCount() == 1; });
}

// Loads on their way aren't stopped; their textures enter the cache when they are done.
void TextureCache::removeAllTextures()
{
    m_state->remove([](Texture*) { return true; });
}

void TextureCache::reloadAllTextures()
{
    for (auto& [key, texture] : m_state->textures)
        texture->forgetName();
}

void TextureCache::setUseDownloadedTextures(bool use)
{
    m_state->useDownloaded = use;
}

bool TextureCache::isUsingDownloadedTextures() const
{
    return m_state->useDownloaded;
}

// Plain pointers in no particular order; they hold no reference, so a later removal may leave them
// dangling.
std::vector<Texture*> TextureCache::getTextures() const
{
    std::vector<Texture*> all;
    for (const auto& [key, texture] : m_state->textures)
        all.push_back(texture);
    return all;
}

void TextureCache::dumpCachedTextureInfo() const
{
    size_t total = 0;
    for (const auto& [key, texture] : m_state->textures)
    {
        // Rounded down for each texture, so the total may be less than the real sum.
        const size_t size = texture->getBytesInGL() / 1024;
        total += size;
        LOG_INFO("texture \"%s\": %d x %d, %zu KB, %u users", key.c_str(), texture->getPixelsWide(),
                 texture->getPixelsHigh(), size, texture->retainCount() - 1);
    }
    LOG_INFO("%zu textures, %zu KB", m_state->textures.size(), total);
}
