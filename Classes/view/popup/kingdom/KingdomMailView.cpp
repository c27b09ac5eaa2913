/*
 * Builds a popup with the sender's picture and two lines above a text field, and keeps the send
 * button in step with whether the field holds text. The field reports each change by event, which
 * leads to updateBtnStatus. Another event, posted when a mail has been sent, closes the popup by
 * the same path as the close button. The field is made in code, not in the layout, so it exists
 * only after addField.
 */
#include "view/popup/kingdom/KingdomMailView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

KingdomMailView* KingdomMailView::create(const std::string& picture, const std::string& allianceLine,
                                         const std::string& playerLine)
{
    return createWith<KingdomMailView>(&KingdomMailView::init, picture, allianceLine, playerLine);
}

bool KingdomMailView::init(const std::string& picture, const std::string& allianceLine,
                           const std::string& playerLine)
{
    PopupBaseView::init();
    loadLayout(this, "KingdomMailView");
    setTitleName("邮件123");
    // The amount by which the background grew moves the lower part down and lengthens the panel,
    // so that the three stay aligned.
    const float growth = stretchBG(m_buildBG);
    m_downNode->moveBy(0, -growth);
    m_bg->growBy(0, growth);
    addField();
    // Anchored at its top edge, so the position below sets where the list begins.
    m_listNode->setAnchorPoint({0.5f, 1});
    m_listNode->setPositionY(m_bg->getPositionY());

    m_iconNode->removeAllChildren();
    // The sheets come before the sprite, which is looked up by its frame name.
    loadSheets({307});
    m_iconNode->addChild(CCLoadSprite::createSprite(picture));
    m_allianceTxt->setString(allianceLine);
    m_playerTxt->setString(playerLine);
    // Reads the field, so addField must have run.
    updateBtnStatus();
    observeOnStage(this, MailController::mailSent, &KingdomMailView::onCloseEvent);
    observeOnStage(this, InputFieldMultiLine::textChanged, &KingdomMailView::onUpdateStatusEvent);
    return true;
}

// Stacks the caption and the field below the king's node. If that node is at 0 and 100 high, the
// caption goes to -150 and the field's top edge to -300.
void KingdomMailView::addField()
{
    m_contentText->setString(localText("105504"));
    m_contentText->setPositionY(m_kingNode->getPositionY() - m_kingNode->getContentSize().height - 50);
    m_field = InputFieldMultiLine::create({475, 200}, "UI_Alliance_TextBox.png", 24);
    m_field->setMaxChars(300);
    m_field->setLineNumber(5);
    m_field->setFontColor({63, 44, 27});
    m_field->setAnchorPoint({0.5f, 1});
    m_field->setPosition(0, m_contentText->getPositionY() - 150);
    m_field->setText("defaultText");
    m_contentContainer->addChild(m_field);
}

bool KingdomMailView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_sendBtn, m_closeBtn, m_contentContainer, m_downNode, m_bg, m_buildBG, m_contentText,
                 m_listNode, m_sprMailIcon, m_sprDownBorder, m_kingNode, m_iconNode, m_allianceTxt,
                 m_playerTxt);
}

ControlHandler KingdomMailView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseClick", &KingdomMailView::onCloseClick)
        .does("onSendClick", &KingdomMailView::onSendClick);
}

// Skips the field on the first entry and registers it for touches again on each later one, when
// the popup comes back on stage.
void KingdomMailView::onEnter()
{
    PopupBaseView::onEnter();
    if (m_wasEntered)
        m_field->addTargetedDelegate();
    m_wasEntered = true;
}

void KingdomMailView::onCloseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PopupViewController::getInstance()->goBackPopupView();
}

// The event's object is not needed, and onCloseClick ignores its arguments, so null and 0 will do.
void KingdomMailView::onCloseEvent(RefObject* /*object*/)
{
    onCloseClick(nullptr, 0);
}

void KingdomMailView::onSendClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // No command takes such a letter.
}

void KingdomMailView::onUpdateStatusEvent(RefObject* /*object*/)
{
    updateBtnStatus();
}

// Text of any kind is enough, even a single space. The icon is tinted by hand to match the button:
// white leaves its colours alone, the dark tone dims it.
void KingdomMailView::updateBtnStatus()
{
    const bool hasText = !m_field->getText().empty();
    m_sendBtn->setEnabled(hasText);
    m_sprMailIcon->setColor(hasText ? Color3B{255, 255, 255} : Color3B{90, 85, 81});
}
