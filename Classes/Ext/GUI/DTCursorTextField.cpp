/*
 * A text field with a blinking cursor that handles its own typing and taps. It becomes its own
 * delegate in onEnter, so inserted and deleted text arrives here, is joined with the present text
 * and goes through write. A tap inside opens the keyboard and one outside closes it. The cursor is
 * made by initCursorSprite, which has to run before the other methods use it, as they don't check
 * for it.
 */
#include "Ext/GUI/DTCursorTextField.h"

#include "Ext/GUI/TextEntry.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/input/TouchDispatcher.h"

#include <algorithm>
#include <cmath>

DTCursorTextField* DTCursorTextField::textFieldWithPlaceHolder(const char* placeHolder, const char* fontName,
                                                               float fontSize)
{
    auto* field = createWith<DTCursorTextField>(&DTCursorTextField::initWithPlaceHolder,
                                                placeHolder ? placeHolder : "", fontName, fontSize);
    if (field)
        field->initCursorSprite(static_cast<int>(fontSize));
    return field;
}

void DTCursorTextField::initCursorSprite(int height)
{
    // Lets the cursor be made anew with another height, without leaving the old one behind.
    if (m_cursor)
        m_cursor->removeFromParent();
    m_cursor = createTextCursor(static_cast<float>(height), {255, 0, 255});
    m_cursor->setPosition(0, getContentSize().height / 2);
    addChild(m_cursor);
    m_cursor->runAction(
        RepeatForever::create(Sequence::create(FadeOut::create(0.25f), FadeIn::create(0.25f))));
    setString("", "");
}

void DTCursorTextField::setCursorColor(const Color3B& color)
{
    m_cursor->setColor(color);
}

void DTCursorTextField::openIME()
{
    m_cursor->setVisible(true);
    attachToKeyboard();
}

void DTCursorTextField::closeIME()
{
    m_cursor->setVisible(false);
    detachFromKeyboard();
}

// The text

void DTCursorTextField::setString(const char* display, const char* text)
{
    showText(display ? display : "", text ? text : "");
}

void DTCursorTextField::write(const std::string& text)
{
    // What is shown and what is meant are passed separately: in a password field "abc" goes in as
    // "***" and "abc". The cursor follows afterwards, since its place depends on the width.
    showText(m_isPassword ? std::string(text.size(), '*') : text, text);
    placeCursor();
}

void DTCursorTextField::placeCursor()
{
    m_cursor->setPositionX(getContentText().empty() ? 0 : getContentSize().width);
}

bool DTCursorTextField::onTextFieldAttach(TextField* /*field*/)
{
    placeCursor();
    return false;
}

bool DTCursorTextField::onTextFieldInsertText(TextField* /*field*/, const std::string& text)
{
    const std::string longer = getContentText() + text;
    // A piece that would go over the limit is refused whole, not cut. With a limit of 8 and 6
    // bytes present, 3 more change nothing. A negative limit counts as 0.
    if (longer.size() <= static_cast<size_t>(std::max(m_limit, 0)))
        write(longer);
    return true;
}

bool DTCursorTextField::onTextFieldDeleteBackward(TextField* /*field*/, const std::string& /*text*/,
                                                  int length)
{
    std::string shorter = getContentText();
    // The cut is held between 0 and the present size, as an unsigned subtraction would otherwise
    // wrap round.
    shorter.resize(shorter.size() - std::min(shorter.size(), static_cast<size_t>(std::max(length, 0))));
    write(shorter);
    return true;
}

// Touches

void DTCursorTextField::onEnter()
{
    TextField::onEnter();
    setDelegate(this);
    TouchDispatcher::shared()->addTargetedDelegate(this, -128, false);
}

void DTCursorTextField::onExit()
{
    detachFromKeyboard();
    TouchDispatcher::shared()->removeDelegate(this);
    TextField::onExit();
}

// Takes touches outside the field too, because ccTouchEnded closes the keyboard for those.
bool DTCursorTextField::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    m_touchBegin = touch->getLocation();
    return true;
}

/** A drag is no tap. */
void DTCursorTextField::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    const Point way = touch->getLocation() - m_touchBegin;
    // Fractions are dropped first, so 20.9 is still a tap and 21 is a drag, on either axis.
    if (std::trunc(std::abs(way.x)) > 20 || std::trunc(std::abs(way.y)) > 20)
        return;
    if (isInTextField(touch))
        openIME();
    else
        closeIME();
}

bool DTCursorTextField::isInTextField(Touch* touch)
{
    return getParent() && getRect().containsPoint(convertTouchToNodeSpaceAR(touch));
}

Rect DTCursorTextField::getRect() const
{
    const Size& size = getContentSize();
    // Relative to the anchor point, like the converted touch: a field of 200 by 40 anchored in its
    // middle starts at (-100, -20).
    return {-size.width * getAnchorPoint().x, -size.height * getAnchorPoint().y, size.width, size.height};
}
