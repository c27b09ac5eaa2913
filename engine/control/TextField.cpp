/*
 * Keeps the typed text apart from what the label shows, so the placeholder never counts as text.
 * Typing and deleting ask the delegate first and then go through the virtual setString, which ends
 * in showText.
 */
#include "engine/control/TextField.h"

#include "engine/text/Unicode.h"

TextField* TextField::create(const std::string& placeHolder, const std::string& fontName, float fontSize)
{
    return createWith<TextField>(&TextField::initWithPlaceHolder, placeHolder, fontName, fontSize);
}

bool TextField::initWithPlaceHolder(const std::string& placeHolder, const std::string& fontName,
                                    float fontSize)
{
    const TextDefinition usual;
    m_placeHolder = placeHolder;
    return initWithString(placeHolder, fontName, fontSize, {}, usual.horizontal, usual.vertical);
}

bool TextField::attachToKeyboard()
{
    if (m_delegate && m_delegate->onTextFieldAttach(this))
        return false;
    // Reached when the delegate does not object; the dispatcher may still refuse.
    return KeyboardDispatcher::shared()->attach(this);
}

bool TextField::detachFromKeyboard()
{
    return KeyboardDispatcher::shared()->detach(this);
}

bool TextField::canDetach()
{
    // The delegate's true means refusal, hence the negation.
    return !m_delegate || !m_delegate->onTextFieldDetach(this);
}

void TextField::setString(const std::string& text)
{
    showText(text, text);
}

void TextField::showText(const std::string& display, const std::string& text)
{
    m_inputText = text;
    // The text decides, not the display: an empty text brings the placeholder whatever display
    // holds.
    SystemLabel::setString(m_inputText.empty() ? m_placeHolder : display);
}

void TextField::setPlaceHolder(const std::string& text)
{
    m_placeHolder = text;
    if (m_inputText.empty())
        SystemLabel::setString(m_placeHolder);
}

int TextField::getCharCount() const
{
    return countCharacters(m_inputText);
}

void TextField::insertText(const std::string& text)
{
    if (!m_delegate || !m_delegate->onTextFieldInsertText(this, text))
        setString(m_inputText + text);
}

void TextField::deleteBackward()
{
    if (m_inputText.empty())
        return;
    size_t last = m_inputText.size() - 1;
    // Steps back over the bytes of one character. For an "a" and a two-byte character, last goes
    // from 2 to 1, two bytes are deleted and "a" stays. Without any beginning byte it stops at 0
    // and the whole text goes.
    while (last > 0 && !beginsCharacter(m_inputText[last]))
        --last;
    const std::string deleted = m_inputText.substr(last);
    if (!m_delegate ||
        !m_delegate->onTextFieldDeleteBackward(this, deleted, static_cast<int>(deleted.size())))
        setString(m_inputText.substr(0, last));
}
