/*
 * Bans and blocks players, and keeps the game's own lists in step with the answers. Bans are marks
 * on messages in ChatController's lists, while blocks live in the one chatShieldInfo of
 * GlobalData. Most commands here test the answer with isRefused, which also shows the error; a
 * list changes only after that test.
 */
#include "Net/command/ChatModerationCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "view/popup/mail/ReportParts.h"

namespace
{
constexpr const char* icon = "quest_icon_1.png";

/** Shows the error, if there is one. */
bool isRefused(const ValueDict* params)
{
    // A missing or empty "errorCode" counts as success.
    const std::string code = params->getText("errorCode");
    if (!code.empty())
        CCCommonUtils::flyHint(icon, "", localText(code));
    return !code.empty();
}

ChatShieldInfo& blocked()
{
    return GlobalData::shared()->chatShieldInfo;
}
} // namespace

// Bans

ChatBanCommand::ChatBanCommand(const std::string& uid, int seconds) : CommandBase("chat.ban")
{
    putParam("uid", uid);
    putParam("time", seconds);
}

/** The messages get their marks by a push. */
void ChatBanCommand::takeAnswer(ValueDict* params)
{
    if (!isRefused(params))
        hint("105209");
}

ChatUnBanCommand::ChatUnBanCommand(const std::string& uid) : CommandBase("chat.unban"), m_uid(uid)
{
    putParam("uid", uid);
}

void ChatUnBanCommand::takeAnswer(ValueDict* params)
{
    if (isRefused(params))
        return;
    ChatController* chat = ChatController::getInstance();
    // The country list is unmarked for the uid that was asked about, with no name and time 0. The
    // alliance list takes uid, name and time from the answer.
    chat->markBan(chat->m_countryList, m_uid, "", 0);
    chat->markBan(chat->m_allianceList, params->getText("uid"), params->getText("banGmName"),
                  serverTimeIn(params, "banTime"));
    hint("110068");
}

// Blocks

ChatLockCommand::ChatLockCommand(const std::string& uid) : CommandBase("chat.lock")
{
    putParam("uid", uid);
}

void ChatLockCommand::takeAnswer(ValueDict* params)
{
    if (isRefused(params))
        return;
    // Each blocked player in the answer is added and gets a hint of his own.
    for (ValueDict* entry : params->records("chatShield"))
    {
        blocked().addToList(entry);
        CCCommonUtils::flyHint(icon, localText("105312"), textWithNames("105319", {entry->getText("name")}));
    }
}

ChatUnLockCommand::ChatUnLockCommand(const std::string& uuid)
    : CommandBase("chat.unlock", {.error = textDialog})
{
    putParam("uuid", uuid);
}

void ChatUnLockCommand::take(ValueDict* params)
{
    // The block is found by its own uuid, but removed by the player's uid. If it is not held, only
    // the notice goes out.
    if (const ShieldInfo* player = blocked().getShieldInfo(params->getText("uuid")))
    {
        CCCommonUtils::flyHint(icon, localText("105315"), textWithNames("105320", {player->name}));
        // Comes after the hint, which needs the entry's name. The uid is passed as a copy, so it
        // does not depend on the entry that is being removed.
        blocked().removeFromList(std::string(player->uid));
    }
    post(ChatLockInfoCommand::refreshed);
}

void ChatLockInfoCommand::takeAnswer(ValueDict* params)
{
    if (const std::string code = params->getText("errorCode"); !code.empty())
        showError(code);
    else
    {
        if (ValueArray* list = params->getArray("chatShield"))
            blocked().parse(list);
        // Set even when the answer has no list, as that too is a valid reply. After an error it
        // keeps its value.
        blocked().listLoaded = true;
    }
    // Posted after errors as well, so a waiting panel hears of the end in either case.
    post(refreshed);
}
