/*
 * Shows a text or its placeholder in a label over a button's background and exchanges the text
 * with the platform's input. A tap leads to openInput, which notes the box as the one being edited
 * and hands a request to the opener. The answers come back through the static inputChanged and
 * inputEnded, which find the box by that note and pass the text to typed. From there it goes to
 * setText, refresh and the delegate. At most one box is edited at a time.
 */
#include "engine/control/EditBox.h"

#include "engine/draw/NineSprite.h"
#include "engine/text/SystemLabel.h"
#include "engine/text/Unicode.h"

#include <algorithm>

namespace
{
constexpr float padding = 5;

EditBox::Opener platformOpener = nullptr;

/** The box that the platform's input is open for. */
WeakRef<EditBox>& editing()
{
    // Weak, so an open input doesn't keep its box alive; answers that find no box are dropped.
    static WeakRef<EditBox> box;
    return box;
}
} // namespace

EditBox* EditBox::create(const Size& size, NineSprite* normal, NineSprite* pressed, NineSprite* disabled)
{
    return createWith<EditBox>(&EditBox::initWithSize, size, normal, pressed, disabled);
}

bool EditBox::initWithSize(const Size& size, NineSprite* normal, NineSprite* pressed, NineSprite* disabled)
{
    // No title label is given to the button, as the text has a label of its own below.
    if (!initWithLabelAndBackground(nullptr, normal))
        return false;
    if (pressed)
        setBackgroundSpriteForState(pressed, ControlState::highlighted);
    if (disabled)
        setBackgroundSpriteForState(disabled, ControlState::disabled);
    setZoomOnTouchDown(false);
    m_label = SystemLabel::create();
    m_label->setHorizontalAlignment(HorizontalAlignment::left);
    m_label->setAnchorPoint({0, 0.5f});
    addChild(m_label, 1);
    setPreferredSize(size);
    // The box is its own target; targets are held weakly, so this makes no cycle.
    addTargetWithActionForControlEvents(this, &EditBox::tapped, ControlEvent::touchUpInside);
    return true;
}

void EditBox::setText(const std::string& text)
{
    m_text = text;
    refresh();
}

void EditBox::setPlaceHolder(const std::string& text)
{
    m_placeHolder = text;
    refresh();
}

void EditBox::setFont(const std::string& name, float size)
{
    m_fontName = name;
    m_fontSize = size;
    refresh();
}

void EditBox::setFontName(const std::string& name)
{
    setFont(name, m_fontSize);
}

void EditBox::setFontSize(float size)
{
    setFont(m_fontName, size);
}

void EditBox::setFontColor(const Color3B& color)
{
    m_fontColor = color;
    refresh();
}

void EditBox::setPlaceholderFont(const std::string& name, float size)
{
    m_placeholderFontName = name;
    m_placeholderFontSize = size;
    refresh();
}

void EditBox::setPlaceholderFontSize(float size)
{
    setPlaceholderFont(m_placeholderFontName, size);
}

void EditBox::setPlaceholderFontColor(const Color3B& color)
{
    m_placeholderColor = color;
    refresh();
}

void EditBox::setInputFlag(int flag)
{
    m_inputFlag = flag;
    refresh();
}

void EditBox::openInput()
{
    if (isEditing())
        return;
    KeepAlive keepMe(this);
    // The earlier box is closed with the text it already has. Its delegate hears that editing
    // ended but no return, and hears of a text change only if that text was over the limit.
    if (EditBox* other = editing().get())
        inputEnded(other->getText(), false);
    editing() = this;
    if (m_delegate)
        m_delegate->editBoxEditingDidBegin(this);
    // Asked again because the delegate may have ended this edit or opened another box just now. A
    // negative limit goes out as 0, which means none.
    if (platformOpener && isEditing())
        platformOpener(
            {m_placeHolder, m_text, m_inputMode, m_inputFlag, m_returnType, std::max(m_maxLength, 0)});
}

bool EditBox::isEditing() const
{
    return editing().get() == this;
}

void EditBox::setOpener(Opener opener)
{
    platformOpener = opener;
}

void EditBox::inputChanged(const std::string& text)
{
    if (EditBox* box = editing().get())
        box->typed(text);
}

void EditBox::inputEnded(const std::string& text, bool returned)
{
    EditBox* box = editing().get();
    if (!box)
        return;
    KeepAlive keepBox(box);
    // Cleared before the delegate is called, so that it sees the box as closed and can open this
    // or another one from its callbacks.
    editing() = nullptr;
    box->typed(text);
    if (box->m_delegate)
        box->m_delegate->editBoxEditingDidEnd(box);
    // The delegate is read anew, as the callback before may have replaced or removed it.
    if (returned && box->m_delegate)
        box->m_delegate->editBoxReturn(box);
}

void EditBox::typed(const std::string& text)
{
    // Cut before comparing: with a limit of 3 and "abc" in the box, typing "abcd" gives "abc"
    // again, and nobody is told.
    const std::string taken = m_maxLength > 0 ? firstCharacters(text, m_maxLength) : text;
    if (taken == m_text)
        return;
    KeepAlive keepMe(this);
    setText(taken);
    if (m_delegate)
        m_delegate->editBoxTextChanged(this, taken);
}

void EditBox::tapped(RefObject* /*sender*/, unsigned /*event*/)
{
    openInput();
}

void EditBox::layoutSubviews()
{
    Button::layoutSubviews();
    refresh();
}

std::vector<Node*> EditBox::coloredParts() const
{
    std::vector<Node*> parts = Button::coloredParts();
    // Makes the text follow the box's colour and opacity. It is null until initWithSize has made
    // it, which colorParts tolerates.
    parts.push_back(m_label);
    return parts;
}

void EditBox::refresh()
{
    // The button's own setup may ask for a layout before the label exists.
    if (!m_label)
        return;
    const bool empty = m_text.empty();
    std::string shown = empty ? m_placeHolder : m_text;
    // One star for each character, not each byte; a placeholder stays readable.
    if (!empty && m_inputFlag == flagPassword)
        shown.assign(countCharacters(m_text), '*');
    TextDefinition definition = m_label->getTextDefinition();
    definition.fontName = empty ? m_placeholderFontName : m_fontName;
    definition.fontSize = empty ? m_placeholderFontSize : m_fontSize;
    m_label->setTextDefinition(definition, false);
    m_label->setString(shown);
    m_label->setColor(empty ? m_placeholderColor : m_fontColor);

    const Size room = getContentSize();
    // Measured after font and string are set, so it is the size of the new text.
    const Size text = m_label->getContentSize();
    const float width = std::max(0.f, room.width - 2 * padding);
    // Too long a text loses its end: in a box 200 wide, 190 are left between the paddings, and a
    // text of 250 shows its first 190. A box narrower than 10 shows nothing of it.
    if (text.width > width)
        m_label->setTextureRect({0, 0, width, text.height});
    m_label->setPosition(Point(padding, room.height / 2));
}
