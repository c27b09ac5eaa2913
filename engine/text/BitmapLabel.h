#pragma once

#include "engine/base/Ref.h"
#include "engine/draw/Quad.h"
#include "engine/node/Colored.h"
#include "engine/text/Alignment.h"

#include <string>
#include <vector>

class BitmapFont;
class SystemLabel;
class Texture;

/**
 * A text in a bitmap font, drawn at once with the quads of all its glyphs. One with characters that only the
 * platform's font has is written in that, in the same size; what neither has is left out.
 */
class BitmapLabel : public Colored<Node>, public LabelProtocol, public BlendProtocol
{
public:
    /** An empty text without a font. */
    static BitmapLabel* create();
    /** Null without the font file. */
    static BitmapLabel* create(const std::string& text, const std::string& fontFile, float width = -1,
                               HorizontalAlignment alignment = HorizontalAlignment::left,
                               const Point& imageOffset = {});
    BitmapLabel();
    ~BitmapLabel() override;

    bool init() override;
    virtual bool initWithString(const std::string& text, const std::string& fontFile, float width,
                                HorizontalAlignment alignment, const Point& imageOffset);

    void setString(const std::string& text) override;
    const char* getString() const override { return m_text.c_str(); }

    /** Keeps the old font, with a log line, when the file can't be loaded. */
    virtual void setFntFile(const char* file);
    /** Measured with the label's own x scale; 0 or less does not wrap. */
    virtual void setWidth(float width);
    virtual float getWidth() const { return m_width; }
    virtual void setAlignment(HorizontalAlignment alignment);
    /** Wraps inside words too. */
    virtual void setLineBreakWithoutSpace(bool breaks);

    /** The font's picture. */
    virtual Texture* getTexture() const { return m_texture; }
    void setBlendFunc(BlendFunc blend) override;
    BlendFunc getBlendFunc() const override { return m_blend; }
    void setScale(float scale) override;
    void setScale(float x, float y) override;
    void setScaleX(float scale) override;
    void draw() override;

protected:
    void updateColor() override;
    /** The one that lines are measured with. */
    virtual float lineScaleX() const { return Node::getScaleX(); }

private:
    bool useFont(const std::string& file);
    void layOut();
    void writeInSystemFont(float width);
    void wrapAgain();

    std::string m_text;
    std::string m_fontFile;
    Ref<BitmapFont> m_font;
    Ref<Texture> m_texture;
    std::vector<Quad> m_quads;
    Ref<SystemLabel> m_substitute; // has the text that the font can't write; a child
    Point m_imageOffset;           // of the font's picture inside its texture
    float m_width = -1;
    BlendFunc m_blend;
    HorizontalAlignment m_alignment = HorizontalAlignment::left;
    bool m_breaksWords = false;
};
