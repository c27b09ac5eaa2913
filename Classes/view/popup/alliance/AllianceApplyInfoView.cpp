/*
 * Lets a player write a message to go with an application to an alliance, and sends it or an empty
 * one. The text is kept as a draft under the alliance's id, dropped on sending and given back if
 * the request fails. The send button follows the field through checkInput, which runs repeatedly
 * after the field was touched.
 */
#include "view/popup/alliance/AllianceApplyInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Ext/GUI/ParticleFireAni.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/AllianceJoinCommands.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "view/shapes/Draft.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

AllianceApplyInfoView* AllianceApplyInfoView::create(const std::string& allianceId)
{
    return createWith<AllianceApplyInfoView>(&AllianceApplyInfoView::init, allianceId);
}

bool AllianceApplyInfoView::init(const std::string& allianceId)
{
    PopupBaseView::init();
    // Must be set before addField, which builds the draft's key from it.
    m_allianceId = allianceId;
    useSheets(this, {7, 504, 502});
    loadLayout(this, "JoinAllianceInfoView", Director::shared()->getWinSize());
    CCCommonUtils::setButtonTitle(m_sendBtn, localText("105302"));
    CCCommonUtils::setButtonTitle(m_nosendBtn, localText("115505"));
    m_titleLabel->setString(localText("115022"));
    m_titleLabel->setColor({255, 213, 144});
    m_tipsLabel->setString(localText("115501"));
    addField();
    // Sets the send button to match the field from the start: with no text in it, the button is
    // off.
    checkInput(0);
    for (const auto& holder : {m_fireNode1, m_fireNode2})
        holder->addChild(ParticleFireAni::create());
    // Touches are watched but not swallowed, so the field and the buttons still receive them.
    touchesOnStage(this, 0, Swallow::no);
    return true;
}

void AllianceApplyInfoView::addField()
{
    m_field = InputFieldMultiLine::create({445, 300}, "lianmeng_di_7.png", 18);
    m_field->setMaxChars(199);
    m_field->setLineNumber(10);
    m_field->setPosition(0, 0);
    m_field->setFontColor({201, 182, 140});
    m_field->setEnabled(true);
    m_messageNode->addChild(m_field);
    // The id in the key gives each alliance a draft of its own: for the id "a1" it is
    // "application_a1".
    m_draft = Draft::in(m_field, "application_" + m_allianceId);
    m_draft->endsWithPage();
}

bool AllianceApplyInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_sendBtn, m_nosendBtn, m_messageNode, m_fireNode1, m_fireNode2, m_titleLabel, m_tipsLabel);
}

ControlHandler AllianceApplyInfoView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onSendClick", &AllianceApplyInfoView::onSendClick)
        .does("onNoSendClick", &AllianceApplyInfoView::onNoSendClick);
}

// There is something to send once something was written.

bool AllianceApplyInfoView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void AllianceApplyInfoView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Any earlier check is stopped first, so two never run side by side. It starts again only if
    // the finger lifted over the message, and a touch elsewhere ends it.
    unschedule(&AllianceApplyInfoView::checkInput);
    if (isTouchInside(m_messageNode, touch))
        schedule(&AllianceApplyInfoView::checkInput);
}

void AllianceApplyInfoView::checkInput(float /*seconds*/)
{
    // Without m_isSending, a check still running would switch the button on again during a request
    // and allow a second one.
    m_sendBtn->setEnabled(!m_isSending && !m_field->getText().empty());
}

/** It stays until the server has the text: nothing else leads back here. */
void AllianceApplyInfoView::onSendClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Dropped before the answer is known; onNotSent brings it back if sending fails.
    m_draft->forget();
    request(this, new AllianceApplyInfoSendCommand(m_allianceId, m_field->getText()))
        .waitOn(m_sendBtn)
        .sets(m_isSending)
        .disables(m_sendBtn)
        .disables(m_nosendBtn)
        .orElse(&AllianceApplyInfoView::onNotSent)
        .then(&AllianceApplyInfoView::onShowTips);
}

// An empty text goes out and the popup closes at once, without waiting for an answer, unlike in
// onSendClick.
void AllianceApplyInfoView::onNoSendClick(RefObject* /*sender*/, unsigned /*event*/)
{
    (new AllianceApplyInfoSendCommand(m_allianceId, ""))->sendAndRelease();
    m_draft->forget();
    closeSelf();
}

// Runs only on success, and is the one way in which onSendClick leads to closing.
void AllianceApplyInfoView::onShowTips(ValueDict* /*params*/)
{
    CCCommonUtils::flyHint("", "", localText("115513"), 3, 0, true);
    closeSelf();
}

// The popup stays open here, so the player can try again with the same text.
void AllianceApplyInfoView::onNotSent(RefObject* /*result*/)
{
    m_draft->giveBack();
}
