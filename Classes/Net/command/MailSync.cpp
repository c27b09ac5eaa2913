/*
 * Takes one channel of the server's reply per merge() call and spreads its messages over the chat
 * lists, the mail controller and the shell's window. The channel's type picks the path: chats and
 * chat rooms become records that are compared with the sequence ids the window holds, while
 * conversations and system mails go by time and skip that comparison. On the way m_summary
 * collects a piece per channel, conversation batch or mail category, for the caller to read after
 * the last merge(). One object must therefore serve a whole reply, as later calls add to the same
 * text and search it.
 */
#include "Net/command/MailSync.h"

#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/JoinedUids.h"
#include "controller/ChatController.h"
#include "controller/MailController.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/ChatHistory.h"
#include "model/ChatMailInfo.h"
#include "model/MailDialogInfo.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"

#include <algorithm>
#include <optional>

namespace
{
// How many mails go into one call of stageMailData(): 45 mails are staged as 20, 20 and 5.
constexpr int blockSize = 20;

/** The window's categories of system mails. It has none for persons. */
constexpr const char* categories[] = {nullptr, "system",   "notice",  "studio",      "fight",
                                      "mod",   "resource", "monster", "resourcehelp"};

// Gives the index into categories. Three types have a slot of their own whatever their tab; for
// the others tabType is the index itself, so it must stay within 0 to 8. A new category needs its
// place in both.
int slotOf(const MailInfo& mail)
{
    switch (mail.type)
    {
    case MailType::gathering:
        return 6;
    case MailType::monsterHunt:
        return 7;
    case MailType::resourceHelp:
        return 8;
    default:
        return mail.tabType;
    }
}

// An empty optional takes the first time as it is, so no special start value is needed: 500, 300
// and 400 in turn leave 500, 300 and 300.
void lower(std::optional<int>& earliest, int time)
{
    earliest = std::min(earliest.value_or(time), time);
}

/** Mails have no sequence ids: the earliest time stands for the first, and there is no last. */
std::string mailFields(const std::string& id, int earliest)
{
    // The id "system" with the time 1700 gives "|system|1700|-1". The leading bar lets the caller
    // put the channel's type in front.
    return "|" + id + "|" + std::to_string(earliest) + "|-1";
}

// An empty id is written as -1, so that the piece keeps its four fields: type, id, first and last.
std::string seqIdField(const ValueDict* room, const char* key)
{
    const std::string seqId = room->getText(key);
    return "|" + (seqId.empty() ? "-1" : seqId);
}

void stageInBlocks(const std::vector<ValueDict*>& mails)
{
    for (size_t first = 0; first < mails.size(); first += blockSize)
    {
        ValueArray* block = ValueArray::create();
        // The bound is the smaller of the block's end and the list's end, which keeps a short last
        // block from reading past the mails.
        for (size_t i = first; i < std::min(first + blockSize, mails.size()); ++i)
            block->add(mails[i]);
        MailController::getInstance()->stageMailData(block, true);
    }
}
} // namespace

void MailSync::merge(const ValueDict* room)
{
    const int channel = room->getInt("type");
    const std::string id = room->getText("id");
    // Persons and system mails build their pieces later, from the mails themselves. The others are
    // noted here, before the check for messages, so a channel that brings none is still in the
    // summary.
    if (channel != WindowChannel::persons && channel != WindowChannel::systemMail)
        addPiece(std::to_string(channel) + "|" + id + seqIdField(room, "firstSeqId") +
                 seqIdField(room, "lastSeqId"));

    const Messages messages = room->records("msg");
    if (messages.empty())
        return;
    // The new mail list must be on for conversations and system mails, and chat rooms must be
    // enabled. Otherwise the messages are dropped here, though a chat room's piece is already in
    // the summary.
    MailController* mails = MailController::getInstance();
    if (channel == WindowChannel::kingdom || channel == WindowChannel::alliance)
        mergeChat(channel, id, messages);
    else if (channel == WindowChannel::chatRoom && mails->getChatRoomEnable())
        mergeChatRoom(room, messages);
    else if (channel == WindowChannel::persons && mails->getIsNewMailListEnable())
        mergeConversations(messages);
    else if (channel == WindowChannel::systemMail && mails->getIsNewMailListEnable())
        mergeSystemMails(messages);
}

void MailSync::mergeChat(int channel, const std::string& id, const Messages& messages)
{
    ChatController* chat = ChatController::getInstance();
    // Kingdom and alliance differ just in their list and their newest message. Both are bound as
    // references, so the loop below changes the controller's own data.
    const bool isKingdom = channel == WindowChannel::kingdom;
    ChatInfos& list = isKingdom ? chat->m_countryList : chat->m_allianceList;
    ChatInfo& newest = isKingdom ? chat->m_lastCountryMsg : chat->m_lastAllianceMsg;
    ValueArray* records = ValueArray::create();
    for (ValueDict* data : messages)
    {
        const ChatInfo message(data);
        // A message that joinMissed() turns down is skipped whole: it neither moves the newest
        // message nor goes to the window.
        if (!joinMissed(list, message))
            continue;
        // The newest message moves forward only, whatever the order of the reply: after 12, a 10
        // changes nothing.
        if (message.seqId > newest.seqId)
            newest = message;
        // The window has its own store, so it needs its own test: a message can be missing in the
        // list here and yet be held there.
        if (ChatMailInfo* record = ChatMailInfo::create(message, false); isNewToWindow(id, *record))
            records->add(record);
    }
    chat->notifyMsgToAndroid(records, channel, id, "", false);
}

