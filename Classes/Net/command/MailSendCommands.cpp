/*
 * Sends letters and gifts and enters them into the player's own copy of the conversation. The
 * server's reply lacks the text, so the commands keep what they sent, complete the reply with it
 * and hand that to the MailController as a new message. A gift also adjusts the item counts first.
 * Mail to alliance members shares the server command of ordinary letters but leaves the stored
 * conversations alone.
 */
#include "Net/command/MailSendCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/MailDialogInfo.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"
#include "model/ToolInfo.h"

#include <algorithm>

namespace
{
constexpr const char* sentText = "101389";

/** The server only confirms. With this the reply reads like a message that had come from there. */
void addMessageFields(ValueDict* params, int type, const std::string& fromName, const std::string& title,
                      const std::string& contents)
{
    // Numbers are stored as text here, flags included.
    params->set("type", std::to_string(type));
    params->set("createTime", MailDialogInfo::createTimeOfNow());
    params->set("rewardId", "");
    params->set("fromName", fromName);
    params->set("save", "0");
    params->set("rewardStatus", "0");
    params->set("contents", contents);
    params->set("itemIdFlag", "0");
    params->set("title", title);
    params->set("status", "1");
    // The partner's uid goes in as the sender even though the player wrote the message, so the
    // reply names the other side of the conversation. "toUid" must therefore be in the reply.
    params->set("fromUid", params->getText("toUid"));
}
} // namespace

// To a player

MailSendCommand::MailSendCommand(const std::string& toName, const std::string& title,
                                 const std::string& contents, const std::string& allianceId,
                                 const std::string& threadUid, bool getUnread, int type,
                                 const std::string& thanksUid, bool showHint,
                                 const std::string& sendLocalTime, const std::string& targetUid)
    : CommandBase("mail.send", showHint ? hinted : silent), m_toName(toName), m_title(title),
      m_contents(contents), m_threadUid(threadUid), m_thanksUid(thanksUid), m_showHint(showHint), m_type(type)
{
    putParam("name", toName);
    putParam("title", title);
    putParam("contents", contents);
    putParam("allianceId", allianceId);
    // From here on, parameters are sent when they have a value; an empty one is left out, not sent
    // as an empty text.
    if (!targetUid.empty())
        putParam("targetUid", targetUid);
    if (getUnread)
        putParam("getUnread", 1);
    if (!sendLocalTime.empty())
        putParam("sendLocalTime", sendLocalTime);
    // The server is given the type as the receiver sees it. `take` stores the player's own copy as
    // `moderatorSent`.
    if (MailType::isModerator(type))
        putParam("type", static_cast<int>(MailType::moderatorReceived));
    if (!thanksUid.empty())
        putParam("thanksUid", thanksUid);
}

bool MailSendCommand::isComplete(const std::string& toName, const std::string& contents)
{
    if (!toName.empty() && !contents.empty())
        return true;
    // The name is checked first: if both are empty, the player is told about the name.
    CCCommonUtils::flyText(localText(toName.empty() ? "105509" : "105540"));
    return false;
}

/** The letter that the game sends with a gift tells nothing, as the player hasn't written it. */
void MailSendCommand::handleNoReply()
{
    if (m_showHint)
        CommandBase::handleNoReply();
}

void MailSendCommand::take(ValueDict* params)
{
    const bool isModerator = MailType::isModerator(m_type);
    // The fields must be complete before the reply is added to the conversation below.
    addMessageFields(params, isModerator ? MailType::moderatorSent : MailType::sent, m_toName, m_title,
                     m_contents);
    if (m_showHint)
        tellSent();

    const std::string partnerUid = params->getText("toUid");
    const MailInfo* thread = storedConversation(partnerUid, isModerator);
    // A stored conversation comes first, then the thread named by the caller, then the partner.
    // With neither of the first two and a "toUid" of "42", the key is "42";
    // `MailDialogReadBatchCommand` allows for such a key.
    const std::string key = thread ? thread->uid : m_threadUid.empty() ? partnerUid : m_threadUid;
    MailController::getInstance()->addOneDialogToMailEnd(params, key, WindowChannel::persons);
    post(MailController::mailSent);
}

