/*
 * Creates, changes and leaves chat rooms, and brings their messages to the native window. Rooms
 * are stored as mails, so the commands find them with storedMail or storedRoom and send their
 * messages as ChatMailInfo records. GetChatRoomListCommand rebuilds the list of room ids and takes
 * each room's latest message; GetChatRoomMsgCommand then fetches pages by sequence number. The
 * window is given messages and members only while showsRooms allows it.
 */
#include "Net/command/ChatRoomCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/JoinedUids.h"
#include "controller/MailController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/files/JsonItem.h"
#include "model/ChatMailInfo.h"
#include "model/MailDialogInfo.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"

namespace
{
MailController* mails()
{
    return MailController::getInstance();
}

// Two switches must both be on: native mail and chat rooms.
bool showsRooms()
{
    return ChatServiceGlintbox::enableNativeMail && mails()->getChatRoomEnable();
}

/** Null for a broken one, and for a room that is not known. */
MailDialogInfo* parseStored(const std::string& json, bool refresh)
{
    const JsonRoot message = JsonItem::parse(json);
    if (!message)
        return nullptr;
    // Parsing takes two steps: the JSON text with its "body" becomes a dictionary, and that
    // becomes a message of its room.
    ValueDict* data = mails()->parseChatRoomJsonMsg(message, JsonItem::getItem(message, "body"));
    return data ? mails()->parseChatRoomDic(data, refresh, true, false) : nullptr;
}

// The number is stored as text. A message that cannot be parsed gives 0.
int seqIdIn(const std::string& json)
{
    const JsonRoot message = JsonItem::parse(json);
    return message ? wholeOf(JsonItem::getText(message, "seqId")) : 0;
}

/** A room that is known from before a gap begins anew with it: pages bring what lies before, not between. */
void takeLatestMessage(const std::string& roomId, const std::string& json)
{
    const CCSafeObject<MailInfo> room = storedRoom(roomId);
    if (const std::vector<MailDialogInfo*> held = room->messages(); !held.empty())
    {
        // The last held message is the latest one on the server, so nothing was missed and the
        // history can stay.
        if (held.back()->seqId == seqIdIn(json))
            return;
        // If 12 is the last held and 20 arrives, 13 to 19 are missing. Pages only reach back from
        // the oldest message, so keeping 12 would leave that hole for good.
        room->dialogs->clear();
    }
    MailDialogInfo* message = parseStored(json, true);
    // Tested after parsing, so the message is parsed even when the window is not to be told.
    if (!message || !showsRooms())
        return;
    ValueArray* records = ValueArray::create();
    records->add(ChatMailInfo::create(room, message, false, WindowChannel::chatRoom));
    // The window learns that the player is a member before it receives the message.
    ChatServiceGlintbox::postIsChatRoomMemberFlag(roomId, true);
    mails()->notifyMailMsgToAndroid(records, roomId, "", false);
}

/** The window opens on the new room, unless it lists the rooms itself. */
void showInWindow(const std::string& id, MailInfo* room)
{
    using Service = ChatServiceGlintbox;
    const bool listsRooms = mails()->getIsNewMailListEnable();
    Service::setMailInfo(id, room->uid, room->fromName, MailType::chatRoom);
    // A window that is open on another conversation is closed before the channel and the mail are
    // switched, then opened anew below.
    if (!listsRooms && Service::isChatShowing)
        Service::exitChatActivityFrom2dx();
    Service::m_channelType = WindowChannel::chatRoom;
    Service::m_isNoticItemUsed = false;
    mails()->setOldOpenMailInfo(room);
    // A window with its own list is only told of the success; it is neither closed nor reopened.
    if (listsRooms)
        Service::onCreateChatroomSuccess();
    else
        Service::showChatActivityFrom2dx();
}
} // namespace

// The names are not sent: the server gets the member list only. An empty first message or a null
// list is left out of the request.
CreateChatRoomCommand::CreateChatRoomCommand(const std::string& /*memberNames*/, ValueArray* members,
                                             const std::string& name, const std::string& firstMessage)
    : CommandBase("chat.room.mk", silent)
{
    putParam("name", name);
    if (!firstMessage.empty())
        putParam("msg", firstMessage);
    if (members)
        putParam("members", members);
}

void CreateChatRoomCommand::take(ValueDict* params)
{
    // The answer brings just the id here. The window opens only if the room is already stored
    // under it, while the notice that follows is posted in both cases.
    if (const CCSafeObject<MailInfo> room = storedMail(params->getText("id")))
        showInWindow(params->getText("id"), room);
    post(MailController::mailSent);
}

InviteChatRoomMemberCommand::InviteChatRoomMemberCommand(const std::string& /*memberNames*/,
                                                         ValueArray* members, const std::string& roomId)
    : CommandBase("chat.room.member.invite", silent)
{
    putParam("id", roomId);
    if (members)
        putParam("members", members);
}

KickChatRoomMemberCommand::KickChatRoomMemberCommand(const std::string& memberNames, ValueArray* members,
                                                     const std::string& roomId)
    : CommandBase("chat.room.member.kick", silent)
{
    // The names serve only this log line; the request carries the member list.
    LOG_INFO("memberName %s  m_groupId %s", memberNames.c_str(), roomId.c_str());
    putParam("id", roomId);
    if (members)
        putParam("members", members);
}

