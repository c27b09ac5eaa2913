/*
 * Finishes the loading of a sprite sheet once its texture is decoded: registers the frames unless
 * the sheet is already known, then hands the texture to the waiting callback.
 */
#include "Ext/ImageLoadAsync.h"

#include "engine/base/Log.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/Texture.h"

void ImageLoadAsync::addImageCallback(RefObject* object)
{
    auto* texture = dynamic_cast<Texture*>(object);
    if (!texture)
    {
        LOG_WARN("the texture of the sheet \"%s\" could not be loaded", m_plistPath.c_str());
        return;
    }
    SpriteFrameCache* frames = SpriteFrameCache::shared();
    // Somebody may have loaded it while the texture was decoded.
    if (!frames->isFileLoaded(m_plistPath))
    {
        frames->addSpriteFramesWithDictionary(m_dic, texture);
        frames->markFileLoaded(m_plistPath);
    }
    m_dic = nullptr;

    // The member is emptied before the call, so a callback that is set during execute() is not
    // wiped afterwards.
    const CCSafeObject<ObjectCallback> callback = m_successCallback;
    m_successCallback = nullptr;
    if (callback)
    {
        callback->setObject(texture);
        callback->execute();
    }
}
