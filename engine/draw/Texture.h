#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/RefObject.h"

#include <memory>
#include <string>

class Image;
struct PictureFile;

/**
 * A picture for drawing. Its size is known at once; it reaches the GL when it is first drawn, so it can be
 * made without a context. After a new surface it is uploaded again, from its file or from the bytes it kept.
 */
class Texture : public RefObject
{
public:
    Texture();
    ~Texture() override;

    /** A file of any kind that the cache loads; false, with a log line, when it can't be. */
    virtual bool initWithFile(const std::string& path);
    /** The same with a file that a worker has read; takes its pixels. */
    virtual bool initWithPicture(PictureFile&& picture, const std::string& path);
    virtual bool initWithImage(Image* image);
    /**
     * Raw RGB or RGBA bytes; the content may be larger or smaller than the pixels. Null bytes make an empty
     * one to draw on.
     */
    virtual bool initWithData(const void* pixels, bool hasAlpha, int width, int height,
                              const Size& contentSize);

    int getPixelsWide() const;
    int getPixelsHigh() const;
    const Size& getContentSize() const;
    bool hasPremultipliedAlpha() const;
    void setPremultipliedAlpha(bool premultiplied);
    /** The second texture whose red channel is the alpha of this one; null but for ETC pictures. */
    Texture* getAlphaTexture() const;
    const std::string& getFileName() const;

    /** Linear filtering, the default, or hard pixels. */
    void setSmooth(bool smooth);
    void setRepeat(bool repeat);

    /** The GL texture, made now if need be; 0 without a context. */
    unsigned getName();
    /** The GL context is gone: upload again when next drawn. */
    void forgetName();

    /** PVR pictures carry colours multiplied by their alpha. */
    static void setPVRImagesHavePremultipliedAlpha(bool premultiplied);

private:
    void readAgain();
    struct State;
    std::unique_ptr<State> m_state;
};
