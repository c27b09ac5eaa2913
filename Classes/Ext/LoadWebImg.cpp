/*
 * Leaves the loading to a ZVUrlImage made in init and takes over its texture when callBack is
 * called.
 */
#include "Ext/LoadWebImg.h"

#include "Ext/ZVUrlImage.h"
#include "engine/action/CallActions.h"
#include "engine/draw/Texture.h"

LoadWebImg* LoadWebImg::create()
{
    return createWith<LoadWebImg>(&LoadWebImg::init);
}

LoadWebImg::LoadWebImg() = default;

LoadWebImg::~LoadWebImg() = default;

bool LoadWebImg::init()
{
    m_image = ZVUrlImage::create();
    return m_image && Sprite::init();
}

void LoadWebImg::setLoadURL(const std::string& url)
{
    m_image->startLoadImageAsync(url.c_str(), ObjectCallback::create(this, &LoadWebImg::callBack));
}

void LoadWebImg::callBack(RefObject*)
{
    // Without a texture the sprite keeps the look it had.
    if (Texture* texture = m_image->getTexture())
        initWithTexture(texture);
}
