/*
 * Makes one inner label and passes calls for text, font, scale, colour and opacity on to it, so
 * that callers need not know its kind. Two static switches choose the kind when a label is made;
 * initFont() sets them from the language, so it has to run before the labels that should follow
 * it. The create() forms all end in hold(), which stores the label under its kind, for calls that
 * differ by kind, and as a plain node for the rest. The position stays with this node, while
 * anchor and scale belong to the inner label.
 */
#include "Ext/GUI/CCLabelQJ.h"

#include "Ext/GUI/CCLabelQJBMFont.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/CCRichLabel/CCRichLabelTTF.h"
#include "controller/LocalController.h"

#include <algorithm>
#include <cstdarg>

namespace
{
constexpr char defaultFont[] = "Arial_Bold.fnt";
constexpr float defaultSize = 24;
/** What a format may grow to; longer texts are cut. */
constexpr int longestText = 1023999;

// The bitmap switch wins when both are on, and with both off the platform's font is used. A change
// leaves labels that already exist as they are.
bool usesBitmapFont = true;
bool usesRichFont = false;

// Lets a null from a failed create() through, so that the create() forms can be chained without a
// check at each step.
CCLabelQJ* sized(CCLabelQJ* label, float size)
{
    if (label)
        label->setFontSize(size);
    return label;
}
} // namespace

CCLabelQJ* CCLabelQJ::create(const std::string& text)
{
    return create(text, defaultSize);
}

CCLabelQJ* CCLabelQJ::create(const std::string& text, float size)
{
    return sized(create(text, defaultFont), size);
}

CCLabelQJ* CCLabelQJ::create(const std::string& text, const char* fontFile)
{
    return sized(create(text, fontFile, -1, HorizontalAlignment::left), defaultSize);
}

// The font name is ignored: the text gets the default font file at the given size.
CCLabelQJ* CCLabelQJ::create(const std::string& text, const char* /*fontName*/, float size)
{
    return create(text, size);
}

CCLabelQJ* CCLabelQJ::create(const std::string& text, float size, const Size& dimensions,
                             HorizontalAlignment horizontal, VerticalAlignment vertical)
{
    CCLabelQJ* label = create(text, size);
    if (label)
    {
        label->setDimensions(dimensions);
        label->setHorizontalAlignment(horizontal);
        label->setVerticalAlignment(vertical);
    }
    return label;
}

CCLabelQJ* CCLabelQJ::create(const std::string& text, const char* fontFile, float width,
                             HorizontalAlignment alignment, const Point& imageOffset)
{
    // The new label starts with one reference. On success autorelease() gives it up later, so a
    // caller who keeps the label must retain it or add it to a parent; on failure release() drops
    // it at once.
    auto* label = new CCLabelQJ;
    if (label->hold(text, fontFile, width, alignment, imageOffset))
    {
        label->autorelease();
        return label;
    }
    label->release();
    return nullptr;
}

// With the switches as initFont() sets them, "en" gives a bitmap label, "ar" a rich one, and "ko"
// one in the platform's font. The rich label starts at size 20 and takes no font file or image
// offset.
bool CCLabelQJ::hold(const std::string& text, const char* fontFile, float width,
                     HorizontalAlignment alignment, const Point& imageOffset)
{
    if (usesBitmapFont)
        return take(m_bitmapLabel, CCLabelQJBMFont::create(text, fontFile, width, alignment, imageOffset));
    if (usesRichFont)
        return take(m_richLabel, CCRichLabelTTF::create(text, "Helvetica", 20, {width, 0}, alignment));
    return take(m_systemLabel, CCLabelQJTTF::create(text, fontFile, width, alignment, imageOffset));
}

// Sets the pointer of the kind and m_node together, as the other methods rely on both naming the
// same label. On null nothing is changed, and create() fails in turn.
template <class Kind>
bool CCLabelQJ::take(Kind*& place, Kind* label)
{
    if (!label)
        return false;
    place = label;
    m_node = label;
    addChild(label);
    return true;
}

// The function is compiled for all three kinds, so each must have the method it calls and give the
// same return type. The last line takes the rich label for granted, which holds only after hold()
// has succeeded.
template <class Function>
decltype(auto) CCLabelQJ::inner(Function&& function) const
{
    if (m_bitmapLabel)
        return function(*m_bitmapLabel);
    if (m_systemLabel)
        return function(*m_systemLabel);
    return function(*m_richLabel);
}

