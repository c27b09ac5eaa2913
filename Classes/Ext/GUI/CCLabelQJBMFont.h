#pragma once

#include "engine/base/Geometry.h"
#include "engine/text/Alignment.h"
#include "engine/text/BitmapLabel.h"

#include <string>

/** A text in a bitmap font whose size and scale are set apart: fonts are drawn for size 30. */
class CCLabelQJBMFont : public BitmapLabel
{
public:
    static CCLabelQJBMFont* create(const std::string& text = "");
    static CCLabelQJBMFont* create(const std::string& text, float size);
    static CCLabelQJBMFont* create(const std::string& text, const char* fontFile);
    static CCLabelQJBMFont* create(const std::string& text, const char* fontFile, float width,
                                   HorizontalAlignment alignment, const Point& imageOffset = {});

    virtual void setFontSize(float size);
    virtual float getFontSize() const;
    virtual const char* getFontName() const;
    // The node's real scale: font size / 30 times the scale set by the caller.
    virtual float getOriginScaleX();
    virtual float getOriginScaleY();
    virtual void setDimensions(const Size& size);
    virtual void setHorizontalAlignment(HorizontalAlignment alignment);
    virtual void setVerticalAlignment(VerticalAlignment alignment);
    virtual void enableStroke(const Color3B& color, float width, bool redraw = true);
};
