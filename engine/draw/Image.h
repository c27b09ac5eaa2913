#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <vector>

/** A decoded picture: rows from the top, RGB or RGBA with straight alpha. Works on any thread. */
class Image : public RefObject
{
public:
    /** False, with a log line, when the file is missing or damaged. */
    virtual bool initWithFile(const std::string& path);
    /** PNG, JPEG or TIFF by the leading bytes; anything else fails. */
    virtual bool initWithData(const void* data, size_t length);
    virtual bool initWithPixels(const void* pixels, int width, int height, bool hasAlpha);

    /** As PNG, under whatever name. */
    virtual bool saveToFile(const std::string& path, bool withAlpha = true) const;

    int getWidth() const { return m_width; }
    int getHeight() const { return m_height; }
    bool hasAlpha() const { return m_hasAlpha; }
    int getBytesPerPixel() const { return m_hasAlpha ? 4 : 3; }
    const unsigned char* getData() const { return m_pixels.data(); }
    unsigned char* getData() { return m_pixels.data(); }
    size_t getDataLength() const { return m_pixels.size(); }

protected:
    std::vector<unsigned char> m_pixels;
    int m_width = 0;
    int m_height = 0;
    bool m_hasAlpha = false;
};
