/*
 * Carries the requests by which a player gets into an alliance, from his own side and from that of
 * its managers. Constructors put the parameters; the overrides then write the outcome into
 * AllianceManager, the stored mails or the chat controller, and tell the views by callback or
 * notice. Where an answer brings the new alliance along, the order is fixed: enterAlliance first,
 * then the callback, then showMembership, so that whoever is told finds the membership in place.
 */
#include "Net/command/AllianceJoinCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "controller/AllianceManager.h"
#include "controller/ChatController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/SeaMonsterController.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/MailType.h"
#include "model/RecordsById.h"
#include "model/StoredMails.h"

namespace
{
// Applying and joining at once drop a refusal with this code: no text is shown, and the base
// class's refuse is not called.
constexpr const char* silentError = "EE000000";
// The text of this refusal has a place for a name, which the answer has to bring.
constexpr const char* errorWithName = "115463";

AllianceManager* manager()
{
    return AllianceManager::getInstance();
}

/** On the map, at sea and in the port, as when another player has taken him in. */
void showMembership()
{
    // Expects the manager to hold the new alliance already; both callers enter it first.
    manager()->enterAllianceChat();
    post(AllianceManager::markLineChange);
    post(SeaMonsterController::refreshList);
    // A zone that opens with it waits for the next visit: panels hide the city now.
    if (FunBuildController::getInstance()->getDelayOpenTileID() == 0)
        post(AllianceManager::addShip);
}

// Serves the player's applications and his invitations alike. Both write the manager's one
// pageCount, so it belongs to whichever list was answered last.
void takePage(const ValueDict* params, AllianceManager::ById<AllianceInfo>& alliances)
{
    constexpr int pageSize = 10;
    const int total = params->getInt("total");
    // Rounds up, so that a last, partly filled page counts: 20 entries give 2 pages, 21 give 3 and
    // 0 give none.
    manager()->pageCount = total / pageSize + (total % pageSize != 0 ? 1 : 0);
    // The page replaces what the map held before; nothing is appended.
    alliances = recordsById(params->getArray("list"), &AllianceInfo::updateAllianceInfo, &AllianceInfo::uid);
}

/** He has been taken in or refused: his letters ask nothing any more. */
void settleLettersOf(const std::string& applicantId)
{
    for (MailInfo* mail : storedMails())
    {
        // Letters already dealt with are passed over, so a second decision about the same player
        // does not post their status again.
        if (mail->type != MailType::allianceApplication || mail->deal != 0 ||
            mail->applicantId != applicantId)
            continue;
        mail->deal = 1;
        ChatServiceGlintbox::postMailDealStatus(mail->uid);
    }
}
} // namespace

// The player applies

ApplyAllianceCommand::ApplyAllianceCommand(const std::string& allianceId)
    : AllianceCommand("al.apply", {.error = textDialog})
{
    putParam("allianceId", allianceId);
}

void ApplyAllianceCommand::takeAnswer(ValueDict* params)
{
    AllianceCommand::takeAnswer(params);
    if (!params->getBool("join")) // else the map has heard of it
        reloadWorldMap();
}

void ApplyAllianceCommand::take(ValueDict* params)
{
    // The alliance counts only when "join" is true. Otherwise joined stays null, the manager is
    // left alone, and the callback is all that follows.
    ValueDict* joined = params->getBool("join") ? params->getDict("alliance") : nullptr;
    if (joined)
        manager()->enterAlliance(joined);
    succeedWith(nullptr);
    if (joined)
        showMembership();
}

void ApplyAllianceCommand::refuse(const std::string& code, ValueDict* params)
{
    // Without a name in the answer this code takes the second branch and is refused like an
    // ordinary one.
    if (code == errorWithName && params->has("name"))
        CCCommonUtils::flyText(localText(code, {params->getText("name")}));
    else if (code != silentError)
        AllianceCommand::refuse(code, params);
}

CancelAllianceApplyCommand::CancelAllianceApplyCommand(const std::string& allianceId)
    : AllianceCommand("al.cancelapply", {.error = textDialog, .success = bare})
{
    putParam("allianceId", allianceId);
}

AllianceApplyInfoSendCommand::AllianceApplyInfoSendCommand(const std::string& allianceId,
                                                           const std::string& message)
    : AllianceCommand("al.apply.message", {.error = textHint, .success = withParams})
{
    putParam("allianceId", allianceId);
    putParam("message", message);
}

AllianceApplyInfoGetCommand::AllianceApplyInfoGetCommand()
    : AllianceCommand("al.apply.message.get",
                      {.error = textHint, .failure = withParams, .success = withParams})
{
}

UserApplyListCommand::UserApplyListCommand(int page) : AllianceCommand("al.userapplylist", {})
{
    putParam("page", page);
}

void UserApplyListCommand::take(ValueDict* params)
{
    takePage(params, manager()->appliedAllianceMap);
    succeedWith(nullptr);
}

// The managers decide

AllianceApplylistCommand::AllianceApplylistCommand(int page)
    : AllianceCommand("al.applylist", {.error = textDialog, .failure = bare})
{
    putParam("page", page);
}

