#pragma once

#include "engine/base/Geometry.h"
#include "engine/text/Alignment.h"
#include "engine/text/SystemLabel.h"
#include "engine/text/WithRoom.h"

#include <string>

/**
 * A text in the platform's font with the operations of the bitmap-font label, so that both are handled alike.
 */
class CCLabelQJTTF : public WithRoom<SystemLabel>
{
public:
    static CCLabelQJTTF* create(); // size 30, at the left
    // Centred, in the platform's font whatever name is given.
    static CCLabelQJTTF* create(const std::string& text);
    static CCLabelQJTTF* create(const std::string& text, float size);
    static CCLabelQJTTF* create(const std::string& text, const char* fontName, float size);
    static CCLabelQJTTF* create(const std::string& text, const char* fontName, float size,
                                const Size& dimensions, HorizontalAlignment horizontal,
                                VerticalAlignment vertical);
    /** As bitmap-font labels are made; only text and alignment count. */
    static CCLabelQJTTF* create(const std::string& text, const char* fontFile, float width,
                                HorizontalAlignment alignment, const Point& imageOffset = {});

    bool init() override;
    std::string getFontName() const override { return "Arial"; }
    virtual void setAlignment(HorizontalAlignment alignment) { setHorizontalAlignment(alignment); }
    virtual float getOriginScaleX() const { return Node::getScaleX(); }
    virtual float getOriginScaleY() const { return getScaleY(); }

    // What bitmap-font labels have or lack, and texts of both kinds must look alike in.
    virtual void setFntFile(const char* /*file*/) {}
    void setVerticalAlignment(VerticalAlignment /*alignment*/) override {}
    void enableStroke(const Color3B& /*color*/, float /*width*/, bool /*redraw*/ = true) override {}
};
