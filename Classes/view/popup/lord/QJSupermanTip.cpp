/*
 * Shows what a player says of himself, in one of four forms chosen by type. For his own text,
 * onEditClick lays an edit box over the label and onSaveClick takes the text back into
 * m_description and sends it. For another's text, a tap on the translate sprite asks LuaController
 * for a translation, which returns as a notice to translateBack. m_description keeps the original
 * throughout, so showTranslation can switch the label either way.
 */
#include "view/popup/lord/QJSupermanTip.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/ProfileCommands.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/control/EditBox.h"
#include "view/shapes/Draft.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr Color3B textColour(176, 161, 130);
constexpr Color3B placeholderColour(97, 90, 77);
} // namespace

QJSupermanTip* QJSupermanTip::create(int type, const std::string& description)
{
    return createWith<QJSupermanTip>(&QJSupermanTip::initData, type, description);
}

bool QJSupermanTip::initData(int type, const std::string& description)
{
    PopupBaseView::init();
    m_description = description;
    useSheets(this, {11});
    setIsHDPanel(true);
    setModelLayerDisplay(false);
    CCBLoadFile("superManTip", this, this);
    m_infoLb->setString(localText("113183"));
    // The type decides what can be done: buttons for one's own text, the translate sprite only
    // where another player has written something.
    m_btnNode->setVisible(type == ownEmpty || type == own);
    m_translateSp->setVisible(type == others);
    m_lineSp->setVisible(type != othersEmpty);
    CCCommonUtils::setButtonTitle(m_editBtn, localText("115034"));
    CCCommonUtils::setButtonTitle(m_saveBtn, localText("115035"));
    // Saving makes sense only with an open edit box, so onEditClick enables it.
    m_saveBtn->setEnabled(false);
    // The hint goes to the label alone. m_description keeps the text that was passed in, so the
    // edit box does not open with the hint in it.
    m_editLb->setColor(type == ownEmpty ? placeholderColour : textColour);
    m_editLb->setString(type == ownEmpty ? localText("113186") : description);

    if (type == othersEmpty)
    {
        // The scale has to be set before the position below, which reads it back.
        m_bgNode->setScaleY(0.5f);
        const Size ground = m_bgNode->getContentSize();
        const float title = m_infoLb->getShownSize().width;
        // Content size ignores scale, hence the factors. A ground 600 wide at scale 1 with a title
        // of 200 gives 300 - 100 - 34 = 166; a height of 200 at scale 0.5 gives -50.
        m_subNode->setPosition(ground.width * m_bgNode->getScaleX() / 2 - title / 2 - 34,
                               -ground.height * m_bgNode->getScaleY() / 2);
    }
    else if (type == others)
    {
        m_bgNode->setScaleY(0.6f);
    }
    // Touches are swallowed here, so ccTouchBegan has to refuse those meant for the two buttons.
    touchesOnStage(this, 1, Swallow::yes);
    observeOnStage(this, translated, &QJSupermanTip::translateBack);
    return true;
}

bool QJSupermanTip::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_bgNode, m_subNode, m_infoLb, m_btnNode, m_editBtn, m_saveBtn, m_editLb, m_editNode,
                 m_translateSp, m_lineSp);
}

ControlHandler QJSupermanTip::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onEditClick", &QJSupermanTip::onEditClick)
        .does("onSaveClick", &QJSupermanTip::onSaveClick);
}

void QJSupermanTip::onEditClick(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_HERE("edit!");
    m_editBox = EditBox::create(byScreen(Size(490, 40), Size(1176, 60)),
                                CCLoadSprite::createScale9Sprite("UI_Alliance_TextBox.png"));
    m_editBox->setMaxLength(199);
    m_editBox->setFontSize(byScreen(20, 40));
    m_editBox->setFontColor({0, 0, 0});
    m_editBox->setReturnType(EditBox::returnDone);
    m_editBox->setInputFlag(EditBox::flagSentenceCapitals);
    m_editBox->setText(m_description);
    // The draft is a child of the edit box and held by a plain pointer, so it is valid only as
    // long as the box is.
    m_draft = Draft::in(m_editBox, "description");
    m_draft->endsWithPage();
    m_editNode->addChild(m_editBox);
    // Disabled while editing, so that a second box cannot be laid over the first.
    m_editBtn->setEnabled(false);
    m_saveBtn->setEnabled(true);
    m_editLb->setVisible(false);
}

void QJSupermanTip::onSaveClick(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_HERE("save!");
    // m_editBox also tells whether an edit is open; without it m_draft must not be used.
    if (!m_editBox)
        return;
    m_description = m_editBox->getText();
    m_editBtn->setEnabled(true);
    m_saveBtn->setEnabled(false);
    m_editBox->setEnabled(false);
    m_editLb->setVisible(true);
    m_editLb->setColor(textColour);
    // The label shows the new text at once, before any answer to the command.
    m_editLb->setString(m_description);
    // The draft must send before the edit box is removed, because it goes with the box.
    m_draft->send(m_description, new supermanDesSaveCommand(m_description), this);
    m_editNode->removeAllChildren();
    m_editBox = nullptr;
}

bool QJSupermanTip::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Buttons inside a hidden m_btnNode do not count, so for another player's text every touch is
    // taken.
    const bool isOnButton =
        m_btnNode->isVisible() && (isTouchInside(m_editBtn, touch) || isTouchInside(m_saveBtn, touch));
    return !isOnButton;
}

void QJSupermanTip::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // removeFromParent may release this view, and the lines after it still read its members.
    KeepAlive keepMe(this);
    if (!isTouchInside(m_bgNode, touch) && getParent())
        removeFromParent();
    if (!m_translateSp->isVisible() || !isTouchInside(m_translateSp, touch))
        return;
    LOG_HERE("todotranslate!");
    if (m_description.empty())
        return;
    // Until a translation has arrived, a tap asks for one. Afterwards each tap switches between
    // the two texts without a new request.
    if (!m_isTranslated && m_translation.empty())
        LuaController::getInstance()->translate(m_description,
                                                LocalController::shared()->getLanguageFileName(), 0,
                                                LuaController::TRANSLATE_SUPERMAN);
    else
        showTranslation(!m_isTranslated);
}

void QJSupermanTip::showTranslation(bool shown)
{
    m_isTranslated = shown;
    m_editLb->setString(shown ? m_translation : m_description);
}

/** What another player had said of himself may come late. */
void QJSupermanTip::translateBack(RefObject* texts)
{
    const auto* pair = dynamic_cast<ValueArray*>(texts);
    // The notice carries the original text first and its translation second. One that belongs to a
    // different description is dropped, as is anything that is not an array.
    if (!pair || pair->getText(0) != m_description)
        return;
    m_translation = pair->getText(1);
    showTranslation(true);
}
