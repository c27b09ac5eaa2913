/*
 * Lets the keyboard write directly into a label. A tap on the background attaches a hidden text
 * field, which reports typing and deleting to this class as its delegate; both go through
 * setString, which updates the label, the hidden field and the input bar together. m_editing is
 * true from the opening tap until keypressedBtnOK, and during that time the next touch closes the
 * keyboard wherever it lands. The input bar hangs on the running scene, not on this node, so it
 * has to be removed separately.
 */
#include "Ext/GUI/CCEditText.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/TextEntry.h"
#include "Ext/GUI/TouchInside.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/node/Layer.h"
#include "engine/node/Scene.h"
#include "engine/text/Unicode.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

namespace
{
constexpr const char* font = "Helvetica";
constexpr int inputBarTag = 1345294336; // there is only one on the screen
} // namespace

CCEditText* CCEditText::create(const Size& size, const std::string& backgroundFrame, bool multiLine,
                               bool showInputBar)
{
    return createWith<CCEditText>(&CCEditText::init, size, backgroundFrame, multiLine, showInputBar);
}

CCEditText::~CCEditText()
{
    // Others may hold the field longer than this object lives, and it must not report to a
    // destroyed delegate. It is null if init never got that far.
    if (m_textField)
        m_textField->setDelegate(nullptr);
}

bool CCEditText::init(const Size& size, const std::string& backgroundFrame, bool multiLine, bool showInputBar)
{
    m_size = size;
    m_isMultiLine = multiLine;
    m_layout = CCBLoadFile("EditTextView.ccbi", nullptr, this);

    m_background = CCLoadSprite::createScale9Sprite(backgroundFrame);
    m_background->setPreferredSize({size.width, size.height + 16});
    addChild(m_background);
    makeLabel(24);

    m_editBox = EditBox::create(size, CCLoadSprite::createScale9Sprite(backgroundFrame));
    m_editBox->setAnchorPoint({0, 0.5f});
    m_editBox->setVisible(false);
    m_editBox->setDelegate(this);
    addChild(m_editBox);

    m_textField = HiddenTextField::create(font, 24, this);
    addChild(m_textField);

    // With a height of 100 the background is 116 high. On a single line it is centred and reaches
    // from -58 to 58; with several lines its top edge lies at -50, and the label starts 3 below
    // that, at -53.
    const Point anchor{0, multiLine ? 1 : 0.5f};
    m_background->setAnchorPoint(anchor);
    m_label->setAnchorPoint(anchor);
    m_label->setPosition(5, 0);
    if (multiLine)
    {
        m_background->setPosition(0, -size.height / 2);
        m_label->setPosition(5, -size.height / 2 - 3);
        wrapLabel();
    }
    makeInputBar();
    // The bar is made even if it is not to be seen, because the other methods use it without a
    // check.
    m_inputBar->setVisible(showInputBar);
    touchesOnStage(this, -80, Swallow::no);
    return true;
}

void CCEditText::makeInputBar()
{
    m_inputBar = Layer::create();
    NineSprite* strip = CCLoadSprite::createScale9Sprite("UI_Alliance_TextBox.png");
    strip->setPreferredSize({Director::shared()->getVisibleSize().width - 20, 55});
    strip->setAnchorPoint({0, 0});
    strip->setPosition(10, 0);
    m_inputBar->addChild(strip);
    m_inputBarLabel = SystemLabel::create("", font, 30, {}, HorizontalAlignment::left);
    m_inputBarLabel->setColor({0, 0, 0});
    m_inputBarLabel->setAnchorPoint({0, 0.5f});
    m_inputBarLabel->setPosition(16, 28);
    m_inputBar->addChild(m_inputBarLabel);
}

void CCEditText::wrapLabel()
{
    m_label->setDimensions({m_size.width - 20, m_size.height});
    m_label->setVerticalAlignment(VerticalAlignment::top);
}

// The text

void CCEditText::setString(const std::string& text)
{
    EditableLabel::setString(text);
    // The hidden field gets the real string, but the bar repeats what the label shows, so a
    // password appears there in asterisks too.
    m_textField->hold(getString());
    showEnd(m_label->getString());
}

/** The input bar has one line: it shows the letters that were typed last. */
void CCEditText::showEnd(std::string text)
{
    constexpr size_t most = 200;
    const float room = Director::shared()->getVisibleSize().width - 40;
    // Keeps the loop below short, as it sets and measures the label again for each character it
    // drops. Of 260 bytes the first 60 go at once.
    if (text.size() > most)
        text.erase(0, text.size() - most);
    m_inputBarLabel->setString(text);
    while (m_inputBarLabel->getContentSize().width > room && !text.empty())
    {
        // Removes one whole character, which can be several bytes long. The test for an empty text
        // ends the loop even if there is no room at all.
        text.erase(0, firstCharacters(text, 1).size());
        m_inputBarLabel->setString(text);
    }
}

// Fills the edit box as well, which setString does not. Null leaves the text as it is, while an
// empty text clears it.
void CCEditText::setText(const char* text)
{
    if (!text)
        return;
    setString(text);
    m_editBox->setText(m_label->getString());
}

