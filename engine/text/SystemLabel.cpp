/*
 * Shows a text as a sprite in one of two ways: as quads from the shared glyph atlas, or as a
 * picture of its own when it has to behave like an ordinary sprite. Setters that alter the text or
 * its definition end in changed(), which, unless told to wait, measures at once but only marks
 * quads and picture as outdated. draw() makes the quads again when they are outdated or the atlas
 * has been renewed; ensureDrawn() paints the picture when draw() or getTexture() needs it.
 */
#include "engine/text/SystemLabel.h"

#include "engine/base/Ref.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/ShaderCache.h"
#include "engine/draw/Texture.h"
#include "engine/text/GlyphAtlas.h"

SystemLabel* SystemLabel::create()
{
    return create("", "", TextDefinition().fontSize);
}

SystemLabel* SystemLabel::create(const std::string& text, const std::string& fontName, float fontSize,
                                 const Size& dimensions, HorizontalAlignment horizontal,
                                 VerticalAlignment vertical)
{
    return createWith<SystemLabel>(&SystemLabel::initWithString, text, fontName, fontSize, dimensions,
                                   horizontal, vertical);
}

SystemLabel* SystemLabel::create(const std::string& text, const TextDefinition& definition)
{
    SystemLabel* label = create();
    // Stored without measuring, so that setString() lays out text and definition together. It does
    // so even for an empty text, as m_measured is false by then; a definition equal to the default
    // changes nothing, and init() has measured that already.
    label->setTextDefinition(definition, false);
    label->setString(text);
    return label;
}

bool SystemLabel::init()
{
    return initWithString("", "", m_definition.fontSize, {}, m_definition.horizontal, m_definition.vertical);
}

bool SystemLabel::initWithString(const std::string& text, const std::string& fontName, float fontSize,
                                 const Size& dimensions, HorizontalAlignment horizontal,
                                 VerticalAlignment vertical)
{
    if (!Sprite::init())
        return false;
    m_definition.fontName = fontName;
    m_definition.fontSize = fontSize;
    m_definition.dimensions = dimensions;
    m_definition.horizontal = horizontal;
    m_definition.vertical = vertical;
    m_text = text;
    changed();
    return true;
}

void SystemLabel::setString(const std::string& text)
{
    // The same text still counts as a change while one made with redraw = false waits to be
    // measured.
    if (m_text == text && m_measured)
        return;
    m_text = text;
    changed();
}

const char* SystemLabel::getString() const
{
    // Points into m_text, so it holds only until the text is replaced.
    return m_text.c_str();
}

// Like the other setters of one field, this goes through set(): an equal value returns without
// measuring, and leaves a postponed change waiting.
void SystemLabel::setFontName(const std::string& name)
{
    set(m_definition.fontName, name);
}

std::string SystemLabel::getFontName() const
{
    return m_definition.fontName;
}

void SystemLabel::setFontSize(float size)
{
    set(m_definition.fontSize, size);
}

float SystemLabel::getFontSize() const
{
    return m_definition.fontSize;
}

void SystemLabel::setDimensions(const Size& dimensions)
{
    set(m_definition.dimensions, dimensions);
}

Size SystemLabel::getDimensions() const
{
    return m_definition.dimensions;
}

void SystemLabel::setHorizontalAlignment(HorizontalAlignment alignment)
{
    set(m_definition.horizontal, alignment);
}

HorizontalAlignment SystemLabel::getHorizontalAlignment() const
{
    return m_definition.horizontal;
}

void SystemLabel::setVerticalAlignment(VerticalAlignment alignment)
{
    set(m_definition.vertical, alignment);
}

VerticalAlignment SystemLabel::getVerticalAlignment() const
{
    return m_definition.vertical;
}

void SystemLabel::enableStroke(const Color3B& color, float size, bool redraw)
{
    // Both fields change in a copy that is set as a whole, so the label is measured once, not
    // twice.
    TextDefinition definition = m_definition;
    definition.strokeColor = color;
    definition.strokeSize = size;
    set(m_definition, definition, redraw);
}

void SystemLabel::disableStroke(bool redraw)
{
    set(m_definition.strokeSize, 0.f, redraw);
}

void SystemLabel::setFontFillColor(const Color3B& color, bool redraw)
{
    set(m_definition.fillColor, color, redraw);
}

void SystemLabel::setTextDefinition(const TextDefinition& definition, bool redraw)
{
    set(m_definition, definition, redraw);
}

Size SystemLabel::measure(const std::string& text, const std::string& fontName, float fontSize,
                          const Size& dimensions)
{
    TextDefinition definition;
    definition.fontName = fontName;
    definition.fontSize = fontSize;
    definition.dimensions = dimensions;
    return measure(text, definition);
}

Size SystemLabel::measure(const std::string& text, const TextDefinition& definition)
{
    return TextPainter::measure(text, definition);
}

Texture* SystemLabel::getTexture() const
{
    // The picture is made lazily, so even this const getter may have to paint it.
    const_cast<SystemLabel*>(this)->ensureDrawn();
    return Sprite::getTexture();
}

void SystemLabel::setTexture(Texture* texture)
{
    // Counts as drawn, or ensureDrawn() would replace the given texture with the text. This lasts
    // until changed() resets both flags.
    m_drawn = true;
    m_foreign = texture != nullptr;
    Sprite::setTexture(texture);
}