void MailSendCommand::tellSent() const
{
    const bool isInWindow =
        ChatServiceGlintbox::enableNativeMail && GlobalData::shared()->android_native_chat == 1;
    // A letter of thanks gets its short text even when the native window is in use. Other letters
    // are confirmed with the receiver's name, but not if that window is on, so there they pass
    // without a hint.
    if (!m_thanksUid.empty())
        hint(sentText);
    else if (!isInWindow)
        CCCommonUtils::flyHint("", localText("105552"), localText("105553", {m_toName}));
}

// A gift

MailGiftSendCommand::MailGiftSendCommand(const std::string& toName, int spentItemId, int giftItemId,
                                         const std::string& contents, const std::string& uids, int giftCount)
    : CommandBase("mail.gift.send", hinted), m_toName(toName), m_spentItemId(spentItemId),
      m_giftItemId(giftItemId), m_contents(contents), m_uids(uids), m_giftCount(giftCount)
{
    putParam("name", toName);
    putParam("contents", contents);
    putParam("consum_item", std::to_string(spentItemId));
    putParam("gift_item", std::to_string(giftItemId));
    if (!uids.empty())
        putParam("uids", uids);
    // A count of 0 isn't sent; `takeItems` then reckons with one gift.
    if (giftCount > 0)
        putParam("gift_count", giftCount);
}

void MailGiftSendCommand::take(ValueDict* params)
{
    // The counts are changed before the notice, so that listeners can show the new ones. The
    // notice's value is 1 for a gift that was sent and 0 for a refusal.
    takeItems(params);
    post(MailController::giftSent, 1);
    hint("101384");
    // Gifts paid for with this item get no entry in a conversation.
    if (m_spentItemId != ItemId::giftToMembers)
        addToConversation(params);
}

void MailGiftSendCommand::refuse(const std::string& code, ValueDict* params)
{
    CommandBase::refuse(code, params);
    post(MailController::giftSent, 0);
}

void MailGiftSendCommand::handleDouble()
{
    hint("orderWaits");
    CommandBase::handleDouble();
}

void MailGiftSendCommand::takeItems(const ValueDict* params) const
{
    ToolInfo& spent = toolOf(m_spentItemId);
    // One is spent per command, whatever the number of gifts, and a count of 0 stays at 0.
    if (spent.getCNT() > 0)
        spent.setCNT(spent.getCNT() - 1);
    ToolInfo& gift = toolOf(m_giftItemId);
    // The server's count wins if there is one. Otherwise it is worked out here: from 10 held, a
    // gift count of 3 leaves 7, and a gift count of 0 leaves 9.
    if (params->has("remainCount"))
        gift.setCNT(params->getInt("remainCount"));
    else if (gift.getCNT() > 0)
        gift.setCNT(gift.getCNT() - std::max(1, m_giftCount));
}

void MailGiftSendCommand::addToConversation(ValueDict* params) const
{
    // With a list of uids the message bears the player's own name, otherwise the name of the
    // receiver.
    addMessageFields(params, MailType::sent, m_uids.empty() ? m_toName : player().name, "", m_contents);
    const std::string partnerUid = params->getText("toUid");
    const MailInfo* known = storedConversation(partnerUid, false);
    // A new conversation is keyed by the mail's own uid here, where a letter would fall back on
    // the partner's.
    const std::string key = known ? known->uid : params->getText("uid");
    MailController::getInstance()->addOneDialogToMailEnd(params, key, WindowChannel::persons);
    // The search is repeated because the call above may have created the thread. If there is still
    // none, no unread count is raised.
    MailInfo* thread = storedConversation(partnerUid, false); // it may be a new one
    if (!thread)
        return;
    // The thread's count and the overall one must rise together, and before the notice that has
    // the lists redrawn.
    ++thread->unreadDialogNum;
    ++GlobalData::shared()->mailCount.perR;
    post(MailController::mailListChange);
}

// To members of the alliance

MailUnSignSendCommand::MailUnSignSendCommand(const std::string& toName, const std::string& title,
                                             const std::string& contents, const std::string& allianceId,
                                             const std::string& /*unused*/, int type, bool showHint)
    : CommandBase("mail.send", showHint ? hinted : silent), m_showHint(showHint)
{
    putParam("name", toName);
    putParam("title", title);
    putParam("contents", contents);
    putParam("allianceId", allianceId);
    // The type is sent as given, where `MailSendCommand` sends one for moderators alone.
    putParam("type", type);
}

void MailUnSignSendCommand::take(ValueDict* /*params*/)
{
    // Nothing from the reply is stored; a hint is the sole effect.
    if (m_showHint)
        hint(sentText);
}
