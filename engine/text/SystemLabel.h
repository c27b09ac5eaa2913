#pragma once

#include "engine/draw/Sprite.h"
#include "engine/text/Alignment.h"
#include "engine/text/TextPainter.h"

#include <string>

/** Everything about a text but the text itself. */
struct TextDefinition
{
    std::string fontName; // "", "Helvetica", "Arial" and unknown names are the platform's font
    float fontSize = 12;
    HorizontalAlignment horizontal = HorizontalAlignment::center;
    VerticalAlignment vertical = VerticalAlignment::top;
    Size dimensions;      // the box: a width wraps, a height cuts off; 0 grows with the text
    Color3B fillColor;    // drawn into the picture; the sprite's colour tints it
    float strokeSize = 0; // 0 is none
    Color3B strokeColor{0, 0, 0};
    bool operator==(const TextDefinition&) const = default;
};

/**
 * A text in the platform's font. It has its size right after any setter; the picture is drawn when it is
 * first looked at, so changing a text often costs little.
 */
class SystemLabel : public Sprite, public LabelProtocol
{
public:
    static SystemLabel* create();
    static SystemLabel* create(const std::string& text, const std::string& fontName, float fontSize,
                               const Size& dimensions = {},
                               HorizontalAlignment horizontal = HorizontalAlignment::center,
                               VerticalAlignment vertical = VerticalAlignment::top);
    static SystemLabel* create(const std::string& text, const TextDefinition& definition);

    bool init() override;
    virtual bool initWithString(const std::string& text, const std::string& fontName, float fontSize,
                                const Size& dimensions, HorizontalAlignment horizontal,
                                VerticalAlignment vertical);

    /** Draws what is whole of a text cut inside a character. */
    void setString(const std::string& text) override;
    const char* getString() const override;

    virtual void setFontName(const std::string& name);
    virtual std::string getFontName() const;
    virtual void setFontSize(float size);
    virtual float getFontSize() const;
    /** (w, 0) wraps at w and grows in height. */
    virtual void setDimensions(const Size& dimensions);
    virtual Size getDimensions() const;
    virtual void setHorizontalAlignment(HorizontalAlignment alignment);
    virtual HorizontalAlignment getHorizontalAlignment() const;
    virtual void setVerticalAlignment(VerticalAlignment alignment);
    virtual VerticalAlignment getVerticalAlignment() const;
    /** Without `redraw` the label keeps its look and size until the next change. */
    virtual void enableStroke(const Color3B& color, float size, bool redraw = true);
    virtual void disableStroke(bool redraw = true);
    virtual void setFontFillColor(const Color3B& color, bool redraw = true);
    virtual void setTextDefinition(const TextDefinition& definition, bool redraw = true);
    virtual const TextDefinition& getTextDefinition() const { return m_definition; }

    /** The size that a label of this text has: as drawn. */
    static Size measure(const std::string& text, const std::string& fontName, float fontSize,
                        const Size& dimensions = {});
    static Size measure(const std::string& text, const TextDefinition& definition);

    /** Draws the picture now if need be. A texture rectangle crops it until the text changes. */
    Texture* getTexture() const override;
    void setTexture(Texture* texture) override;
    void setShaderProgram(GLProgram* program) override;
    void draw() override;

protected:
    void updateColor() override;

private:
    void changed(bool redraw = true);
    void ensureDrawn();
    bool needsPicture() const;
    void colorShapes();
    template <class T>
    void set(T& field, const T& value, bool redraw = true)
    {
        if (field != value)
        {
            field = value;
            changed(redraw);
        }
    }

    std::string m_text;
    TextDefinition m_definition;
    Size m_textSize;
    TextPainter::Shapes m_shapes; // outdated when of generation 0
    bool m_drawn = true;          // the sprite's texture is the text's
    bool m_foreign = false;       // or was set from outside
    bool m_hasEffect = false;     // a shader of its own
    bool m_measured = true;       // the size is that of text and definition
};
