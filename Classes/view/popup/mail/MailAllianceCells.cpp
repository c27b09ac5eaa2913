/*
 * Shows mails about alliances and lets the player answer them. Each cell is built from a MailInfo,
 * loads its layout and fills it; buttons and taps then open panels or send commands, whose replies
 * come back to methods of the cell. Answers sent from here are noted in the MailInfo before the
 * server has replied and are taken back when the command fails. Accepting a move is different: it
 * only leaves its data in AllianceManager and sends the player to the map.
 */
#include "view/popup/mail/MailAllianceCells.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/AllianceJoinCommands.h"
#include "Net/command/AllianceListCommands.h"
#include "Net/command/WorldMoveCommands.h"
#include "controller/AllianceManager.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/alliance/AllianceInfoView.h"
#include "view/popup/alliance/CheckAllianceInfoView.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/popup/mail/ReportParts.h"
#include "view/popup/world/GoToTile.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr int anyMark = 11; // of the finder

PopupViewController* popups()
{
    return PopupViewController::getInstance();
}

// Called from the handlers of successful answers, and does nothing unless the new mail list is in
// use.
void tellWindow(const MailInfo* mail)
{
    if (MailController::getInstance()->getIsNewMailListEnable())
        ChatServiceGlintbox::postMailDealStatus(mail->uid);
}
} // namespace

// The alliance

void MailAllianceCell::load(MailInfo* mail, const char* layout)
{
    m_mail = mail;
    loadLayout(this, layout);
    touchesOnStage(this, this, 1, Swallow::no);
}

bool MailAllianceCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_alliancenameText, m_allianceLeaderText, m_allianceNumText, m_powerText, m_allianceDesText,
                 m_langText, m_lineFlag, m_flagNode);
}

// Shared by the invitation and the refusal. The members read as current over greatest, such as
// 87/100, and a mail without a language falls back to a text of its own.
void MailAllianceCell::showAlliance()
{
    m_allianceNumText->setString(CC_ITOA(m_mail->curMember) + std::string("/") + CC_ITOA(m_mail->maxMember));
    m_alliancenameText->setString(plainLine(m_mail->allianceName));
    // Takes its width from the name as shown, so the name has to be set before.
    m_lineFlag->setContentSize(
        {m_alliancenameText->getShownSize().width, m_lineFlag->getContentSize().height});
    m_lineFlag->setVisible(false);
    m_allianceLeaderText->setString(plainLine(m_mail->leaderName));
    m_powerText->setString(CC_ITOA(m_mail->fightPower));
    m_allianceDesText->setString(plainText(m_mail->contents));
    m_langText->setString(localText(m_mail->allianceLang.empty() ? "115600" : m_mail->allianceLang));
    showFlag(m_flagNode, AllianceInfo::getFlagPicture(m_mail->iconAlliance), 0.72f);
}

void MailAllianceCell::showFlag(Node* holder, const std::string& frame, float scale)
{
    // Remembered because the cells measure taps against this sprite. It is made even without a
    // holder, but then hangs nowhere.
    m_flag = CCLoadSprite::createSprite(frame);
    m_flag->setScale(scale);
    if (!holder)
        return;
    // Clears an earlier picture, so that showing a second one does not stack them.
    holder->removeAllChildren();
    holder->addChild(m_flag);
}

// An invitation, or an application

MailAllianceInviteCell* MailAllianceInviteCell::create(MailInfo* mail)
{
    return createWith<MailAllianceInviteCell>(&MailAllianceInviteCell::init, mail);
}

bool MailAllianceInviteCell::init(MailInfo* mail)
{
    // The sheets are put in use before the layout is loaded and the portrait is made.
    if (mail->type == MailType::allianceApplication)
        useSheets(this, {7, 307});
    load(mail, "MailAllianceInvite");
    setData();
    return true;
}

bool MailAllianceInviteCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return MailAllianceCell::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_powerTxt, m_powerValue, m_playerNameTxt, m_joinAllianceBtn, m_refuseAllianceBtn,
                        m_sendMailBtn, m_bg, m_inviteNode, m_applyNode, m_headIcon);
}

// The strings have to match the names of the handlers in the layout, and so must change together
// with it.
ControlHandler MailAllianceInviteCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onJoinAllianceBtnClick", &MailAllianceInviteCell::onJoinAllianceBtnClick)
        .does("onRefuseAllianceBtnClick", &MailAllianceInviteCell::onRefuseAllianceBtnClick)
        .does("onSendMailBtnClick", &MailAllianceInviteCell::onSendMailBtnClick);
}

