/*
 * Edits a text over several lines. Typing reaches it through a hidden text field of which it is
 * the delegate; each character joins m_text and the current line, which may wrap and change the
 * number of labels, and showLines then draws the result. The finished lines and the current one,
 * joined in order, always give m_text. setLineNumber makes the labels out of the present size, so
 * it has to come before a placeholder or a colour. Opening the keyboard lifts the screen around
 * the field, and closing it sets the screen down again.
 */
#include "Ext/GUI/InputFieldMultiLine.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/TextEntry.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/text/Unicode.h"

#include <algorithm>

namespace
{
constexpr const char* font = "Helvetica";
constexpr float margin = 10;

/** A label shows no line break: the line below does. */
std::string withoutLineBreak(const std::string& line)
{
    return line.starts_with('\n') ? line.substr(1) : line;
}

bool popupsAreOpen()
{
    return PopupViewController::getInstance()->getCurrViewCount() > 0;
}
} // namespace

InputFieldMultiLine* InputFieldMultiLine::create(const Size& size, const std::string& backgroundFrame,
                                                 int fontSize)
{
    auto* field =
        createWith<InputFieldMultiLine>(&InputFieldMultiLine::init, size, backgroundFrame, fontSize);
    LOG_INFO("create input field the address is %p", static_cast<void*>(field));
    return field;
}

InputFieldMultiLine::~InputFieldMultiLine()
{
    LOG_INFO("delete input field the address is %p", static_cast<void*>(this));
    if (m_textField)
    {
        m_textField->detachFromKeyboard();
        // Someone else may still hold the hidden field, which must not report to a deleted
        // delegate.
        m_textField->setDelegate(nullptr);
    }
}

bool InputFieldMultiLine::init(const Size& size, const std::string& backgroundFrame, int fontSize)
{
    m_fontSize = fontSize;
    // Only sets the flag, as the field is not running yet; onEnter registers it for touches.
    setTouchEnabled(true);

    m_background = CCLoadSprite::createScale9Sprite(backgroundFrame);
    m_background->setInsets({15, 15, 15, 15});
    m_background->setAnchorPoint({0, 0});
    addChild(m_background);

    m_textField = HiddenTextField::create(font, static_cast<float>(fontSize), this);
    addChild(m_textField, 10, 1);
    resize(size);

    m_cursor = createTextCursor(static_cast<float>(fontSize), {0, 0, 0});
    m_cursor->setAnchorPoint({0, 0});
    addChild(m_cursor);
    return true;
}

// The text

void InputFieldMultiLine::setText(const std::string& text)
{
    const KeepAlive kept(this);
    m_finishedLines.clear();
    m_currentLine.clear();
    m_text.clear();
    m_characters = 0;
    m_currentWidth = 0;
    // Takes the same way as typing, so the limit, the wrapping and the news apply to a set text
    // too.
    onTextFieldInsertText(m_textField, text);
    // Nothing went in, because the text was empty or a single-line field refused its leading line
    // break. So no news was posted and the labels still show the old text.
    if (m_text.empty())
    {
        post(textChanged, 0);
        fitHeight();
        showLines();
    }
}

void InputFieldMultiLine::setPlaceHolder(const std::string& text)
{
    if (!m_labels.empty())
        m_labels.back()->setString(withoutLineBreak(text));
}

bool InputFieldMultiLine::isFull() const
{
    // With m_calCharLen the limit also counts bytes. At a limit of 10 and three-byte characters,
    // the fourth goes in at 9 bytes and a fifth is refused at 12.
    return m_maxChars > 0 &&
           (m_characters >= m_maxChars || (m_calCharLen && m_text.size() >= static_cast<size_t>(m_maxChars)));
}

