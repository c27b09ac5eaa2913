/*
 * Shows an alliance's announcement and lets those who may edit it write a new one. The label shows
 * the announcement until the first tap on the text or a stored draft puts the input field in its
 * place, and m_isUntouched records which of the two holds. Saving sends the field's text, and the
 * reply updates the player's AllianceInfo before other views are told. Closing in another way
 * leaves the text as a draft.
 */
#include "view/popup/alliance/AllianceEditAnnounceView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/AllianceAdminCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "model/AllianceInfo.h"
#include "view/shapes/Draft.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

AllianceEditAnnounceView* AllianceEditAnnounceView::create(const std::string& text, bool editable)
{
    return createWith<AllianceEditAnnounceView>(&AllianceEditAnnounceView::init, text, editable);
}

// Defined here, where InputFieldMultiLine is a complete type; the header only declares it.
AllianceEditAnnounceView::~AllianceEditAnnounceView() = default;

bool AllianceEditAnnounceView::init(const std::string& text, bool editable)
{
    PopupBaseView::init();
    loadSheets({7});
    loadLayout(this, "AllianceEditAnnounceView", Director::shared()->getWinSize());
    m_announceTxt->setString(text);
    m_btnSave->setVisible(editable);
    CCCommonUtils::setButtonTitle(m_btnSave, localText("115035"));
    CCCommonUtils::setButtonTitle(m_btnEdit, localText("115020"));
    // For a mere reader m_field and m_draft stay null, so the code below has to check for the
    // field.
    if (editable)
        addField();
    touchesOnStage(this, 0, Swallow::no);
    return true;
}

void AllianceEditAnnounceView::addField()
{
    m_field = InputFieldMultiLine::create({560, 250}, "Alliance_r1234_frame.png", 24);
    m_field->setMaxChars(199);
    m_field->setLineNumber(10);
    m_field->setPosition(0, 0);
    m_field->setFontColor({255, 255, 255});
    m_field->setEnabled(true);
    m_btnSave->setTouchPriority(0);
    m_field->setTouchPriority(1); // else it would close the keyboard before the others hear of the tap
    m_textNode->addChild(m_field);
    // The key holds the alliance's uid, so a draft written for one alliance does not turn up in
    // another.
    m_draft = Draft::in(m_field, "announcement_" + AllianceInfo::own().uid);
    m_draft->endsWithPage();
    // A stored draft may have filled the field already, so the label is brought into line at once.
    onWritten(nullptr);
    observeOnStage(this, InputFieldMultiLine::textChanged, &AllianceEditAnnounceView::onWritten);
}

/** A draft stands in the place of the announcement. */
void AllianceEditAnnounceView::onWritten(RefObject* /*object*/)
{
    // An empty field leaves the announcement in view. Once something has been written, emptying
    // the field does not bring the label back.
    if (m_field->getText().empty())
        return;
    m_announceTxt->setString("");
    m_isUntouched = false;
}

bool AllianceEditAnnounceView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_btnEdit, m_btnSave, m_textNode, m_bg, m_announceTxt);
}

ControlHandler AllianceEditAnnounceView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onSaveClick", &AllianceEditAnnounceView::onSaveClick);
}

void AllianceEditAnnounceView::onExit()
{
    post(AllianceManager::viewClosed);
    PopupBaseView::onExit();
}

/** The keyboard moves the panel, so the places count that the finger has met. */
bool AllianceEditAnnounceView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    const bool isWriting = m_field && m_field->getIsEditing();
    m_isOnText = isTouchInside(m_textNode, touch);
    // A tap that ends the writing must not close the panel as well, so it does not count as
    // beside.
    m_isBeside = !isWriting && !isTouchInside(m_bg, touch);
    return true;
}

void AllianceEditAnnounceView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The first tap on the text moves the announcement from the label into the field; later taps
    // must not overwrite what has been written.
    if (m_field && m_isUntouched && m_isOnText)
    {
        m_draft->begin(AllianceInfo::own().announce);
        m_announceTxt->setString("");
        m_isUntouched = false;
    }
    // The touch has to begin and end outside the panel to close it.
    if (m_isBeside && !isTouchInside(m_bg, touch))
        onClickClose();
}

/** A tap beside the panel is soon done, so the text stays a draft. */
void AllianceEditAnnounceView::onClickClose()
{
    closeSelf();
}

void AllianceEditAnnounceView::onSaveClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const std::string text = m_field ? m_field->getText() : "";
    // Nothing new, nothing to send. Without a field m_isUntouched stays true, so a reader also
    // leaves here and m_draft is not null further down. A text emptied by hand differs from the
    // old announcement and is sent.
    if (m_isUntouched || text == AllianceInfo::own().announce)
    {
        if (m_draft)
            m_draft->forget();
        closeSelf();
        return;
    }
    auto* command = new ChangeAllianceAttributesCommand();
    command->putParam("announce", text);
    // Dropped as soon as the text is on its way; saveFailed gives it back.
    m_draft->forget();
    request(this, command)
        .disables(m_btnSave)
        .orElse(&AllianceEditAnnounceView::saveFailed)
        .then(&AllianceEditAnnounceView::success);
}

/** Also when he has closed it meanwhile. */
void AllianceEditAnnounceView::saveFailed(RefObject* /*result*/)
{
    m_draft->giveBack();
}

void AllianceEditAnnounceView::success(ValueDict* params)
{
    // Takes the text from the reply, not from the field, and stores it before the notice so that
    // listeners read the new one.
    AllianceInfo::own().announce = params->getText("announce");
    post(AllianceManager::announceChange);
    closeSelf();
    hint("115205");
}
