/*
 * Keeps a text apart from what its label shows: setString cuts the text to the maximum, stores it,
 * then puts it or its asterisks on the label. The end of editing comes from the keyboard hiding,
 * from the text field detaching or from the layout's button, and each way leads to
 * keypressedBtnOK, which a subclass supplies. makeLabel has to run first, since setting a text or
 * an alignment uses the label at once.
 */
#include "Ext/GUI/EditableLabel.h"

#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/text/Unicode.h"

#include <algorithm>

void EditableLabel::makeLabel(float fontSize)
{
    m_label = SystemLabel::create("", "Helvetica", fontSize, {}, HorizontalAlignment::left);
    m_label->setColor({0, 0, 0});
    addChild(m_label);
}

void EditableLabel::setString(const std::string& text)
{
    if (m_maxLength > 0 && countCharacters(text) > m_maxLength)
    {
        LOG_INFO("input char count is exceed max length");
        m_text = firstCharacters(text, m_maxLength);
    }
    else
    {
        m_text = text;
    }
    // Asterisks are counted in characters: a password of two three-byte characters shows two of
    // them, while m_text keeps all six bytes.
    const std::string display = m_isPassword ? std::string(countCharacters(m_text), '*') : m_text;
    if (!m_isMultiLine || display.empty())
    {
        m_label->setString(display);
        return;
    }
    m_label->setString(firstBytes(display, mostShown));
    const Size& whole = m_label->getContentSize();
    // Crops the label instead of scaling it: 300 x 500 in a field of 200 x 100 shows 200 x 100,
    // and a smaller text keeps its own size.
    m_label->setTextureRect(
        {0, 0, std::min(whole.width, m_size.width), std::min(whole.height, m_size.height)});
}

bool EditableLabel::isFull(int characters) const
{
    if (m_maxLength <= 0 || characters < m_maxLength)
        return false;
    LOG_INFO("input char count is exceed max length");
    return true;
}

void EditableLabel::setHorizontalAlignment(HorizontalAlignment alignment)
{
    m_label->setDimensions({m_size.width - 5, 0});
    m_label->setHorizontalAlignment(alignment);
}

void EditableLabel::setScale(float /*scale*/)
{
    Node::setScale(1, 1);
}

void EditableLabel::run(CallAction* callback)
{
    // Holds the callback while it runs, because it may replace or clear the member that owns it.
    const KeepAlive kept(callback);
    if (callback)
        callback->execute();
}

void EditableLabel::onEnter()
{
    Node::onEnter();
    KeyDispatcher::shared()->addDelegate(this);
}

void EditableLabel::onExit()
{
    // A label that enters the scene again has no callbacks until they are set anew.
    m_finishCallBack = nullptr;
    m_beforeInputCallBack = nullptr;
    KeyDispatcher::shared()->removeDelegate(this);
    Node::onExit();
}

void EditableLabel::keyboardWillHide(const Rect& /*keyboard*/)
{
    keypressedBtnOK(nullptr, 0);
}

bool EditableLabel::onTextFieldDetach(TextField* /*field*/)
{
    keypressedBtnOK(nullptr, 0);
    return false;
}

bool EditableLabel::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_OKBtn, m_bg);
}

ControlHandler EditableLabel::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("keyPressedBtnOk", &EditableLabel::keypressedBtnOK);
}
