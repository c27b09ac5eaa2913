/*
 * Founds, configures and leaves alliances, and changes the ranks of their members. Each command
 * names its request and, through the options given to AllianceCommand, how errors are shown and
 * what its callbacks receive; those that need more override take or refuse. Such a take updates
 * the shared player and alliance data before it posts the notifications about them, and hands the
 * result to the caller through succeedWith. Leaving and dismissing share one ending, which wipes
 * the membership from the client.
 */
#include "Net/command/AllianceAdminCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/SeaMonsterController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"

namespace
{
// The payload of both memberChange and leaderChange. The rank travels as text, so 4 becomes "4",
// and a listener must read it accordingly.
ValueDict* newRank(const std::string& playerId, int rank)
{
    ValueDict* change = ValueDict::create();
    change->set("rank", std::to_string(rank));
    change->set("playerId", playerId);
    return change;
}
} // namespace

// Founding

CreateAllianceCommand::CreateAllianceCommand() : AllianceCommand("al.create", {}) {}

void CreateAllianceCommand::take(ValueDict* params)
{
    // Founding may cost gold. The new amount is stored before resourcesUpdate, or the views would
    // redraw the old one.
    params->read("gold", player().gold);
    post(ResourceInfo::resourcesUpdate);
    // The caller gets the new alliance before the chat window and the sea monsters' views are told
    // of it.
    succeedWith(params->get("alliance"));
    AllianceManager::getInstance()->tellChatWindow();
    post(SeaMonsterController::refreshList);
    post(SeaMonsterController::change);
}

void CreateAllianceCommand::refuse(const std::string& code, ValueDict* params)
{
    const int lowestCastleLevel = GlobalData::shared()->allianceCosts[6];
    // Lack of gold leads to the payment hint, and 115506 needs the castle level filled into its
    // text; other codes are shown as they are. All three end in failWith, so the caller learns of
    // the refusal.
    if (code == "E100001")
        YesNoDialog::gotoPayTips();
    else if (code == "115506")
        CCCommonUtils::flyText(localText(code, {std::to_string(lowestCastleLevel)}));
    else
        showError(code);
    failWith(params);
}

AllianceNameCheck::AllianceNameCheck(const char* key) : AllianceCommand(key) {}

// Replaces the usual split into success and refusal: the caller's success callback runs in both
// cases and must compare the text. An errorCode gives "1", the same as a name in use; otherwise
// the server's "result" is passed on unchanged.
void AllianceNameCheck::takeAnswer(ValueDict* params)
{
    constexpr const char* taken = "1";
    const bool isRefused = !params->getText("errorCode").empty(); // which must not read as a free name
    succeedWith(BoxedText::create(isRefused ? taken : params->getText("result")));
}

CheckAllianceNameCommand::CheckAllianceNameCommand() : AllianceNameCheck("al.name") {}

CheckAllianceTagCommand::CheckAllianceTagCommand() : AllianceNameCheck("al.abbr") {}

// Settings

ChangeAllianceAttributesCommand::ChangeAllianceAttributesCommand()
    : AllianceCommand("al.attr", {.error = textDialog})
{
}

void ChangeAllianceAttributesCommand::take(ValueDict* params)
{
    params->read("gold", player().gold);
    post(ResourceInfo::resourcesUpdate);
    succeedWith(params);
}

checkAllianceRestrictcommamd::checkAllianceRestrictcommamd()
    : AllianceCommand("al.attr", {.error = textDialog, .success = withParams})
{
}

AllianceSetRankNameCommand::AllianceSetRankNameCommand()
    : AllianceCommand("al.rankname.set", {.success = withParams})
{
}

void AllianceSetRankNameCommand::refuse(const std::string& code, ValueDict* params)
{
    // After the usual handling of the error, the success callback is called too, with a
    // serverError result. Whoever sets that callback must therefore look at the result before
    // taking the names as saved.
    AllianceCommand::refuse(code, params);
    callSuccess(NetResult::create(NetResult::serverError, params));
}

