#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/draw/Image.h"

class HttpClient;
class HttpResponse;
class ObjectCallback;
class Texture;

/** A picture from the web. Loads once. */
class ZVUrlImage : public Image
{
public:
    enum LoadState
    {
        notStarted = 0,
        loading = 1,
        loaded = 2,
        failed = 3
    };

    static ZVUrlImage* create();
    ZVUrlImage();
    ~ZVUrlImage() override;
    virtual bool init() { return true; }

    /** The callback gets this image as its object, whether it was loaded or not. */
    void startLoadImageAsync(const char* url, ObjectCallback* callback);
    virtual const std::string& getImageUrl() const { return m_url; }
    virtual int getImageLoadStat() const { return m_state; }
    /** Null unless loaded. */
    Texture* getTexture();

    void onLoadCompleted(HttpClient* client, HttpResponse* response);

private:
    std::string m_url;
    CCSafeObject<ObjectCallback> m_callback;
    CCSafeObject<Texture> m_texture;
    LoadState m_state = notStarted;
};