void MailSync::mergeChatRoom(const ValueDict* room, const Messages& messages)
{
    const ValueArray* members = room->getArray("members");
    // Without members the room is passed over before its id is noted and before a message is
    // parsed.
    if (!members || members->count() == 0)
        return;
    MailController* mails = MailController::getInstance();
    const std::string id = room->getText("id");
    // GetNewMailMsgCommand empties this array before the first merge(), so it is filled anew from
    // the rooms of the reply.
    if (!id.empty())
        mails->getChatRoomIdArray()->add(id);
    const CCSafeObject<MailInfo> thread = storedRoom(id);

    // Without native mail the messages are parsed from the last to the first, and the window gets
    // nothing. With it they are parsed in the order of the reply, and each dialog that results is
    // turned into a record.
    if (!ChatServiceGlintbox::enableNativeMail)
    {
        for (auto message = messages.rbegin(); message != messages.rend(); ++message)
            mails->parseChatRoomDic(*message, true, true, false);
        return;
    }
    ValueArray* records = ValueArray::create();
    for (ValueDict* message : messages)
    {
        MailDialogInfo* dialog = mails->parseChatRoomDic(message, true, true, false);
        if (!dialog)
            continue;
        ChatMailInfo* record = ChatMailInfo::create(thread, dialog, true, WindowChannel::chatRoom);
        if (isNewToWindow(id, *record))
            records->add(record);
    }
    const std::string name = room->getText("roomName");
    // Members and name are passed on even when the window has all the messages. The member flag,
    // the messages and the founder follow only if a record is left.
    ChatServiceGlintbox::setChannelMemberArray(WindowChannel::chatRoom, id, joinUids(members), name);
    if (records->count() == 0)
        return;
    ChatServiceGlintbox::postIsChatRoomMemberFlag(id, true);
    ChatController::getInstance()->notifyMsgToAndroid(records, WindowChannel::chatRoom, id, name, false);
    if (const std::string founder = room->getText("founder"); !founder.empty())
        ChatServiceGlintbox::setChatRoomFounder(id, founder);
}

// Each entry is a conversation with messages of its own. These are split into ordinary ones and
// those of a moderator, which reach the window in separate calls, told apart by the last argument.
void MailSync::mergeConversations(const Messages& mails)
{
    ChatController* chat = ChatController::getInstance();
    std::optional<int> earliestNormal;
    std::optional<int> earliestModerator;
    std::string partnerUid;
    for (ValueDict* data : mails)
    {
        MailInfo* mail = parsed<MailInfo>(data);
        partnerUid = mail->fromUid;
        ValueArray* normal = ValueArray::create();
        ValueArray* moderator = ValueArray::create();
        for (MailDialogInfo* dialog : mail->messages())
        {
            ChatMailInfo* record =
                ChatMailInfo::create(mail, dialog, dialog->status != 1, WindowChannel::persons);
            // A message of another kind falls into neither list, so it is not sent and its time
            // does not count.
            if (record->post == ChatMailInfo::ordinary)
            {
                normal->add(record);
                lower(earliestNormal, record->createTime);
            }
            else if (record->post == ChatMailInfo::moderatorMessage)
            {
                moderator->add(record);
                lower(earliestModerator, record->createTime);
            }
        }
        if (partnerUid.empty())
            continue;
        if (normal->count() > 0)
            chat->notifyMsgToAndroid(normal, WindowChannel::persons, partnerUid, mail->fromName, false);
        if (moderator->count() > 0)
            chat->notifyMsgToAndroid(moderator, WindowChannel::persons, partnerUid, mail->fromName, true);
    }

    // Both kinds share one piece. For a single conversation with "u7", whose earliest times are
    // 300 and 200, the type is followed by "|u7|300|-1|u7@mod|200|-1".
    std::string piece = std::to_string(WindowChannel::persons);
    if (earliestNormal)
        piece += mailFields(partnerUid, *earliestNormal);
    if (earliestModerator)
        piece += mailFields(partnerUid + "@mod", *earliestModerator);
    addPiece(piece);
}

void MailSync::mergeSystemMails(const Messages& mails)
{
    // The first access to a slot creates an empty optional, which lower() fills at once. Each
    // entry therefore has a value when it is read below.
    std::map<int, std::optional<int>> earliestBySlot;
    for (ValueDict* data : mails)
    {
        // Contents may come in pieces. They are joined before the mail is parsed, and in the same
        // record that is staged at the end, so both see the joined text.
        if (const ValueArray* pieces = data->getArray("contentsArr"))
            data->set("contents", joinTexts(pieces));
        MailInfo* mail = parsed<MailInfo>(data);
        lower(earliestBySlot[slotOf(*mail)], mail->createTime);
    }
    // Slot 0 has no category and adds no piece, but its mails are staged like the rest. The map
    // runs in the order of the slots, which matters within a call: "resource" (6) must be looked
    // for before "resourcehelp" (8) is written, as the longer name contains the shorter.
    for (const auto& [slot, earliest] : earliestBySlot)
        if (categories[slot] && m_summary.find(categories[slot]) == std::string::npos)
            addPiece(std::to_string(WindowChannel::systemMail) + mailFields(categories[slot], *earliest));
    stageInBlocks(mails);
}

// With 40 held, 41 is new and 40 is not. A channel that the window did not name counts as held up
// to 0.
bool MailSync::isNewToWindow(const std::string& id, const ChatMailInfo& message) const
{
    const auto held = m_heldSeqIds.find(id);
    return message.sequenceId > (held == m_heldSeqIds.end() ? 0 : held->second);
}

// The comma is put in front from the second piece on, so the text neither starts nor ends with
// one.
void MailSync::addPiece(const std::string& piece)
{
    m_summary += (m_summary.empty() ? "" : ",") + piece;
}