void CCLabelQJ::initFont()
{
    const std::string language = LocalController::shared()->getLanguageFileName();
    enableBmFont(canBeSupportedWithBmpFont(language));
    enableRichFont(canUseRich(language));
}

void CCLabelQJ::enableBmFont(bool enabled)
{
    usesBitmapFont = enabled;
}

void CCLabelQJ::enableRichFont(bool enabled)
{
    usesRichFont = enabled;
}

// A code counts wherever it stands in the name, so "pt_BR" is caught by "pt". A language that
// matches none of the codes gets the bitmap font.
bool CCLabelQJ::canBeSupportedWithBmpFont(const std::string& language)
{
    static constexpr const char* others[] = {"zh_TW", "zh_CN", "zh-Hans", "ko", "ja", "th", "pt", "ar",
                                             "nl",    "fr",    "it",      "pl", "vi", "ru", "fa", "tr"};
    return std::none_of(std::begin(others), std::end(others),
                        [&](const char* code) { return language.find(code) != std::string::npos; });
}

bool CCLabelQJ::canUseRich(const std::string& language)
{
    return language.starts_with("ar");
}

void CCLabelQJ::setString(const std::string& text)
{
    inner([&](auto& label) { label.setString(text); });
}

// Without `formatted` the text is taken literally, so a "%" in it needs no doubling; a null format
// gives an empty text.
void CCLabelQJ::setString(const char* format, int formatted, ...)
{
    if (!formatted || !format)
    {
        setString(format ? format : "");
        return;
    }
    va_list values;
    va_start(values, formatted);
    // The measuring pass uses up the first list, so the writing pass needs a copy taken before it.
    va_list again;
    va_copy(again, values);
    // A failed format gives a negative length, which becomes 0 and so an empty text.
    const int length = std::clamp(vsnprintf(nullptr, 0, format, values), 0, longestText);
    std::string text(static_cast<size_t>(length), '\0');
    // The size counts the closing zero, for which the string has room after its last character.
    vsnprintf(text.data(), text.size() + 1, format, again);
    va_end(again);
    va_end(values);
    setString(text);
}

const char* CCLabelQJ::getString() const
{
    return inner([](auto& label) { return label.getString(); });
}

void CCLabelQJ::setFontSize(float size)
{
    inner([&](auto& label) { label.setFontSize(size); });
}

float CCLabelQJ::getFontSize() const
{
    return inner([](auto& label) { return label.getFontSize(); });
}

std::string CCLabelQJ::getFontName() const
{
    return inner([](auto& label) { return label.getFontName(); });
}

void CCLabelQJ::setFntFile(const char* file)
{
    if (m_bitmapLabel)
        m_bitmapLabel->setFntFile(file);
}

void CCLabelQJ::setDimensions(const Size& size)
{
    // Bitmap labels take only a width, multiplied by the caller's scale at this moment: 200 at
    // scale 0.5 is passed on as 100. A later change of scale does not repeat this, so set the
    // scale first.
    if (m_bitmapLabel)
        m_bitmapLabel->setWidth(size.width * getScaleX());
    else
        inner([&](auto& label) { label.setDimensions(size); });
}

void CCLabelQJ::setAlignment(HorizontalAlignment alignment)
{
    setHorizontalAlignment(alignment);
}

void CCLabelQJ::setHorizontalAlignment(HorizontalAlignment alignment)
{
    inner([&](auto& label) { label.setHorizontalAlignment(alignment); });
}

void CCLabelQJ::setVerticalAlignment(VerticalAlignment alignment)
{
    inner([&](auto& label) { label.setVerticalAlignment(alignment); });
}

const Size& CCLabelQJ::getContentSize() const
{
    return m_node->getContentSize();
}

float CCLabelQJ::getOriginScaleX() const
{
    return m_node->Node::getScaleX(); // labels tell the one that was set
}

float CCLabelQJ::getOriginScaleY() const
{
    return m_bitmapLabel ? m_bitmapLabel->getOriginScaleY() : getScaleY();
}

Size CCLabelQJ::getShownSize() const
{
    const Size& size = getContentSize();
    return {size.width * getOriginScaleX(), size.height * getOriginScaleY()};
}

// Compares the width before any scale and replaces the X scale rather than multiplying it: a text
// 400 wide with a limit of 300 gets 0.75. A text that fits keeps the scale it has.
void CCLabelQJ::setMaxScaleXByWidth(float width)
{
    const float own = getContentSize().width;
    if (own > width)
        setScaleX(width / own);
}