// One layout serves both kinds of mail: the node of the other kind is hidden, and the two answer
// buttons get the wording that fits.
void MailAllianceInviteCell::setData()
{
    m_inviteNode->setVisible(!isApplication());
    m_applyNode->setVisible(isApplication());
    if (isApplication())
        showApplicant();
    else
        showAlliance();
    CCCommonUtils::setButtonTitle(m_refuseAllianceBtn, localText(isApplication() ? "115045" : "103742"));
    CCCommonUtils::setButtonTitle(m_joinAllianceBtn, localText(isApplication() ? "115044" : "103741"));
    CCCommonUtils::setButtonTitle(m_sendMailBtn, localText("105048"));

    constexpr int lastPowerlessRank = 3;
    // The one invited may answer for himself, but an application is answered on behalf of the
    // alliance and takes a rank above 3: a member of rank 3 sees no buttons, one of rank 4 does.
    const bool mayAnswer =
        !isApplication() || (player().isInAlliance() && player().allianceInfo.rank > lastPowerlessRank);
    // Once deal is no longer 0, none of the three buttons shows. Writing a mail back is offered
    // for invitations only.
    m_refuseAllianceBtn->setVisible(m_mail->deal == 0 && mayAnswer);
    m_joinAllianceBtn->setVisible(m_mail->deal == 0 && mayAnswer);
    m_sendMailBtn->setVisible(m_mail->deal == 0 && !isApplication());
}

void MailAllianceInviteCell::showApplicant()
{
    m_powerTxt->setString(localText("102163"));
    m_powerValue->setString(CC_ITOA(m_mail->applicantPower));
    m_playerNameTxt->setString(plainLine(m_mail->applicantName));
    m_allianceDesText->setString(plainText(m_mail->contents));
    // The stored name is only the stem of the picture's file: abc becomes abc_middle.png. The
    // portrait ends up in m_flag, where an invitation has the flag.
    const std::string pic = m_mail->applicantPic.empty() ? defaultPortrait : m_mail->applicantPic;
    showFlag(m_headIcon, plainLine(pic) + "_middle.png", 0.8f);
}

// An application reacts anywhere on its background, an invitation only on the flag, and that only
// while the player has no alliance.
bool MailAllianceInviteCell::isOnTarget(Touch* touch) const
{
    return isApplication() ? isTouchInside(m_bg, touch)
                           : !player().isInAlliance() && isTouchInside(m_flag, touch);
}

// Where this returns false, the rest of the touch is not delivered, so ccTouchEnded sees only
// touches that began on the target.
bool MailAllianceInviteCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isOnTarget(touch);
}

void MailAllianceInviteCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Asked again, because the finger may have left the target or moved too far to count as a tap.
    if (!isTap(touch, 10) || !isOnTarget(touch))
        return;
    // The search goes by name and may bring several alliances; showAllianceInfo picks the right
    // one by its id.
    if (!isApplication())
        request(this, new GetAllianceListCommand(m_mail->allianceName, 1, GetAllianceListCommand::search))
            .then(&MailAllianceInviteCell::showAllianceInfo);
    else if (!m_mail->applicantId.empty())
        RoleInfoView::createInfoByUid(m_mail->applicantId);
}

// Opens the first entry whose id is the one in the mail. If the list holds none, nothing opens.
void MailAllianceInviteCell::showAllianceInfo(ValueDict* params)
{
    for (ValueDict* entry : params->records("list"))
    {
        // The safe pointer holds the new object, and the release drops the share from new, so the
        // entries that don't match are freed at the end of their turn.
        const CCSafeObject<AllianceInfo> alliance = new AllianceInfo;
        alliance->release();
        alliance->updateAllianceInfo(entry);
        if (alliance->uid == m_mail->allianceId)
            return openPanel(CheckAllianceInfoView::create(alliance));
    }
}

/** Until the server refuses it, or doesn't answer. */
void MailAllianceInviteCell::markAnswered(Button* button)
{
    // Noted in the mail and not in the cell, so a cell made from it while the reply is still out
    // already hides its buttons.
    m_mail->deal = 1;
    if (button)
        button->setEnabled(false);
}

/** The app's window can't take it back, so it hears only of what has come about. */
void MailAllianceInviteCell::answered(ValueDict* /*params*/)
{
    tellWindow(m_mail);
}

