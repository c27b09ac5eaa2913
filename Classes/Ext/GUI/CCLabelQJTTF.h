#pragma once

#include "engine/base/Geometry.h"
#include "engine/text/Alignment.h"
#include "engine/text/SystemLabel.h"

#include <string>

/**
 * A text in the platform's font with the operations of the bitmap-font label, so that both are handled alike.
 */
class CCLabelQJTTF : public SystemLabel
{
public:
    static CCLabelQJTTF* create();
    static CCLabelQJTTF* create(const std::string& text);
    static CCLabelQJTTF* create(const std::string& text, float size);
    static CCLabelQJTTF* create(const std::string& text, const char* fontName, float size);
    static CCLabelQJTTF* create(const std::string& text, const char* fontName, float size,
                                const Size& dimensions, HorizontalAlignment horizontal,
                                VerticalAlignment vertical);
    static CCLabelQJTTF* create(const std::string& text, const char* fontFile, float width,
                                HorizontalAlignment alignment, const Point& imageOffset = {});

    virtual void setFntFile(const char* file);
    virtual void setAlignment(HorizontalAlignment alignment);
    virtual float getOriginScaleX();
    virtual float getOriginScaleY();
};