// Sets the inner label up anew, so there must be one already; create() uses hold() and not this
// method.
bool CCLabelQJ::init()
{
    return m_node->init();
}

// Only the inner label is scaled. Scaling this node too would make the scale count twice on
// screen.
void CCLabelQJ::setScale(float scale)
{
    m_node->setScale(scale);
}

void CCLabelQJ::setScale(float x, float y)
{
    m_node->setScale(x, y);
}

void CCLabelQJ::setScaleX(float scale)
{
    m_node->setScaleX(scale);
}

void CCLabelQJ::setScaleY(float scale)
{
    m_node->setScaleY(scale);
}

// After setScale(1) a bitmap label gives 0.5 here; getScaleX() and getScaleY() give the value that
// was set.
float CCLabelQJ::getScale() const
{
    return m_bitmapLabel ? m_node->getScale() / 2 : m_node->getScale();
}

float CCLabelQJ::getScaleX() const
{
    return m_node->getScaleX();
}

float CCLabelQJ::getScaleY() const
{
    return m_node->getScaleY();
}

// The holder has no size of its own for an anchor to act on, so it is the inner label that shifts
// around this node's position.
void CCLabelQJ::setAnchorPoint(const Point& anchor)
{
    m_node->setAnchorPoint(anchor);
}

Rect CCLabelQJ::boundingBox() const
{
    return m_node->boundingBox();
}

// Takes over the parent's colour and opacity at once, but only those the parent cascades. Without
// such a parent the default colour and 255 are handed down, which clears what an earlier parent
// left behind.
void CCLabelQJ::setParent(Node* parent)
{
    Node::setParent(parent);
    const ColorProtocol* colored = parent ? parent->asColored() : nullptr;
    const bool sharesColor = colored && colored->isCascadeColorEnabled();
    const bool sharesOpacity = colored && colored->isCascadeOpacityEnabled();
    updateDisplayedColor(sharesColor ? colored->getDisplayedColor() : Color3B());
    updateDisplayedOpacity(sharesOpacity ? colored->getDisplayedOpacity() : uint8_t(255));
}

// A rich text is coloured through its font fill, and getColor() must read from the same place to
// give this value back.
void CCLabelQJ::setColor(const Color3B& color)
{
    if (m_richLabel)
        m_richLabel->setFontFillColor(color, true);
    else
        m_node->asColored()->setColor(color);
}

Color3B CCLabelQJ::getColor() const
{
    return m_richLabel ? m_richLabel->getFontFillColor() : m_node->asColored()->getColor();
}

void CCLabelQJ::setOpacity(uint8_t opacity)
{
    m_node->asColored()->setOpacity(opacity);
}

uint8_t CCLabelQJ::getOpacity() const
{
    return m_node->asColored()->getOpacity();
}

Color3B CCLabelQJ::getDisplayedColor() const
{
    return m_node->asColored()->getDisplayedColor();
}

uint8_t CCLabelQJ::getDisplayedOpacity() const
{
    return m_node->asColored()->getDisplayedOpacity();
}

// This node stores no colour or opacity itself, so what a parent cascades has to go straight on to
// the inner label.
void CCLabelQJ::updateDisplayedColor(const Color3B& parent)
{
    m_node->asColored()->updateDisplayedColor(parent);
}

void CCLabelQJ::updateDisplayedOpacity(uint8_t parent)
{
    m_node->asColored()->updateDisplayedOpacity(parent);
}

void CCLabelQJ::setCascadeColorEnabled(bool enabled)
{
    m_node->asColored()->setCascadeColorEnabled(enabled);
}

bool CCLabelQJ::isCascadeColorEnabled() const
{
    return m_node->asColored()->isCascadeColorEnabled();
}

void CCLabelQJ::setCascadeOpacityEnabled(bool enabled)
{
    m_node->asColored()->setCascadeOpacityEnabled(enabled);
}

bool CCLabelQJ::isCascadeOpacityEnabled() const
{
    return m_node->asColored()->isCascadeOpacityEnabled();
}

void CCLabelQJ::setOpacityModifyRGB(bool modify)
{
    m_node->asColored()->setOpacityModifyRGB(modify);
}

bool CCLabelQJ::isOpacityModifyRGB() const
{
    return m_node->asColored()->isOpacityModifyRGB();
}