bool InputFieldMultiLine::onTextFieldInsertText(TextField* /*field*/, const std::string& text)
{
    // A second line break in a row is dropped, so pressing the key twice leaves no blank line.
    if (text.starts_with('\n') && (m_onlySingleLine || m_currentLine == "\n"))
        return true;
    // Whoever hears of the change may set another text or close the field.
    const KeepAlive kept(this);
    // A copy, since the reference may lead to a string that a listener changes while the loop
    // still reads it.
    const std::string typed = text;
    for (size_t at = 0; at < typed.size();)
    {
        if (isFull())
        {
            LOG_INFO("input char count is exceed max length");
            break;
        }
        const std::string character = firstCharacters(std::string_view(typed).substr(at), 1);
        insertCharacter(character);
        at += character.size();
        // Posted for each character and before showLines: a listener finds m_text up to date, but
        // the labels may still show the earlier text.
        post(textChanged, m_characters);
    }
    if (!typed.empty())
        showLines();
    return true;
}

void InputFieldMultiLine::insertCharacter(const std::string& character)
{
    m_text += character;
    ++m_characters;
    if (character == "\n")
    {
        m_finishedLines.push_back(m_currentLine);
        // The break begins the new line instead of ending the old one: "ab", a break and "cd" are
        // kept as "ab" and a second line of break and "cd". This tells a typed break from a
        // wrapped line, which deleting relies on.
        m_currentLine = character;
        m_currentWidth = 0;
    }
    else
    {
        m_currentLine += character;
        if (isTooWide(character))
            wrap(character.size());
    }
    fitHeight();
}

/** No line is wider than its letters together: most need no measuring, which would take long in a long text.
 */
bool InputFieldMultiLine::isTooWide(const std::string& typed)
{
    const auto letter = static_cast<unsigned char>(typed[0]);
    if (letter < std::size(m_letterWidths))
    {
        float& width = m_letterWidths[letter];
        // 0 stands for a letter not measured yet. The widths hold for one font size only.
        if (width == 0)
            width = widthOf(typed);
        m_currentWidth += width;
        if (m_currentWidth <= lineWidth())
            return false;
    }
    // The sum can be too high, so the whole line decides. With room for 100, a sum of 103 may
    // measure 98; the character then stays and the next one is added to 98.
    m_currentWidth = widthOf(m_currentLine);
    return m_currentWidth > lineWidth();
}

/** Moves the last word to the next line, or only the last character of a very long one. */
void InputFieldMultiLine::wrap(size_t lastCharacter)
{
    const size_t space = m_currentLine.rfind(' ');
    // When "hello wor" gets too wide, "hello " is finished and "wor" goes on. Without a blank only
    // the new character moves, by its size in bytes so that it is not split. A blank typed last
    // leaves the current line empty.
    const size_t end = space != std::string::npos ? space + 1 : m_currentLine.size() - lastCharacter;
    // A single character wider than the line stays where it is, or an empty line would be finished
    // before it.
    if (end == 0)
        return;
    m_finishedLines.push_back(m_currentLine.substr(0, end));
    m_currentLine.erase(0, end);
    m_currentWidth = widthOf(m_currentLine);
}

bool InputFieldMultiLine::onTextFieldDeleteBackward(TextField* /*field*/, const std::string& /*text*/,
                                                    int length)
{
    const KeepAlive kept(this);
    // The length is in bytes: a negative one deletes nothing, and one beyond the text empties it.
    const size_t bytes = std::min(m_text.size(), static_cast<size_t>(std::max(length, 0)));
    m_text.resize(m_text.size() - bytes);
    m_characters = countCharacters(m_text);

    // Joins lines until all bytes to delete lie in the current one. With "hello " finished and an
    // empty current line, deleting one byte takes the line back and leaves "hello".
    while (m_currentLine.size() < bytes && !m_finishedLines.empty())
        takeLineBack();
    m_currentLine.resize(m_currentLine.size() - std::min(m_currentLine.size(), bytes));
    // A line that was wrapped is whole again as soon as it fits; a line break stays.
    if (!m_finishedLines.empty() && !m_currentLine.starts_with('\n') &&
        (m_currentLine.empty() || widthOf(m_finishedLines.back() + m_currentLine) <= lineWidth()))
    {
        // This also takes back the line above when the current one is empty, so that the cursor
        // stands behind the remaining text.
        takeLineBack();
    }
    m_currentWidth = widthOf(m_currentLine);
    post(textChanged, m_characters);
    fitHeight();
    showLines();
    return true;
}

