/*
 * Asks the server for what the shell's window lacks and hands the replies on to it. The request
 * for new mails keeps the window's sequence ids from its own summary, lets one MailSync merge the
 * rooms of the reply against them, and then passes the new summary back. The other two do no
 * merging: one forwards the text of changed mails, the other lists of uids and times.
 */
#include "Net/command/MailSyncCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Net/command/MailSync.h"
#include "controller/ChatController.h"
#include "controller/MailController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"

GetNewMailMsgCommand::GetNewMailMsgCommand(const std::string& channelSummary,
                                           const std::string& lastMailUpdateTime)
    : CommandBase("chat.get.new.mails")
{
    // "a|41,b|12" gives 41 for a and 12 for b. A piece with fewer than two fields is left out, and
    // its channel then counts as held up to 0.
    for (const std::string& piece : CCCommonUtils::splitString(channelSummary, ","))
        if (const auto fields = CCCommonUtils::splitString(piece, "|"); fields.size() >= 2)
            m_requestSeqIdDic[fields[0]] = wholeOf(fields[1]);
    putParam("params", channelSummary);
    if (!lastMailUpdateTime.empty())
        putParam("updatemailtime", lastMailUpdateTime);
}

bool GetNewMailMsgCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    const ValueDict* params = paramsOf(reply);
    if (const std::string code = params->getText("errorCode"); !code.empty())
    {
        showError(code, codeDialog);
        return false;
    }
    if (const std::string changed = params->getText("updatemail"); !changed.empty())
        ChatServiceGlintbox::postMailUpdate(changed);
    // Must come before the merging, which adds the ids of the rooms again. An error has returned
    // by now, so a refused request leaves the old ids in place.
    MailController::getInstance()->getChatRoomIdArray()->clear();

    MailSync sync(m_requestSeqIdDic);
    for (const ValueDict* room : params->records("rooms"))
        sync.merge(room);
    if (!sync.getSummary().empty())
        ChatServiceGlintbox::handleGetNewMailMsg(sync.getSummary());
    return true;
}

GetUpdateMailCommand::GetUpdateMailCommand(const std::string& time) : CommandBase("chat.get.update.mails")
{
    putParam("time", time);
}

bool GetUpdateMailCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    // An error ends it without a dialog, unlike the request for new mails.
    const ValueDict* params = paramsOf(reply);
    if (!params->getText("errorCode").empty())
        return false;
    if (const std::string changed = params->getText("data"); !changed.empty())
        ChatServiceGlintbox::postMailUpdate(changed);
    return true;
}

GetInviteeCommand::GetInviteeCommand() : CommandBase("chat.room.invitee") {}

void GetInviteeCommand::onGetAllianceInfoSuccess(ValueDict* params)
{
    if (!params || !ChatController::getInstance()->m_userInfoCache)
        return;
    std::string uids;
    std::string times;
    for (const ValueDict* member : params->records("invitee"))
    {
        const std::string uid = member->getText("uid");
        if (uid.empty())
            continue;
        const std::string time = member->getText("lastUpdateTime");
        // Taken before uids grows, so both lists get the same separator and stay in step: a with
        // time 5 and b without one give "a_b" and "5_0". A member without a uid is left out of
        // both.
        const std::string separator = uids.empty() ? "" : "_";
        uids += separator + uid;
        times += separator + (time.empty() ? "0" : time);
    }
    if (!uids.empty())
        ChatServiceGlintbox::notifyUserUids(uids, times);
}