// Undoes markAnswered. It is not told which button was pressed, so it enables both.
void MailAllianceInviteCell::answerFailed(RefObject* /*result*/)
{
    m_mail->deal = 0;
    m_joinAllianceBtn->setEnabled(true);
    m_refuseAllianceBtn->setEnabled(true);
}

void MailAllianceInviteCell::onJoinAllianceBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (YesNoDialog::refuseAbroad())
        return;
    // Holds for invitations only: whoever accepts an applicant has to be in an alliance himself.
    if (!isApplication() && player().isInAlliance())
        return hint("E100081");
    markAnswered(m_joinAllianceBtn);
    // Accepting an applicant closes the panel without waiting for the reply. Joining waits on the
    // screen instead, because joinSuccess goes on to replace the open panels.
    if (isApplication())
    {
        request(this, new AcceptAllianceApplyCommand(m_mail->applicantId, m_mail->uid))
            .orElse(&MailAllianceInviteCell::answerFailed)
            .then(&MailAllianceInviteCell::answered);
        popups()->goBackPopupView();
    }
    else
        request(this, new AllianceAcceptInviteCommand(m_mail->uid))
            .waitOnScreen()
            .orElse(&MailAllianceInviteCell::answerFailed)
            .then(&MailAllianceInviteCell::joinSuccess);
}

// The request has room for one handler of success here, so this one calls answered itself before
// greeting the new alliance in its chat.
void MailAllianceInviteCell::joinSuccess(ValueDict* params)
{
    answered(params);
    constexpr int allianceChannel = 2;
    constexpr int systemPost = 2;
    constexpr const char* greeting = "115188";
    const std::string line = localText(greeting) + "  (" + localText("115181") + ")";
    ChatController::getInstance()->sendCountryChat(line.c_str(), allianceChannel, systemPost, "", greeting,
                                                   nullptr);
    // The panels stay as they are if the player's own data do not yet say that he is in the
    // alliance.
    if (!player().isInAlliance())
        return;
    // Has to come before the new panel is opened, or that would be removed with the rest.
    popups()->removeAllPopupView();
    openPanel(AllianceInfoView::create(&player().allianceInfo));
}

void MailAllianceInviteCell::onRefuseAllianceBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The two kinds need different commands but share the handling of the reply: the application
    // names the applicant as well as the mail, the invitation only the mail.
    CommandBase* refusal = nullptr;
    if (isApplication())
        refusal = new RefuseAllianceApplyCommand(m_mail->applicantId, m_mail->uid);
    else
        refusal = new RefuseInviteCommand(m_mail->uid);
    request(this, refusal)
        .orElse(&MailAllianceInviteCell::answerFailed)
        .then(&MailAllianceInviteCell::answered);
    markAnswered(m_refuseAllianceBtn);
    // Closes at once; a refusal that fails later is put right in the mail by answerFailed.
    popups()->goBackPopupView();
}

void MailAllianceInviteCell::onSendMailBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (YesNoDialog::refuseAbroad())
        return;
    m_sendMailBtn->setEnabled(false);
    // Removing all panels can destroy this cell and its hold on the mail, so a pointer of its own
    // keeps the mail for the call after it.
    const CCSafeObject<MailInfo> mail = m_mail;
    popups()->removeAllPopupView();
    MailController::getInstance()->openMailDialogViewFirst(mail->fromName, mail->fromUid, "", MailType::sent);
}

// A refusal

MailAllianceKickCell* MailAllianceKickCell::create(MailInfo* mail)
{
    return createWith<MailAllianceKickCell>(&MailAllianceKickCell::init, mail);
}

// A refused application also gets a button that leads to other alliances; other mails in this cell
// show the alliance alone.
bool MailAllianceKickCell::init(MailInfo* mail)
{
    load(mail, "MailAllianceKick");
    showAlliance();
    if (mail->type != MailType::applicationRefused)
        return true;
    Button* others = Button::create(CCLoadSprite::createScale9Sprite("Mail_btn03.png"));
    others->setBackgroundSpriteForState(CCLoadSprite::createScale9Sprite("Mail_btn06.png"),
                                        ControlState::disabled);
    // The position is the middle of the lower edge, so with a width of 250 the button reaches from
    // x 155 to 405.
    others->setAnchorPoint({0.5f, 0});
    others->setPreferredSize({250, 80});
    others->setPosition(280, 0);
    CCCommonUtils::setButtonTitle(others, localText("115211"));
    others->addTargetWithActionForControlEvents(this, &MailAllianceKickCell::onViewOtherAllBtnClick,
                                                ControlEvent::touchUpInside);
    addChild(others);
    return true;
}

