#pragma once

#include "engine/draw/Quad.h"
#include "engine/node/Colored.h"
#include "engine/text/Alignment.h"

#include <string>
#include <vector>

class BitmapFont;
class Texture;

/** A text in a bitmap font, drawn at once with the quads of all its glyphs. */
class BitmapLabel : public Colored<Node>, public LabelProtocol, public BlendProtocol
{
public:
    /** A width of -1 does not wrap. Null without the font file. */
    static BitmapLabel* create(const std::string& text, const std::string& fontFile, float width = -1,
        HorizontalAlignment alignment = HorizontalAlignment::left, const Point& imageOffset = {});
    BitmapLabel();
    ~BitmapLabel() override;

    /** An empty text without a font. */
    bool init() override;
    virtual bool initWithString(const std::string& text, const std::string& fontFile, float width,
        HorizontalAlignment alignment, const Point& imageOffset);

    void setString(const char* text) override; // null is the empty text
    const char* getString() const override
    {
        return m_text.c_str();
    }

    /** Keeps the old font, with a log line, when the file can't be loaded. */
    virtual void setFntFile(const char* file);
    virtual const char* getFntFile() const
    {
        return m_fontFile.c_str();
    }
    BitmapFont* getFont() const
    {
        return m_font;
    }
    virtual void setWidth(float width);
    virtual float getWidth() const
    {
        return m_width;
    }
    virtual void setAlignment(HorizontalAlignment alignment);
    virtual HorizontalAlignment getAlignment() const
    {
        return m_alignment;
    }
    /** Wraps inside words too. */
    virtual void setLineBreakWithoutSpace(bool breaks);

    /** The font's picture. */
    virtual Texture* getTexture() const;
    void setBlendFunc(BlendFunc blend) override
    {
        m_blend = blend;
    }
    BlendFunc getBlendFunc() const override
    {
        return m_blend;
    }
    void draw() override;

protected:
    void updateColor() override;

private:
    void layOut();

    std::string m_text;
    std::string m_fontFile;
    BitmapFont* m_font = nullptr;
    std::vector<Quad> m_quads;
    Point m_imageOffset; // of the font's picture inside its texture
    float m_width = -1;
    BlendFunc m_blend;
    HorizontalAlignment m_alignment = HorizontalAlignment::left;
    bool m_breaksWords = false;
};