ModifyChatRoomNameCommand::ModifyChatRoomNameCommand(const std::string& name, const std::string& roomId)
    : CommandBase("chat.room.name", silent)
{
    putParam("id", roomId);
    putParam("name", name);
}

QuitChatRoomCommand::QuitChatRoomCommand(const std::string& roomId) : OneWayCommand("chat.room.member.quit")
{
    putParam("id", roomId);
}

// Leaves several rooms with one request; a null list is not sent.
QuitChatRoomArrayCommand::QuitChatRoomArrayCommand(ValueArray* roomIds)
    : CommandBase("chat.room.member.quitmult")
{
    if (roomIds)
        putParam("roomids", roomIds);
}

void QuitChatRoomArrayCommand::takeAnswer(ValueDict* /*params*/)
{
    // Empties the list of known room ids without looking at the answer. GetChatRoomListCommand
    // fills it again.
    mails()->getChatRoomIdArray()->clear();
}

GetChatRoomListCommand::GetChatRoomListCommand() : CommandBase("chat.room.user.rooms") {}

void GetChatRoomListCommand::takeAnswer(ValueDict* params)
{
    const std::vector<ValueDict*> rooms = params->records("rooms");
    // An answer without rooms, such as an error, leaves the known ids untouched.
    if (rooms.empty())
        return;
    // Cleared before the loop adds the ids again, so that rooms the player has left drop out and
    // none is listed twice.
    mails()->getChatRoomIdArray()->clear();
    for (const ValueDict* room : rooms)
    {
        const std::string id = room->getText("id");
        if (!id.empty())
            mails()->getChatRoomIdArray()->add(id);
        const ValueArray* members = room->getArray("members");
        if (!members || members->count() == 0)
            return;
        if (room->has("msg"))
            takeLatestMessage(id, room->getText("msg"));
    }
    // The game's own mail views are refreshed only while the native window does not cover them.
    if (!ChatServiceGlintbox::isChatShowing)
    {
        post(MailController::mailListChange);
        post(MailController::conversationChange);
    }
}

GetChatRoomMemberCommand::GetChatRoomMemberCommand(const std::string& roomId)
    : CommandBase("chat.room.members"), m_roomId(roomId)
{
    putParam("id", roomId);
}

void GetChatRoomMemberCommand::takeAnswer(ValueDict* params)
{
    // Without any uid the window keeps the members it has, instead of being given an empty list.
    if (const std::string uids = joinUids(params->getArray("members")); !uids.empty() && showsRooms())
        ChatServiceGlintbox::setChannelMemberArray(WindowChannel::chatRoom, m_roomId, uids,
                                                   params->getText("name"));
}

// Empty values are left out of the request rather than sent as empty text.
SendChatRoomMsgCommand::SendChatRoomMsgCommand(const std::string& text, const std::string& roomId,
                                               const std::string& sendLocalTime)
    : CommandBase("chat.room.send")
{
    if (!roomId.empty())
        putParam("id", roomId);
    if (!text.empty())
        putParam("msg", text);
    if (!sendLocalTime.empty())
        putParam("sendLocalTime", sendLocalTime);
}

// The sequence number travels as text, the count as a number.
GetChatRoomMsgCommand::GetChatRoomMsgCommand(bool flag, int seqId, int count, const std::string& roomId)
    : CommandBase("chat.room.msg"), m_flag(flag), m_seqId(seqId), m_count(count), m_roomId(roomId)
{
    putParam("id", roomId);
    putParam("seqId", std::to_string(seqId));
    putParam("count", count);
}

void GetChatRoomMsgCommand::takeAnswer(ValueDict* params)
{
    // An empty id is not looked up. Without a stored room there is nothing to attach the messages
    // to, and the answer is dropped.
    const CCSafeObject<MailInfo> room = m_roomId.empty() ? nullptr : storedMail(m_roomId);
    if (!mails()->getChatRoomEnable() || !room)
        return;
    const ValueArray* page = params->getArray("msg");
    // A page that is not full is the last one. An empty page therefore sends this notice and the
    // one below; a missing page sends only the one below.
    if (page && page->count() < MailController::pageSize)
        ChatServiceGlintbox::postChannelNoMoreData(WindowChannel::chatRoom, true);
    if (!page || page->count() == 0)
    {
        ChatServiceGlintbox::postNoMoreMessage(WindowChannel::chatRoom);
        return;
    }
    ValueArray* records = ValueArray::create();
    // Goes from the last entry to the first, as takePage does for the window's rooms. Messages
    // that cannot be parsed are skipped, so records may end up shorter than the page or empty.
    for (int i = page->count() - 1; i >= 0; --i)
        if (MailDialogInfo* message = parseStored(page->getText(i), false))
            records->add(ChatMailInfo::create(room, message, false, WindowChannel::chatRoom));
    if (records->count() > 0 && showsRooms())
        mails()->notifyMailMsgToAndroid(records, m_roomId, "", false);
    if (!ChatServiceGlintbox::isChatShowing)
    {
        // Passes the page's full length, which includes messages that were skipped above.
        post(MailController::mailListAdd, page->count());
        post(MailController::mailListChange);
    }
}