void InputFieldMultiLine::takeLineBack()
{
    m_currentLine.insert(0, m_finishedLines.back());
    m_finishedLines.pop_back();
}

float InputFieldMultiLine::widthOf(const std::string& line) const
{
    const std::string shown = withoutLineBreak(line);
    return shown.empty() ? 0 : SystemLabel::measure(shown, font, static_cast<float>(m_fontSize)).width;
}

// The lines on their labels

void InputFieldMultiLine::setLineNumber(int count)
{
    for (SystemLabel* label : m_labels)
        removeChild(label);
    m_labels.clear();
    m_firstLineCount = std::max(count, 1);
    // A field without a maximum of its own does not grow beyond its first lines.
    if (m_maxLines <= 0)
        m_maxLines = m_firstLineCount;
    // Shares out the present height, so the size must be right by now: three lines in a height of
    // 90 stand at 0, 30 and 60.
    const float lineHeight = getContentSize().height / static_cast<float>(m_firstLineCount);
    for (int i = 0; i < m_firstLineCount; ++i)
        addLabel()->setPositionY(lineHeight * static_cast<float>(i));

    // Ends the blinking of an earlier call, or two would run on the same cursor.
    m_cursor->stopAllActions();
    m_cursor->runAction(RepeatForever::create(Sequence::create(
        FadeIn::create(0.1f), DelayTime::create(0.6f), FadeOut::create(0.1f), DelayTime::create(0.4f))));
}

SystemLabel* InputFieldMultiLine::addLabel()
{
    SystemLabel* label = SystemLabel::create("", font, static_cast<float>(m_fontSize));
    label->setAnchorPoint({0, 0});
    label->setPositionX(margin);
    // The colour lives only in the labels, so a line added later takes it from the first one.
    if (!m_labels.empty())
        label->setColor(m_labels.front()->getColor());
    addChild(label);
    m_labels.push_back(label);
    return label;
}

void InputFieldMultiLine::setFontColor(const Color3B& color)
{
    for (SystemLabel* label : m_labels)
        label->setColor(color);
}

/** Shrinks only when two lines are free, so that the field does not flicker between two sizes. */
void InputFieldMultiLine::fitHeight()
{
    const int finished = static_cast<int>(m_finishedLines.size());
    if (finished == 0)
    {
        // Back on the first line, all added labels go at once; otherwise a call adds or removes
        // one at most. From one line with a maximum of three, the first and second finished lines
        // each add a label, and a third makes the text scroll instead.
        while (getLineNumber() > m_firstLineCount)
            delLine();
    }
    else if (finished < m_maxLines)
    {
        if (finished >= getLineNumber() && getLineNumber() < m_maxLines)
            addLine();
        else if (finished < getLineNumber() - 1 && getLineNumber() > m_firstLineCount)
            delLine();
    }
}

void InputFieldMultiLine::addLine()
{
    if (m_labels.empty())
        return;
    // Cut to a whole number, which is also what listeners are told.
    const int height = static_cast<int>(getContentSize().height / static_cast<float>(getLineNumber()));
    SystemLabel* label = addLabel();
    const auto lines = static_cast<float>(getLineNumber());
    // The count already includes the new label. Two lines in a height of 60 give (60 + 30) / 3 * 2
    // = 60, just above the old top.
    label->setPositionY((getContentSize().height + static_cast<float>(height)) / lines * (lines - 1));
    grow(height);
}

void InputFieldMultiLine::delLine()
{
    const int height = static_cast<int>(getContentSize().height / static_cast<float>(getLineNumber()));
    removeChild(m_labels.back());
    m_labels.pop_back();
    grow(-height);
}

void InputFieldMultiLine::grow(int height)
{
    resize({getContentSize().width, getContentSize().height + static_cast<float>(height)});
    // Listeners get the change with its sign: 30 for an added line, -30 for a removed one.
    post(lineAdded, height);
}