bool MailAllianceKickCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_flag, touch);
}

// A tap on the flag opens the fullest view there is: the player's own alliance, else one already
// known from his applications or invitations, else the finder.
void MailAllianceKickCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTap(touch, 10) || !isTouchInside(m_flag, touch))
        return;
    const AllianceManager* manager = AllianceManager::getInstance();
    AllianceInfo* known = nullptr;
    // Both maps are searched to the end, so for an alliance in both the entry among the
    // invitations wins.
    for (const auto* list : {&manager->appliedAllianceMap, &manager->invitingAllianceMap})
        if (const auto found = list->find(m_mail->allianceId); found != list->end())
            known = found->second;
    // Membership is asked as well, since equal ids alone do not prove that the player is in an
    // alliance.
    if (m_mail->allianceId == player().allianceInfo.uid && player().isInAlliance())
        openPanel(AllianceInfoView::create(&player().allianceInfo));
    else if (known)
        openPanel(CheckAllianceInfoView::create(known));
    else
        openPanel(JoinAllianceView::create(anyMark));
}

void MailAllianceKickCell::onViewOtherAllBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(JoinAllianceView::create(anyMark));
}

// An invitation to move

MailInviteTeleCell* MailInviteTeleCell::create(MailInfo* mail)
{
    return createWith<MailInviteTeleCell>(&MailInviteTeleCell::init, mail);
}

// Unlike the other cells this one asks for no touches of its own and works through its two buttons
// alone.
bool MailInviteTeleCell::init(MailInfo* mail)
{
    m_mail = mail;
    loadLayout(this, "MailInviteTeleport");
    setData();
    return true;
}

bool MailInviteTeleCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_desText, m_btnNode, m_acceptBtn, m_refuseBtn);
}

ControlHandler MailInviteTeleCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onAcceptBtnClick", &MailInviteTeleCell::onAcceptBtnClick)
        .does("onRefuseBtnClick", &MailInviteTeleCell::onRefuseBtnClick);
}

// Runs again after a refusal and after its failure, so the state of the buttons is read from
// teleportDeal each time.
void MailInviteTeleCell::setData()
{
    m_desText->setString(textWithNames(m_mail->message, {plainLine(m_mail->inviterName)}));
    // Measured after the text is set, as names and languages differ in length. A text 120 high
    // puts the buttons at -170, 50 below it.
    const float height = m_desText->getShownSize().height;
    m_btnNode->setPositionY(-height - 50);
    CCCommonUtils::setButtonTitle(m_refuseBtn, localText("103742"));
    CCCommonUtils::setButtonTitle(m_acceptBtn, localText("115290"));
    m_refuseBtn->setEnabled(m_mail->teleportDeal == 0);
    m_acceptBtn->setEnabled(m_mail->teleportDeal == 0);
}

// Does nothing while a panel is still moving in. Otherwise the mail counts as answered and the
// panel closes before the reply arrives.
void MailInviteTeleCell::onRefuseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (popups()->getPlayingInAnim())
        return;
    request(this, new RefuseTeleportCommand(m_mail->uid))
        .orElse(&MailInviteTeleCell::refusalFailed)
        .then(&MailInviteTeleCell::refused);
    m_mail->teleportDeal = 1;
    setData();
    popups()->goBackPopupView();
}

// The message waits for the server's consent, unlike the closing of the panel.
void MailInviteTeleCell::refused(ValueDict* /*params*/)
{
    tellWindow(m_mail);
    hint("115292");
}

// Makes the mail open to an answer again, and setData brings the buttons back in line with it.
void MailInviteTeleCell::refusalFailed(RefObject* /*result*/)
{
    m_mail->teleportDeal = 0;
    setData();
}

/** The world map offers the move when it has loaded the place; the mail is answered by the move itself. */
void MailInviteTeleCell::onAcceptBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    ChatServiceGlintbox::stopReturnToChat();
    AllianceManager* manager = AllianceManager::getInstance();
    // The kind of move and the mail's uid are left here for the map and must be set before going
    // there. teleportDeal stays as it is, since nothing has been decided yet.
    manager->alMoveType = AllianceManager::moveByInvitation;
    manager->inviteMailUid = m_mail->uid;
    // Needed only where the map is not already on show.
    if (!shownMap())
        putOffIntroduction();
    // The target is read from the mail before the panels go, because the cell may go with them.
    goToTileAndOpenIt(m_mail->targetPoint);
    popups()->removeAllPopupView();
}
