#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/RefObject.h"

#include <memory>
#include <string>

class Image;
struct PictureFile;

/**
 * A picture for drawing. Its size is known at once; it reaches the GL when it is first drawn, so it can be
 * made without a context. Workers read its file, and until they have, it is left out of what is drawn. After
 * a new surface it is uploaded again, from its file or from the bytes it kept.
 */
class Texture : public RefObject
{
public:
    Texture();
    ~Texture() override;

    /** A file of any kind that the cache loads; false, with a log line, when it can't be. */
    virtual bool initWithFile(const std::string& path);
    /** From a file that a worker has read; takes its pixels. */
    virtual bool initWithPicture(PictureFile&& picture, const std::string& path);
    virtual bool initWithImage(Image* image);
    /**
     * Raw RGB or RGBA bytes; the content may be larger or smaller than the pixels. Null bytes make an empty
     * one to draw on.
     */
    virtual bool initWithData(const void* pixels, bool hasAlpha, int width, int height,
                              const Size& contentSize);
    /** Some rows of such bytes have changed; the others stay, here and in the GL. Takes the whole picture. */
    void changeRows(const uint8_t* pixels, int from, int to);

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

    /** Somebody will draw it: a worker begins to read its file. */
    void prepare();
    /** Waits until its file is read, for what is drawn only once. */
    void await();
    /** Whether all drawing waits: pictures that are looked at must be complete. */
    static void setAlwaysAwaited(bool awaited);
    /** Whether a frame may do without it: it comes from a file, and drawing doesn't wait. */
    bool mayComeLate() const;
    /** A worker is reading its file, or has just done so. */
    bool isUnderway() const;
    /** Whether nothing shows through that part of the picture, in pixels; false while it isn't read. */
    bool isOpaqueIn(const Rect& rect) const;

    /** The GL texture, made now if need be; 0 without a context, and while the file isn't read. */
    unsigned getName();
    /** What the GL keeps of it and of its alpha. */
    size_t getBytesInGL() const;
    /** The GL context is gone: upload again when next drawn. */
    void forgetName();

    /** PVR pictures carry colours multiplied by their alpha. */
    static void setPVRImagesHavePremultipliedAlpha(bool premultiplied);

private:
    bool hasPixels();
    struct State;
    std::unique_ptr<State> m_state;
};