/** The label of the line that is being typed: below the finished ones, in the end the lowest. */
int InputFieldMultiLine::currentLabel() const
{
    // With three labels and one finished line this is label 1. From two finished lines on it is
    // label 0, and older lines move out at the top.
    return std::max(0, getLineNumber() - 1 - static_cast<int>(m_finishedLines.size()));
}

void InputFieldMultiLine::showLines()
{
    m_textField->hold(m_text);
    const int current = currentLabel();
    for (int i = 0; i < getLineNumber(); ++i)
    {
        const int line = static_cast<int>(m_finishedLines.size()) - (i - current);
        std::string text;
        if (i == current)
            text = m_currentLine;
        else if (i > current && line >= 0)
            text = m_finishedLines[line];
        m_labels[i]->setString(withoutLineBreak(text));
    }
    placeCursor();
}

void InputFieldMultiLine::placeCursor()
{
    if (m_labels.empty())
        return;
    const SystemLabel* label = m_labels[currentLabel()];
    // The label's width tells where its text ends, so the label must be filled before this runs.
    m_cursor->setPosition(label->getContentSize().width + margin, label->getPositionY() + 4);
}

void InputFieldMultiLine::resize(const Size& size)
{
    setContentSize(size);
    m_background->setPreferredSize(size);
}

void InputFieldMultiLine::changeBG(const std::string& frameName)
{
    if (SpriteFrame* frame = CCLoadSprite::getSF(frameName))
    {
        m_background->setSpriteFrame(frame);
        // Set again after the change of frame, so that the background keeps the field's size.
        m_background->setPreferredSize(getContentSize());
    }
}

void InputFieldMultiLine::setBgVisible(bool visible)
{
    m_background->setVisible(visible);
}

// The keyboard

void InputFieldMultiLine::openIME()
{
    m_editing = true;
    m_cursor->setVisible(true);
    const bool attached = m_textField->attachToKeyboard();
    // The label may still hold the placeholder. Drawing the empty text clears it and puts the
    // cursor at the start.
    if (m_text.empty())
        showLines();
    if (attached)
        liftFromGround();
}

/** As far as the view has made room for. */
void InputFieldMultiLine::liftFromGround()
{
    if (!m_moveFlag)
        return;
    Node* moved = screen();
    // Only a screen at rest is lifted, so repeated calls do not add up.
    if (moved && moved->getPositionY() == 0)
    {
        // The field itself stays on the screen.
        const float window = Director::shared()->getWinSize().height;
        const float room = window - convertToWorldSpace({0, getContentSize().height}).y;
        const int height = m_addH != -1 ? m_addH : static_cast<int>(window / 2 - 30);
        // In a window 960 high the default is 450. A field whose top is at 800 has room for 160
        // and goes up by that; one that reaches over the top edge is not lifted.
        lift(std::min(static_cast<float>(height), std::max(room, 0.f)));
    }
}

void InputFieldMultiLine::closeIME()
{
    m_editing = false;
    m_cursor->setVisible(false);
    if (m_textField->detachFromKeyboard() && m_moveFlag)
        setDown();
}

bool InputFieldMultiLine::onTextFieldAttach(TextField* /*field*/)
{
    // With an empty text the label may hold the placeholder, whose width would misplace the
    // cursor. openIME deals with that case.
    if (!m_text.empty())
        placeCursor();
    return false;
}

void InputFieldMultiLine::keyboardWillShow(const Rect& keyboard)
{
    if (!m_editing)
        return;
    liftFromGround(); // the keyboard may have closed and opened again: the news of both come late
    const float bottom = convertToWorldSpace({}).y;
    // Measured after the first lift, so only what is still covered is added: a keyboard up to 400
    // and a field at 350 give 50 more.
    if (bottom <= keyboard.maxY())
        lift(keyboard.maxY() - bottom);
}

void InputFieldMultiLine::keyboardWillHide(const Rect& /*keyboard*/)
{
    if (isRunning())
        setDown();
}