const char* CCEditText::getText() const
{
    return m_label->getString();
}

/** The hidden field's text is always this one: handled here, it changes with it. */
bool CCEditText::onTextFieldInsertText(TextField* field, const std::string& text)
{
    // Input that begins with a line break is dropped, and so is typing once the limit is reached.
    if (field == m_textField && !text.starts_with('\n') && !isFull(countCharacters(getString())))
        setString(getString() + text);
    return true;
}

bool CCEditText::onTextFieldDeleteBackward(TextField* field, const std::string& /*text*/, int length)
{
    const std::string text = getString();
    // The length counts bytes, as size does: 1 turns "abc" into "ab". A length beyond the text
    // must be refused, or the unsigned subtraction would wrap around.
    if (field == m_textField && length > 0 && static_cast<size_t>(length) <= text.size())
        setString(text.substr(0, text.size() - length));
    return true;
}

// Settings

void CCEditText::setFontName(const std::string& name)
{
    m_label->setFontName(name);
    m_editBox->setFontName(name);
}

void CCEditText::setFontSize(float size)
{
    m_label->setFontSize(size);
    m_editBox->setFontSize(size);
}

void CCEditText::setFontColor(const Color3B& color)
{
    m_label->setColor(color);
    m_editBox->setFontColor(color);
}

void CCEditText::setMaxLength(int length)
{
    EditableLabel::setMaxLength(length);
    m_editBox->setMaxLength(length);
}

void CCEditText::setInputFlag(int flag)
{
    m_editBox->setInputFlag(flag);
}

void CCEditText::setReturnType(int type)
{
    m_editBox->setReturnType(type);
}

void CCEditText::setEnabled(bool enabled)
{
    m_enabled = enabled;
    m_editBox->setEnabled(enabled);
    // Besides the flag, which ccTouchBegan asks for, the keyboard follows at once.
    if (enabled)
        m_textField->attachToKeyboard();
    else
        m_textField->detachFromKeyboard();
}

void CCEditText::setSingleLine(bool single)
{
    if (!single)
        wrapLabel();
}

// The keyboard

void CCEditText::onExit()
{
    // The bar would stay on the scene after this node has left it, and the keyboard would stay
    // attached.
    m_textField->detachFromKeyboard();
    keypressedBtnOK(nullptr, 0);
    EditableLabel::onExit();
}

bool CCEditText::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // While editing, a touch anywhere is accepted, so that ccTouchEnded can close the keyboard.
    return m_enabled && isNodeVisible(this) && (m_editing || isTouchInside(m_background, touch));
}

void CCEditText::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A touch that began on the background but ended beside it does not open anything either.
    if (m_editing || !isTouchInside(m_background, touch))
    {
        m_textField->detachFromKeyboard();
        keypressedBtnOK(nullptr, 0);
        return;
    }
    m_textField->attachToKeyboard();
    showInputBar();
    run(getBeforeInputCallBack());
    m_editing = true;
}

void CCEditText::showInputBar()
{
    // The height found for the last keyboard is used again, so the bar is already in place at the
    // next opening. A bar that is still on the scene is only moved.
    m_inputBar->setPosition(Director::shared()->getVisibleOrigin().x, m_barHeight);
    if (m_inputBar->getParent())
        return;
    Scene* scene = Director::shared()->getRunningScene();
    // Another text of this class may have left its bar under the same tag.
    scene->removeChildByTag(inputBarTag);
    scene->addChild(m_inputBar, m_inputBar->getZOrder(), inputBarTag);
}

void CCEditText::keyboardWillShow(const Rect& keyboard)
{
    constexpr float gap = 4;
    Rect bar = m_inputBar->nodeToWorldTransform().apply(Rect({}, m_inputBar->getContentSize()));
    bar.origin.y -= gap;
    if (!bar.intersectsRect(keyboard))
    {
        LOG_INFO("needn't to adjust view layout.");
        return;
    }
    // A bar at 220 has its lower edge at 216 with the gap. A keyboard reaching up to 300 moves it
    // to 220 + 300 - 216 = 304, which is 4 above the keys. The bar is only ever raised here, as
    // without an overlap the method has returned.
    m_barHeight = m_inputBar->getPositionY() + keyboard.maxY() - bar.minY();
    m_inputBar->setPosition(Director::shared()->getVisibleOrigin().x, m_barHeight);
}

// There is no text to take over, since each change went through setString at once. The callers
// here detach the keyboard themselves beforehand.
void CCEditText::keypressedBtnOK(RefObject* /*sender*/, unsigned /*event*/)
{
    m_editing = false;
    m_inputBar->removeFromParent();
}

void CCEditText::keyBackClicked()
{
    LOG_INFO("keyBackClicked");
    m_textField->detachFromKeyboard();
    keypressedBtnOK(nullptr, 0);
}

void CCEditText::editBoxEditingDidBegin(EditBox* box)
{
    LOG_INFO("editBox %p DidBegin !", static_cast<void*>(box));
}

void CCEditText::editBoxEditingDidEnd(EditBox* box)
{
    LOG_INFO("editBox %p DidEnd !", static_cast<void*>(box));
}