// Members

SetAllianceRankCommand::SetAllianceRankCommand(const std::string& playerId, int rank)
    : AllianceCommand("al.setrank", {.error = codeDialog})
{
    putParam("playerId", playerId);
    putParam("rank", rank);
}

void SetAllianceRankCommand::take(ValueDict* /*params*/)
{
    // The reply is not used: the member and the new rank are taken from the request itself.
    post(AllianceManager::memberChange, newRank(asked("playerId"), getData()->getInt("rank")));
    succeedWith(nullptr);
}

// Uses the same request name as SetAllianceRankCommand, but puts in no member or rank and posts no
// memberChange.
ChangeRankCommand::ChangeRankCommand() : OneWayCommand("al.setrank") {}

AllianceLeaderTransCommand::AllianceLeaderTransCommand(const std::string& playerId)
    : AllianceCommand("al.leader.trans", {.error = codeDialog})
{
    putParam("playerId", playerId);
}

void AllianceLeaderTransCommand::take(ValueDict* params)
{
    // The alliance is updated before leaderChange goes out. That notification carries the former
    // leader with the rank he has now; the new leader has to be read from the alliance.
    AllianceInfo::own().updateAllianceInfo(params->getDict("alliance"));
    post(AllianceManager::leaderChange,
         newRank(params->getText("oldLeaderId"), params->getInt("oldLeaderRank")));
    succeedWith(params);
}

AllianceLeaderReplaceCommand::AllianceLeaderReplaceCommand()
    : AllianceCommand("al.leader.replace", {.error = textDialog, .failure = bare, .success = withParams})
{
}

AllianceOrderCommand::AllianceOrderCommand(const std::string& uid, int command)
    : AllianceCommand("leader.command.send", {.error = codeDialog})
{
    putParam("uid", uid);
    putParam("command", command);
}

void AllianceOrderCommand::take(ValueDict* /*params*/)
{
    hint("115551");
}

AllianceKickMemberCommand::AllianceKickMemberCommand()
    : AllianceCommand("al.kick", {.error = textDialog, .success = bare})
{
}

// Leaving

void AllianceExitCommand::endMembership()
{
    // Both the alliance's data and the player's alliance id are cleared before the first
    // notification, because the views that listen ask for them and must find a player without an
    // alliance.
    AllianceInfo::own().reset();
    player().setAllianceId("");
    AllianceManager::getInstance()->clearEvents();
    post(AllianceManager::membershipChange);
    post(AllianceManager::helpNumChange);
    post(AllianceManager::markLineChange);
    post(SeaMonsterController::change);
    post(SeaMonsterController::refreshList);
    post(AllianceManager::removeShip);
}

void AllianceExitCommand::take(ValueDict* /*params*/)
{
    WorldController::getInstance()->cleanMyZoneInfo(); // found by the tag that is forgotten next
    endMembership();
    succeedWith(nullptr);
}

// The message, language, post and local time are put in whatever their value, while an empty
// dialog and a null msgarr are left out of the request altogether.
LeaveAllianceCommand::LeaveAllianceCommand(const std::string& msg, int post, const std::string& sendLocalTime,
                                           const std::string& dialog, ValueArray* msgarr)
    : AllianceExitCommand("al.leave.v2", {.error = textDialog})
{
    putParam("msg", msg);
    putParam("lang", CCCommonUtils::getLanguage());
    putParam("post", post);
    putParam("sendLocalTime", sendLocalTime);
    putParam("leave_flag", "1");
    putUnlessEmpty("dialog", dialog);
    if (msgarr)
        putParam("msgarr", msgarr);
}

// Only the request and the way errors are shown differ from leaving; the clean-up is the one
// inherited from AllianceExitCommand.
DismissAllianceCommand::DismissAllianceCommand() : AllianceExitCommand("al.dismiss", {.error = codeDialog}) {}
