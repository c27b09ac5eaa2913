/*
 * Shows a framed text and edits it in a dialog that is put on the running scene. A tap on the
 * frame leads to showEditView, which hangs the layout and a new edit box into a new layer and
 * opens the input. keypressedBtnOK takes the text over, closes the dialog and runs the finish
 * callback; a posted nativeSetString takes the same way. The dialog and its edit box are set and
 * cleared together, and leaving the stage drops both without taking the text.
 */
#include "Ext/GUI/CCEditLabel.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/ScalarIn.h"
#include "engine/control/EditBox.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/node/Layer.h"
#include "engine/node/Scene.h"
#include "engine/text/Unicode.h"

static NineSprite* textBox()
{
    return CCLoadSprite::createScale9Sprite("UI_Alliance_TextBox.png");
}

CCEditLabel* CCEditLabel::create(const Size& size, int value, const Point& point)
{
    return createWith<CCEditLabel>(&CCEditLabel::init, size, value, point);
}

bool CCEditLabel::init(const Size& size, int value, const Point& /*point*/)
{
    m_size = size;
    m_value = value;
    // Loaded once and without a parent: showEditView adds the same layout to each new dialog.
    m_layout = CCBLoadFile("ZUBEditView.ccbi", nullptr, this);

    // A size of 200 by 40 gives a frame of 210 by 56; the shift by -5 is half of the extra width.
    const Size outer{size.width + 10, size.height + 16};
    setContentSize(outer);
    NineSprite* background = textBox();
    background->setPreferredSize(outer);
    background->setPosition(-5, 0);
    addChild(background, -1);

    m_frame = Button::create(textBox());
    m_frame->setPreferredSize(outer);
    m_frame->setPosition(-5, 0);
    m_frame->setZoomOnTouchDown(false);
    m_frame->addTargetWithActionForControlEvents(this, &CCEditLabel::showEditView,
                                                 ControlEvent::touchUpInside);
    addChild(m_frame);
    makeLabel(20);
    m_label->setVerticalAlignment(VerticalAlignment::center);
    return true;
}

void CCEditLabel::setEnabled(bool enabled)
{
    m_frame->setEnabled(enabled);
}

void CCEditLabel::setSingleLine(bool single)
{
    m_isMultiLine = !single;
    if (single)
        return;
    m_label->setDimensions(m_size);
    m_label->setVerticalAlignment(VerticalAlignment::top);
}

void CCEditLabel::showEditView(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_dialog)
    {
        // The old dialog must let go of the shared layout first, since a node can have only one
        // parent at a time.
        m_dialog->removeAllChildren();
        m_dialog->removeFromParent();
    }
    // Runs before the edit box is filled, so a text that the callback sets is the one shown for
    // editing.
    run(getBeforeInputCallBack());

    m_dialog = Layer::create();
    m_dialog->setAnchorPoint({0, 0});
    Director::shared()->getRunningScene()->addChild(m_dialog);
    if (m_layout)
        m_dialog->addChild(m_layout);

    const Size window = Director::shared()->getWinSize();
    if (m_bg)
    {
        m_bg->setPreferredSize({2 * window.width, window.height});
        m_bg->setOpacity(0);
        m_bg->setAnchorPoint({0, 1});
        m_bg->setPosition(0, window.height);
    }
    if (m_OKBtn)
    {
        CCCommonUtils::setButtonTitle(m_OKBtn, "confirm");
        const float width = m_OKBtn->getPreferredSize().width * m_OKBtn->getScaleX();
        // In a window 640 wide, a button 120 wide gets x = 640 - 60 - 15 = 565.
        m_OKBtn->setPositionX(window.width - width / 2 - 15);
    }

    m_editBox = EditBox::create({380, 70}, textBox());
    m_editBox->setInputMode(m_inputMode);
    m_editBox->setFontColor({0, 0, 0});
    m_editBox->setAnchorPoint({0, 0});
    m_editBox->setPosition(15, 210);
    m_editBox->setText(getString());
    if (m_isPassword)
        m_editBox->setInputFlag(EditBox::flagPassword);
    m_dialog->addChild(m_editBox);
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(
        this, &CCEditLabel::handleNativeSetString, nativeSetString);
    m_editBox->openInput();
}

void CCEditLabel::keypressedBtnOK(RefObject* /*sender*/, unsigned /*event*/)
{
    // A second call, or a notification that comes after the dialog was closed, changes nothing and
    // runs no callback.
    if (!m_dialog || !m_dialog->getParent())
        return;
    LOG_INFO("CCEditLabel::keypressedBtnOK");
    // The finish callback may drop the last reference to this label, so it is held until the
    // function ends.
    const KeepAlive kept(this);
    setString(firstBytes(m_editBox->getText(), mostShown));
    m_dialog->removeFromParent();
    m_dialog = nullptr;
    m_editBox = nullptr;
    // Last, so that the callback finds the new string and may open the dialog again.
    run(getFinishCallBack());
}

void CCEditLabel::handleNativeSetString(RefObject* text)
{
    // The posted text goes through the edit box because keypressedBtnOK reads it from there.
    // Without a text, what the box holds is taken.
    if (text && m_editBox)
        m_editBox->setText(textIn(text));
    keypressedBtnOK(nullptr, 0);
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, nativeSetString);
}

bool CCEditLabel::onTextFieldInsertText(TextField* field, const std::string& /*text*/)
{
    if (!m_editBox)
        return false;
    // At the limit the string stays as it is.
    if (isFull(field->getCharCount()))
        return true;
    setString(m_editBox->getText());
    return false;
}

/** The dialog lies on the scene: it would stay there. */
void CCEditLabel::onExit()
{
    if (m_dialog)
        m_dialog->removeFromParent();
    m_dialog = nullptr;
    m_editBox = nullptr;
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, nativeSetString);
    EditableLabel::onExit();
}
