#pragma once

#include "engine/base/Geometry.h"
#include "engine/text/Alignment.h"
#include "engine/text/BitmapLabel.h"
#include "engine/text/WithRoom.h"

#include <string>

/** A text in a bitmap font whose size and scale are set apart: fonts are drawn for size 30. */
class CCLabelQJBMFont : public WithRoom<BitmapLabel>
{
public:
    // Null without the font file.
    static CCLabelQJBMFont* create(const std::string& text = "");
    static CCLabelQJBMFont* create(const std::string& text, float size);
    static CCLabelQJBMFont* create(const std::string& text, const char* fontFile);
    static CCLabelQJBMFont* create(const std::string& text, const char* fontFile, float width,
                                   HorizontalAlignment alignment, const Point& imageOffset = {});

    bool init() override;
    bool initWithString(const std::string& text, const std::string& fontFile, float width,
                        HorizontalAlignment alignment, const Point& imageOffset) override;

    virtual void setFontSize(float size);
    virtual float getFontSize() const { return m_fontSize; }
    virtual std::string getFontName() const { return "Arial"; }
    // The node's real scale: font size / 30 times the scale set by the caller.
    virtual float getOriginScaleX() const { return Node::getScaleX(); }
    virtual float getOriginScaleY() const { return Node::getScaleY(); }
    /** Wraps at the width; the height does not count. */
    virtual void setDimensions(const Size& size) { setWidth(size.width); }
    virtual void setHorizontalAlignment(HorizontalAlignment alignment) { setAlignment(alignment); }
    // What only labels in the platform's font can do.
    virtual void setVerticalAlignment(VerticalAlignment /*alignment*/) {}
    virtual void enableStroke(const Color3B& /*color*/, float /*width*/, bool /*redraw*/ = true) {}

    void setFntFile(const char* file) override;

    // The caller's scale.
    void setScale(float scale) override;
    void setScale(float x, float y) override;
    void setScaleX(float scale) override;
    void setScaleY(float scale) override;
    float getScale() const override;
    float getScaleX() const override { return m_scaleX; }
    float getScaleY() const override { return m_scaleY; }

protected:
    float lineScaleX() const override { return ownScaleX(); }

private:
    void smoothFont();

    float m_fontSize = 24;
    float m_scaleX = 1;
    float m_scaleY = 1;
};
