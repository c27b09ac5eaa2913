/*
 * Gives each cache a bare definition when the preprocessor finds no source file for it: `shared`
 * makes one object on first use and keeps it, and lookups give null, which
 * `AtlasNode::initWithTexture` answers with false.
 */
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"

// Lets the core link until the caches are there.
#if !__has_include("engine/draw/TextureCache.cpp")
struct TextureCache::State
{
};
TextureCache::TextureCache() : m_state(nullptr)
{
}
TextureCache::~TextureCache() = default;
TextureCache* TextureCache::shared()
{
    static auto* cache = new TextureCache;
    return cache;
}
Texture* TextureCache::addImage(const std::string&)
{
    return nullptr;
}
#endif
#if !__has_include("engine/draw/SpriteFrameCache.cpp")
SpriteFrameCache::SpriteFrameCache() : m_state(nullptr)
{
}
SpriteFrameCache::~SpriteFrameCache() = default;
SpriteFrameCache* SpriteFrameCache::shared()
{
    static auto* cache = new SpriteFrameCache;
    return cache;
}
SpriteFrame* SpriteFrameCache::spriteFrameByName(const std::string&) const
{
    return nullptr;
}
#endif