/** What the keyboard moves: the layer of the open popups, else everything. */
Node* InputFieldMultiLine::screen() const
{
    if (!popupsAreOpen())
        return Director::shared()->getRunningScene();
    SceneController* scenes = SceneController::getInstance();
    Node* dialogs = scenes->getCurrentLayerByLevel(SceneController::levelPopup);
    // Popups can be open while the field lies outside their layer. The walk up the parents finds
    // out, and a field outside it moves the panel layer.
    for (const Node* around = this; around; around = around->getParent())
    {
        if (around == dialogs)
            return dialogs;
    }
    return scenes->getCurrentLayerByLevel(SceneController::levelPanel);
}

void InputFieldMultiLine::lift(float height)
{
    Node* moved = screen();
    if (!moved)
        return;
    moved->moveBy(0, height);
    // Remembered for setDown, as screen() may give another node by then.
    m_lifted = moved;
    if (popupsAreOpen())
        post(opened);
}

void InputFieldMultiLine::setDown()
{
    const KeepAlive kept(this);
    // The popup may have closed meanwhile.
    for (Node* moved : {m_lifted.get(), screen()})
    {
        if (moved)
            moved->setPositionY(0);
    }
    m_lifted = nullptr;
    if (popupsAreOpen())
        post(closed);
}

// Touches

void InputFieldMultiLine::setEnabled(bool enabled)
{
    m_enabled = enabled;
    m_background->setColor(enabled ? Color3B{255, 255, 255} : Color3B{166, 166, 166});
}

void InputFieldMultiLine::setTouchEnabled(bool enabled, bool /*flag*/)
{
    if (m_touchEnabled == enabled)
        return;
    m_touchEnabled = enabled;
    // Off the scene only the flag changes; onEnter and onExit act on it.
    if (!isRunning())
        return;
    if (enabled)
        registerWithTouchDispatcher();
    else
        TouchDispatcher::shared()->removeDelegate(this);
}

void InputFieldMultiLine::setTouchPriority(int priority)
{
    m_touchPriority = priority;
    // The priority is handed over on registering, so the field has to register anew. Touches are
    // on afterwards, even if they were off before.
    setTouchEnabled(false);
    setTouchEnabled(true);
}

void InputFieldMultiLine::setSwallowsTouches(bool swallows)
{
    m_swallowsTouches = swallows;
    setTouchEnabled(false);
    setTouchEnabled(true);
}

void InputFieldMultiLine::registerWithTouchDispatcher()
{
    TouchDispatcher::shared()->addTargetedDelegate(this, m_touchPriority, m_swallowsTouches);
}

void InputFieldMultiLine::onEnter()
{
    Node::onEnter();
    if (m_touchEnabled)
        registerWithTouchDispatcher();
}

void InputFieldMultiLine::onExit()
{
    if (m_editing)
        closeIME();
    // closeIME sets the screen down only if the keyboard let go and m_moveFlag is set. A lift that
    // is still there would outlast the field, so it is undone here.
    if (m_lifted)
        setDown();
    m_textField->detachFromKeyboard();
    if (m_touchEnabled)
        TouchDispatcher::shared()->removeDelegate(this);
    Node::onExit();
}

bool InputFieldMultiLine::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    const bool inside = isTouchInside(this, touch) && isNodeVisible(this);
    LOG_INFO("InputFieldMultiLine id %d", m_testId);
    if (inside && m_enabled)
    {
        LOG_INFO("InputFieldMultiLine openIME %d", m_testId);
        // The default goes in as real text that the player can edit. While editing it stays out,
        // or a text the player has just emptied would come back with the next tap.
        if (!m_defaultText.empty() && m_text.empty() && !m_editing)
            setText(m_defaultText);
        openIME();
        return true;
    }
    if (!m_editing)
        return false;
    LOG_INFO("InputFieldMultiLine closeIME %d", m_testId);
    closeIME();
    // The tap that closes the keyboard is claimed when it lies outside. One inside gets here only
    // when the field is disabled, and is not claimed.
    return !inside;
}

void InputFieldMultiLine::keyBackClicked()
{
    LOG_INFO("keyBackClicked");
}
