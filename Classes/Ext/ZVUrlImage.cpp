#include "Ext/ZVUrlImage.h"

#include "engine/action/CallActions.h"
#include "engine/base/Log.h"
#include "engine/draw/Texture.h"

ZVUrlImage* ZVUrlImage::create()
{
    PENDING();
    return {};
}

ZVUrlImage::ZVUrlImage() = default;

ZVUrlImage::~ZVUrlImage() = default;

void ZVUrlImage::startLoadImageAsync(const char*, ObjectCallback*)
{
    PENDING();
}

Texture* ZVUrlImage::getTexture()
{
    PENDING();
    return {};
}

void ZVUrlImage::onLoadCompleted(HttpClient*, HttpResponse*)
{
    PENDING();
}