void SystemLabel::draw()
{
    if (needsPicture())
    {
        ensureDrawn();
        Sprite::draw();
        return;
    }
    Renderer* renderer = Renderer::shared();
    if (m_shapes.generation != GlyphAtlas::shared().getGeneration())
    {
        // Long pages hold many labels of which few are in view.
        const Rect place = drawTransform().apply({{}, getContentSize()});
        // A label out of view keeps its outdated generation, so it is tested again at the next
        // draw and shaped once it comes into sight.
        if (!renderer->getDrawingArea().intersectsRect(place))
            return;
        TextPainter::shape(m_text, m_definition, m_shapes);
        if (m_shapes.tooLarge)
        {
            // needsPicture() is now true because of tooLarge, so this second call takes the branch
            // for pictures and goes no deeper.
            draw();
            return;
        }
        // Fresh quads come without colour, so they are coloured before they are handed over.
        colorShapes();
    }
    else if (renderer->repeat(this))
    {
        return;
    }
    // Shaping may just have added glyphs to the atlas, so this comes before the quads that show
    // them.
    GlyphAtlas::shared().upload();
    // The runs divide the quads into consecutive stretches of one texture each: with runs of 3 and
    // 2, the second starts at quad 3.
    const Quad* quads = m_shapes.quads.data();
    for (const auto& run : m_shapes.runs)
    {
        const Renderer::Material material{run.texture, getShaderProgram(), getBlendFunc()};
        if (m_shapes.runs.size() == 1)
            renderer->addKeptQuads(this, material, quads, run.count);
        else
            renderer->addQuads(material, quads, run.count);
        quads += run.count;
    }
}

void SystemLabel::setShaderProgram(GLProgram* program)
{
    Sprite::setShaderProgram(program);
    // No program or the standard one leaves the label on the atlas; another one needs the text as
    // a single picture.
    m_hasEffect =
        program && program != ShaderCache::shared()->programForKey(ShaderCache::positionTextureColor);
}

/** For what only sprites do, and for effects that run over the whole text. */
bool SystemLabel::needsPicture() const
{
    // The quads cover exactly m_textSize, unflipped. A crop or a stretched size differs from what
    // changed() has set and so leads to the picture.
    return m_foreign || m_hasEffect || m_shapes.tooLarge || isFlipX() || isFlipY() ||
           getTextureRect() != Rect({}, m_textSize) || getContentSize() != m_textSize;
}

void SystemLabel::updateColor()
{
    Sprite::updateColor();
    colorShapes();
}

void SystemLabel::colorShapes()
{
    const Color4B tint = vertexColor();
    const auto tinted = [&](const Color3B& color)
    {
        // Fill 200 under a tint of 128 gives 200 * 128 / 255 = 100. Opacity comes from the tint
        // alone.
        return Color4B{static_cast<uint8_t>(color.r * tint.r / 255),
                       static_cast<uint8_t>(color.g * tint.g / 255),
                       static_cast<uint8_t>(color.b * tint.b / 255), tint.a};
    };
    const Color4B stroke = tinted(m_definition.strokeColor);
    const Color4B fill = tinted(m_definition.fillColor);
    const float highlight = getQuad().topLeft.z;
    for (size_t i = 0; i < m_shapes.quads.size(); ++i)
    {
        Quad& quad = m_shapes.quads[i];
        for (Vertex* vertex : {&quad.topLeft, &quad.bottomLeft, &quad.topRight, &quad.bottomRight})
        {
            // TextPainter::shape() puts the quads of all strokes first, and `strokes` is their
            // number.
            vertex->color = i < m_shapes.strokes ? stroke : fill;
            vertex->z = highlight;
        }
    }
    markChanged();
}

void SystemLabel::changed(bool redraw)
{
    // With redraw = false only this note is kept: the old size and the outdated marks stay
    // untouched until a later change or setString().
    m_measured = redraw;
    if (!redraw)
        return;
    m_drawn = m_foreign = false;
    m_shapes.generation = 0;
    // A new text gets another chance with the atlas, even if the last one did not fit.
    m_shapes.tooLarge = false;
    m_textSize = TextPainter::measure(m_text, m_definition);
    // Undoes any crop or stretched size, so that needsPicture() finds both equal to the text's
    // size again.
    Sprite::setTextureRect({{}, m_textSize}, false, m_textSize);
}

void SystemLabel::ensureDrawn()
{
    if (m_drawn)
        return;
    // Set before the work, so that a getTexture() during the calls below would return at once
    // instead of painting again.
    m_drawn = true;
    const TextPainter::Picture picture = TextPainter::paint(m_text, m_definition);
    Ref<Texture> texture;
    if (!picture.pixels.empty())
    {
        texture = makeRef<Texture>();
        texture->initWithData(picture.pixels.data(), true, picture.width, picture.height,
                              {static_cast<float>(picture.width), static_cast<float>(picture.height)});
    }
    // Kept across the change of texture and put back after it, so that a crop or size set from
    // outside survives the late painting.
    const Rect crop = getTextureRect();
    const Size size = getContentSize();
    // The sprite's own method is named, because this class's setTexture() would mark the texture
    // as foreign. An empty text passes a null texture.
    Sprite::setTexture(texture);
    Sprite::setTextureRect(crop, false, size);
}
