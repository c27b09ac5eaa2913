/*
 * Declares the cells that stand in alliance mails. MailAllianceCell keeps the mail and shows the
 * alliance with its flag; the invite and kick cells build on it and add the touch handling and the
 * button handlers. MailInviteTeleCell stands apart, with its own mail and buttons. Each concrete
 * cell is made by its static create, as init is private.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/MailInfo.h"

class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class NineSprite;
class Sprite;

// What stands in a mail that an alliance has sent, and answers it.

/** The alliance of a mail: its flag takes the taps. */
class MailAllianceCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    // The labels below are private to this class, so a subclass that overrides this has to pass
    // names on to it, or they stay unbound.
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

protected:
    void load(MailInfo* mail, const char* layout);
    // Subclasses show the alliance through this, since they cannot reach the private labels
    // themselves.
    void showAlliance();
    void showFlag(Node* holder, const std::string& frame, float scale);

    // Held here for the subclasses too, which read the mail's type and data through it.
    CCSafeObject<MailInfo> m_mail;
    CCSafeObject<Sprite> m_flag;
    Bound<CCLabelQJ> m_allianceDesText;
    Bound<Node> m_flagNode;

private:
    Bound<CCLabelQJ> m_alliancenameText, m_allianceLeaderText, m_allianceNumText, m_powerText, m_langText;
    Bound<NineSprite> m_lineFlag;
};

/** An alliance invites the player, or a player applies to his. */
class MailAllianceInviteCell : public MailAllianceCell
{
public:
    static MailAllianceInviteCell* create(MailInfo* mail);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    // MailAllianceCell takes on TouchDelegate but declares no touch methods of its own, so each
    // subclass decides which taps it accepts.
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(MailInfo* mail);
    void setData();
    void showApplicant();
    // Tells the two uses of this cell apart: true for a player's application, false for an
    // invitation. It reads m_mail unchecked, so the mail must be set before the first call.
    bool isApplication() const { return m_mail->type == MailType::allianceApplication; }
    bool isOnTarget(Touch* touch) const;
    void showAllianceInfo(ValueDict* params);
    void onJoinAllianceBtnClick(RefObject* sender, unsigned event);
    void joinSuccess(ValueDict* params);
    void answered(ValueDict* params);
    void answerFailed(RefObject* result);
    void onRefuseAllianceBtnClick(RefObject* sender, unsigned event);
    void onSendMailBtnClick(RefObject* sender, unsigned event);
    void markAnswered(Button* button);

    Bound<CCLabelQJ> m_powerTxt, m_powerValue;
    Bound<CCLabelQJTTF> m_playerNameTxt;
    Bound<Button> m_joinAllianceBtn, m_refuseAllianceBtn, m_sendMailBtn;
    Bound<Sprite> m_bg;
    Bound<Node> m_inviteNode, m_applyNode, m_headIcon;
};

/** The player is no longer, or will not become, a member. */
class MailAllianceKickCell : public MailAllianceCell
{
public:
    static MailAllianceKickCell* create(MailInfo* mail);

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(MailInfo* mail);
    void onViewOtherAllBtnClick(RefObject* sender, unsigned event);
};

/** A member invites the player to move his city. */
class MailInviteTeleCell : public Node, public LayoutOwner
{
public:
    static MailInviteTeleCell* create(MailInfo* mail);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(MailInfo* mail);
    void setData();
    void onAcceptBtnClick(RefObject* sender, unsigned event);
    void onRefuseBtnClick(RefObject* sender, unsigned event);
    void refused(ValueDict* params);
    void refusalFailed(RefObject* result);

    // This cell does not derive from MailAllianceCell and so needs its own hold on the mail.
    CCSafeObject<MailInfo> m_mail;
    Bound<CCLabelQJ> m_desText;
    Bound<Node> m_btnNode;
    Bound<Button> m_acceptBtn, m_refuseBtn;
};
