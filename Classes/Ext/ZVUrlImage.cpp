/*
 * Downloads a picture, decodes it into itself and then runs one callback. startLoadImageAsync()
 * hands a request to the HTTP client for pictures, onLoadCompleted() decodes the answer, and
 * getTexture() makes the texture when it is first wanted.
 */
#include "Ext/ZVUrlImage.h"

#include "engine/action/CallActions.h"
#include "engine/base/Log.h"
#include "engine/draw/Texture.h"
#include "engine/http/HttpClient.h"
#include "engine/http/HttpRequest.h"
#include "engine/http/HttpResponse.h"

ZVUrlImage* ZVUrlImage::create()
{
    return createWith<ZVUrlImage>(&ZVUrlImage::init);
}

ZVUrlImage::ZVUrlImage() = default;

ZVUrlImage::~ZVUrlImage() = default;

void ZVUrlImage::startLoadImageAsync(const char* url, ObjectCallback* callback)
{
    EXPECT_THAT_OR_LOG(url, "url cant be null");
    if (!url)
    {
        if (callback)
        {
            // Without a URL the callback runs before this method returns, with null instead of the
            // image.
            callback->setObject(nullptr);
            callback->execute();
        }
        return;
    }
    m_url = url;
    m_callback = callback;
    m_state = loading;
    const CCSafeObject<HttpRequest> request = new HttpRequest;
    request->release();
    request->setUrl(m_url);
    request->setTag(m_url);
    request->setResponseCallback(this, &ZVUrlImage::onLoadCompleted);
    HttpClient::forPictures()->send(request);
}

void ZVUrlImage::onLoadCompleted(HttpClient*, HttpResponse* response)
{
    // Failed until the bytes have come and could be decoded.
    m_state = failed;
    if (response && response->isSucceed())
    {
        const std::string& bytes = response->getResponseData();
        if (initWithData(bytes.data(), bytes.size()))
            m_state = loaded;
    }
    const CCSafeObject<ObjectCallback> callback = m_callback;
    // Cleared before the callback runs, so that one which starts another load does not lose its
    // new callback here.
    m_callback = nullptr;
    if (callback)
    {
        callback->setObject(this);
        callback->execute();
        // The callback may outlive this call, and must not keep the picture.
        callback->setObject(nullptr);
    }
}

Texture* ZVUrlImage::getTexture()
{
    if (!m_texture && m_state == loaded)
    {
        const CCSafeObject<Texture> texture = new Texture;
        texture->release();
        // If this fails, m_texture stays null and the next call tries again.
        if (texture->initWithImage(this))
            m_texture = texture;
    }
    return m_texture;
}