void AllianceApplylistCommand::take(ValueDict* params)
{
    const ValueArray* list = params->getArray("list");
    // Replaces the earlier page of applicants, so the map holds the latest answer only.
    manager()->applicantMap = recordsById(list, &PlayerInfo::updateInfo, &PlayerInfo::uid);
    for (const ValueDict* applicant : recordsOf(list))
    {
        // The list can hold the player himself. His own entry then also brings his office and end
        // time up to date, and the other entries are passed over.
        if (applicant->getText("uid") != player().uid)
            continue;
        applicant->read("relinquishEndTime", player().relinquishEndTime);
        applicant->read("officer", player().officer);
    }
    succeedWith(params);
}

AcceptAllianceApplyCommand::AcceptAllianceApplyCommand(const std::string& playerId, const std::string& mailId)
    : AllianceCommand("al.acceptapply", {.error = textDialog, .success = bare})
{
    putParam("playerId", playerId);
    putUnlessEmpty("mailId", mailId);
}

void AcceptAllianceApplyCommand::take(ValueDict* /*params*/)
{
    // Goes by the player and not by mailId, so each of his open letters is settled, also when the
    // decision was made outside the mail.
    settleLettersOf(asked("playerId"));
}

RefuseAllianceApplyCommand::RefuseAllianceApplyCommand(const std::string& playerId, const std::string& mailId)
    : AllianceCommand("al.refuseapply", {.error = textDialog, .success = bare})
{
    putParam("playerId", playerId);
    putUnlessEmpty("mailId", mailId);
}

void RefuseAllianceApplyCommand::take(ValueDict* /*params*/)
{
    // Settled before the notice goes out, so that a listener who looks at the mails finds them
    // dealt with.
    settleLettersOf(asked("playerId"));
    post(refused);
}

// The managers invite

SearchUserAllianceCommand::SearchUserAllianceCommand(const std::string& key, const std::string& lang,
                                                     int page)
    : AllianceCommand("al.searchuser", {.success = withParams})
{
    putParam("key", key);
    putParam("lang", lang);
    putParam("page", page);
}

ChatIsInAllanceCommand::ChatIsInAllanceCommand(const std::string& uid) : AllianceCommand("al.check")
{
    putParam("uid", uid);
}

void ChatIsInAllanceCommand::takeAnswer(ValueDict* params)
{
    // Stored before the callback runs: that gets null and has to read the id from the controller.
    ChatController::getInstance()->m_checkedAllianceId = params->getText("allianceId");
    succeedWith(nullptr);
}

InvitesAllianceCommand::InvitesAllianceCommand(const std::string& playerId)
    : AllianceCommand("al.invite", {.error = textDialog, .success = withParams})
{
    putParam("playerId", playerId);
}

CancelInviteAllianceCommand::CancelInviteAllianceCommand(const std::string& playerId)
    : AllianceCommand("al.cancelinvite", {})
{
    putParam("playerId", playerId);
}

void CancelInviteAllianceCommand::take(ValueDict* /*params*/)
{
    // The id is taken from the request, as the answer is not read here. The entry goes before the
    // notice, so listeners see the shortened map.
    manager()->invitedPlayerMap.erase(asked("playerId"));
    post("msg_alliance_invites_data");
}

// The player is invited

UserInviteListCommand::UserInviteListCommand(int page) : AllianceCommand("al.userinvitelist", {})
{
    putParam("page", page);
}

void UserInviteListCommand::take(ValueDict* params)
{
    takePage(params, manager()->invitingAllianceMap);
    succeedWith(nullptr);
}

AllianceAcceptInviteCommand::AllianceAcceptInviteCommand(const std::string& mailId)
    : AllianceCommand("al.acceptinvite", {.error = textHint})
{
    putParam("mailId", mailId);
}

void AllianceAcceptInviteCommand::take(ValueDict* params)
{
    // The alliance lies one level deeper here than in the answer to an application: "allianceInfo"
    // first, then "alliance" within it.
    const ValueDict* membership = params->dict("allianceInfo");
    manager()->enterAlliance(membership->dict("alliance"));
    succeedWith(nullptr);
    showMembership();
}

RefuseInviteCommand::RefuseInviteCommand(const std::string& mailId)
    : AllianceCommand("al.refuseinvite", {.error = textHint, .success = bare})
{
    putParam("mailId", mailId);
}

// Joining at once

JoinAllianceCommand::JoinAllianceCommand(const std::string& allianceId)
    : AllianceCommand("al.join", {.error = codeDialog, .success = bare})
{
    putParam("allianceId", allianceId);
}

// Handles refusals only. Unlike applying or accepting an invitation, this class does not call
// enterAlliance on success.
void JoinAllianceCommand::refuse(const std::string& code, ValueDict* params)
{
    if (code != silentError)
        AllianceCommand::refuse(code, params);
}

QuickJoinAlliance::QuickJoinAlliance() : AllianceCommand("al.auto.add") {}

void QuickJoinAlliance::takeAnswer(ValueDict* params)
{
    // An empty id means that no alliance was found for the player, and he is told so. With an id
    // nothing is done here, because the push brings the alliance.
    if (params->getText("allianceId").empty())
        CCCommonUtils::flyText(localText("7100307"));
}

AllianceNewPlayerTalk::AllianceNewPlayerTalk(const std::string& uid)
    : AllianceCommand("al.greet", {.failure = bare, .success = withParams})
{
    putParam("uid", uid);
}
