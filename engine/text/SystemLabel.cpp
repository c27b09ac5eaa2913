#include "engine/text/SystemLabel.h"

#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/text/TextPainter.h"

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
    label->setTextDefinition(definition, false);
    label->setString(text.c_str());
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

void SystemLabel::setString(const char* text)
{
    if (!text)
        text = "";
    if (m_text == text && m_measured)
        return;
    m_text = text;
    changed();
}

const char* SystemLabel::getString() const
{
    return m_text.c_str();
}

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
    const_cast<SystemLabel*>(this)->ensureDrawn();
    return Sprite::getTexture();
}

void SystemLabel::setTexture(Texture* texture)
{
    m_drawn = true;
    Sprite::setTexture(texture);
}

void SystemLabel::draw()
{
    // Long pages hold many labels of which few are in view.
    if (!m_drawn &&
        !Renderer::shared()->getDrawingArea().intersectsRect(drawTransform().apply({{}, getContentSize()})))
        return;
    ensureDrawn();
    Sprite::draw();
}

void SystemLabel::changed(bool redraw)
{
    m_measured = redraw;
    if (!redraw)
        return;
    m_drawn = false;
    const Size size = TextPainter::measure(m_text, m_definition);
    Sprite::setTextureRect({{}, size}, false, size);
}

void SystemLabel::ensureDrawn()
{
    if (m_drawn)
        return;
    m_drawn = true;
    const TextPainter::Picture picture = TextPainter::paint(m_text, m_definition);
    Texture* texture = nullptr;
    if (!picture.pixels.empty())
    {
        texture = new Texture();
        texture->initWithData(picture.pixels.data(), true, picture.width, picture.height,
                              {static_cast<float>(picture.width), static_cast<float>(picture.height)});
    }
    const Rect crop = getTextureRect();
    const Size size = getContentSize();
    Sprite::setTexture(texture);
    Sprite::setTextureRect(crop, false, size);
    if (texture)
        texture->release();
}
