#pragma once

#include "engine/base/Handler.h"

#include <string>
#include <vector>

class Image;
class Texture;

/** Textures by full path or by key. */
class TextureCache : public RefObject
{
public:
    static TextureCache* shared();

    /** Loads on first use; null, with a log line, when it can't be loaded. */
    Texture* addImage(const std::string& path);
    /** Under a key of its own; the cached one when the key is taken. */
    Texture* addImage(Image* image, const std::string& key);
    /** Decodes on a worker; the handler gets the texture or null on the GL thread, at once when cached. */
    void addImageAsync(const std::string& path, RefObject* target, NoticeHandler handler);
    /** Null when not loaded. */
    Texture* textureForKey(const std::string& path) const;
    void addTexture(Texture* texture, const std::string& key);

    void removeTexture(Texture* texture);
    void removeTextureForKey(const std::string& path);
    void removeUnusedTextures();
    void removeAllTextures();
    /** After a new surface. */
    void reloadAllTextures();
    void dumpCachedTextureInfo() const;
    std::vector<Texture*> getTextures() const;

    /** Whether downloaded textures may take the place of packaged ones; at first they may. */
    void setUseDownloadedTextures(bool use);
    bool isUsingDownloadedTextures() const;

private:
    TextureCache();
    ~TextureCache() override;
    struct State;
    State* m_state;
};
