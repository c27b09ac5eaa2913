/*
 * Turns the messages of chat rooms into mails and keeps one MailInfo for each room, stored under
 * the room's id. A message from JSON becomes a dictionary, which parseChatRoomDic reads as a
 * RoomEvent and rewrites in the form of a mail; the message, and the record of a room not yet
 * held, are parsed from that form. The event also decides what the native window is told and
 * whether the message counts as unread. The other methods send commands for founding, members,
 * names and leaving, or forget a room and take its unread messages off the shared count.
 */
#include "controller/MailController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/Joined.h"
#include "Net/command/ChatRoomCommands.h"
#include "Net/command/MailSyncCommands.h"
#include "Net/command/WorldSearchUserCommand.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/files/JsonItem.h"
#include "model/GlobalData.h"
#include "model/MailDialogInfo.h"
#include "model/MailInfo.h"
#include "model/RoomEventKind.h"
#include "model/StoredMails.h"

#include <algorithm>

namespace
{
/** What a message of a chat room tells. */
struct RoomEvent : RoomEventKind
{
    // For these two kinds the body's msg is a text, for the others a list of members. The JSON
    // parser and the constructor both ask here, so the body is read in the form in which it was
    // written.
    static bool carriesText(int kind) { return kind == spoke || kind == renamed; }
    explicit RoomEvent(const ValueDict* message);
    std::string wording() const;

    // Stays so when the message has no body; its wording is then empty.
    int kind = unknown;
    std::string roomId;
    std::string senderUid;
    std::string senderName;
    bool isByPlayer = false;
    std::string text; // what was said, or the room's new name
    // Not to be paired with memberNames by index: the sender's uid stays in here if he is listed,
    // and a member may lack a name or a uid. If A founds a room with A, B and the player, there
    // are three uids but two names.
    std::vector<std::string> memberUids;
    std::vector<std::string> memberNames; // without the sender's
    bool concernsPlayer = false;          // he is among the members
};

constexpr const char* youText = "105347";

RoomEvent::RoomEvent(const ValueDict* message)
    : roomId(message->getText("roomId")), senderUid(message->getText("senderUid")),
      senderName(message->getText("senderName"))
{
    const std::string& ownUid = player().uid;
    isByPlayer = senderUid == ownUid;
    const ValueDict* body = message->getDict("body");
    if (!body)
        return;
    kind = body->getInt("type");
    if (carriesText(kind))
    {
        text = body->getText("msg");
        return;
    }
    for (const ValueDict* member : body->records("msg"))
    {
        const std::string uid = member->getText("uid");
        // An empty uid never matches, or a player whose own uid is still empty would be taken for
        // a member without one.
        const bool isPlayer = !uid.empty() && uid == ownUid;
        if (!uid.empty())
            memberUids.push_back(uid);
        concernsPlayer = concernsPlayer || isPlayer;
        // The sender is left out by name, as the wording names him already. The player's own name
        // gives way to the local word for him.
        if (const std::string name = member->getText("name"); !name.empty() && name != senderName)
            memberNames.push_back(isPlayer ? localText(youText) : name);
    }
}

std::string RoomEvent::wording() const
{
    const std::string sender = isByPlayer ? localText(youText) : senderName;
    const std::string members = joined(memberNames, "、");
    switch (kind)
    {
    case founded:
    case invited:
        return localText("105337", {sender, members});
    // The player is addressed directly only when someone else removed him. Onlookers, and the
    // player who does the removing, read who removed whom.
    case kicked:
        return concernsPlayer && !isByPlayer ? localText("105340", {sender})
                                             : localText("105338", {sender, members});
    case left:
        return localText("105345", {sender});
    case spoke:
        return text;
    case renamed:
        return localText("105346", {sender, text});
    default:
        return "";
    }
}

/** In the form of a mail, for the room's record and for the message's. */
ValueDict* asMail(const ValueDict* message, const RoomEvent& event)
{
    ValueDict* mail = ValueDict::create();
    mail->set("type", std::to_string(MailType::chatRoom));
    mail->set("pic", message->getText("senderPic"));
    mail->set("picVer", message->getInt("senderPicVer"));
    mail->set("vip", message->getInt("vip"));
    mail->set("vipEndTime", message->getInt("vipEndTime"));
    for (const char* key : {"asn", "allianceId", "sendLocalTime"})
        mail->set(key, message->getText(key));
    // The time is multiplied by a thousand: 1700000000.5 becomes 1700000000500. A time that is not
    // above zero gives way to the present one.
    const long long time = integerOf(message->getDouble("time") * 1000);
    mail->set("createTime", time > 0 ? std::to_string(time) : MailDialogInfo::createTimeOfNow());
    mail->set("oldName", message->getText("name"));
    mail->set("fromName", event.senderName);
    mail->set("save", "0");
    // The wording is put together once, here; from now on the mail carries finished text and no
    // longer the kind of event.
    mail->set("contents", event.wording());
    mail->set("fromUid", event.senderUid);
    for (const char* key : {"seqId", "lastUpdateTime"})
        mail->set(key, dynamic_cast<BoxedText*>(message->get(key)));
    // A new name carries text too, but it is shown as a notice, like the changes of members.
    const bool isSpoken = event.kind == RoomEvent::spoke;
    mail->set("tipFlag",
              BoxedInt::create(isSpoken ? MailDialogInfo::roomMessage : MailDialogInfo::roomNotice));
    return mail;
}

// Concerns the player's own membership alone. For joining and being removed the list of members
// decides, for leaving the sender does; events about others pass without a word.
void tellWindowOfMembership(const RoomEvent& event)
{
    const bool joins = event.kind == RoomEvent::founded || event.kind == RoomEvent::invited;
    if (joins && event.concernsPlayer)
        ChatServiceGlintbox::postIsChatRoomMemberFlag(event.roomId, true);
    else if ((event.kind == RoomEvent::kicked && event.concernsPlayer) ||
             (event.kind == RoomEvent::left && event.isByPlayer))
        ChatServiceGlintbox::postIsChatRoomMemberFlag(event.roomId, false);
}

// A founded room sets the whole list, while later events add to it or take from it. For one who
// leaves, the sender's uid is used and not the list. The caller comes here only when the message
// names at least one member uid.
void tellWindowOfMembers(const RoomEvent& event, const std::string& roomName)
{
    constexpr int channel = WindowChannel::chatRoom;
    const std::string uids = joined(event.memberUids, "_");
    if (event.kind == RoomEvent::founded)
        ChatServiceGlintbox::setChannelMemberArray(channel, event.roomId, uids, roomName);
    else if (event.kind == RoomEvent::invited && event.concernsPlayer)
        MailController::getInstance()->getChatRoomMember(event.roomId); // he knows none of the others yet
    else if (event.kind == RoomEvent::invited)
        ChatServiceGlintbox::updateChannelMemberArray(channel, event.roomId, uids, true);
    else if (event.kind == RoomEvent::kicked)
        ChatServiceGlintbox::updateChannelMemberArray(channel, event.roomId, uids, false);
    else if (event.kind == RoomEvent::left && !event.senderUid.empty())
        ChatServiceGlintbox::updateChannelMemberArray(channel, event.roomId, event.senderUid, false);
}

void takeAsNews(MailInfo& room, const MailDialogInfo& message, const RoomEvent& event)
{
    // The room's name is kept in fromName, so a rename has to change the record as well as add a
    // message.
    if (event.kind == RoomEvent::renamed)
        room.fromName = event.text;
    // Done for the player's own messages too: they become the latest of the room but are not
    // counted as unread.
    room.showAsLatest(message);
    room.isReadContent = false;
    if (event.isByPlayer)
        return;                             // no news to him
    ++GlobalData::shared()->mailCount.perR; // the totals are those of the server, which has no rooms there
    ++room.unreadDialogNum;
}

ValueArray* readMembers(const JsonItem* list)
{
    ValueArray* members = ValueArray::create();
    for (int i = 0; i < JsonItem::getSize(list); ++i)
    {
        const JsonItem* item = JsonItem::getItem(list, i);
        ValueDict* member = ValueDict::create();
        for (const char* key : {"name", "uid", "pic"})
            member->set(key, JsonItem::getText(item, key));
        // -1 tells that the member's data gave no version.
        member->set("picVer", JsonItem::getInt(item, "picVer", -1));
        members->add(member);
    }
    return members;
}
} // namespace

// Messages

ValueDict* MailController::parseChatRoomJsonMsg(const JsonItem* item, const JsonItem* bodyItem)
{
    ValueDict* body = ValueDict::create();
    const int kind = JsonItem::getInt(bodyItem, "type", RoomEvent::unknown);
    body->set("type", kind);
    // If msg is neither a text of these kinds nor an array, the body goes without it.
    if (RoomEvent::carriesText(kind))
        body->set("msg", JsonItem::getText(bodyItem, "msg"));
    else if (const JsonItem* members = JsonItem::getItem(bodyItem, "msg"); JsonItem::isArray(members))
        body->set("msg", readMembers(members));

    ValueDict* message = ValueDict::create();
    message->set("body", body);
    // All are stored as texts, numbers included; asMail reads them back as numbers where it needs
    // them.
    for (const char* key : {"time", "senderName", "senderUid", "seqId", "lastUpdateTime", "name", "roomId",
                            "senderPic", "senderPicVer", "vip", "vipEndTime", "asn", "allianceId"})
        message->set(key, JsonItem::getText(item, key));
    return message;
}

// A live message has just happened: it goes to the newer end and may count as unread, while others
// go to the older end. With listed set, only rooms already held are served. Null when rooms are
// switched off, when a listed room is not held, or when a blocked writer's older message is
// dropped.
MailDialogInfo* MailController::parseChatRoomDic(ValueDict* data, bool refresh, bool listed, bool live)
{
    if (!getChatRoomEnable())
        return nullptr;
    const RoomEvent event(data);
    if (live && ChatServiceGlintbox::enableNativeMail)
        tellWindowOfMembership(event);

    ValueDict* mail = asMail(data, event);
    MailInfo* room = event.roomId.empty() ? nullptr : storedMail(event.roomId);
    if (listed && !room)
        return nullptr;
    // The new record is filled from the message's own mail form and gets its room id by hand, as
    // that form has none. It enters the store only at the end, so that an early return leaves no
    // new room behind.
    if (!room)
    {
        room = parsed<MailInfo>(mail);
        room->chatRoomId = event.roomId;
    }
    else if (listed && refresh)
        room->parse(mail);
    if (refresh && !event.memberUids.empty() && ChatServiceGlintbox::enableNativeMail)
        tellWindowOfMembers(event, data->getText("name"));

    // The latest message stands for its room, and older ones are asked for from there.
    const bool isBlocked =
        event.kind == RoomEvent::spoke && GlobalData::shared()->chatShieldInfo.isShield(event.senderUid);
    // A blocked writer's older message is dropped only if the room has one to show already. Into
    // an empty room it still goes, and so does a live one.
    if (isBlocked && !live && !room->messages().empty())
        return nullptr;
    MailDialogInfo* message = parsed<MailDialogInfo>(mail);
    // Has to be known before the message is added below only by its kind: a founding is added to
    // the room but raises no unread number.
    if (live && event.kind != RoomEvent::founded)
        takeAsNews(*room, *message, event);
    if (live)
        room->addNewerMessage(message);
    else
        room->addOlderMessage(message);
    storeMail(event.roomId, room);
    return message;
}

void MailController::sendChatRoomMsg(const std::string& roomId, const std::string& text,
                                     const std::string& sendLocalTime)
{
    (new SendChatRoomMsgCommand(text, roomId, sendLocalTime))->sendAndRelease();
}

void MailController::getChatRoomMsgRecord(bool flag, const std::string& roomId)
{
    const MailInfo* room = roomId.empty() ? nullptr : storedMail(roomId);
    const auto* oldest =
        room && room->dialogs ? dynamic_cast<MailDialogInfo*>(room->dialogs->first()) : nullptr;
    // Without a held message there is no sequence number to count back from, so nothing is asked
    // for.
    if (!oldest)
        return;
    // Fills the room up to pageSize + 1 messages, going back from the oldest held. With a pageSize
    // of 20, an oldest seqId of 50 and 5 held, first is 50 + 5 - 21 = 34 and count 16, so 34 to 49
    // are fetched. With seqId 5 and 1 held, first would be -15 and is raised to 1, which leaves 4.
    const int first = std::max(oldest->seqId + room->dialogs->count() - (pageSize + 1), 1);
    const int count = oldest->seqId - first;
    LOG_INFO("startSeq %d count %d", first, count);
    requestChatRoomMsgRecord(flag, first, count, roomId);
}

void MailController::requestChatRoomMsgRecord(bool flag, int firstSeqId, int count, const std::string& roomId)
{
    // A room that holds enough gives a count of zero or less, and one whose oldest message has
    // seqId 1 gives zero; neither sends a command.
    if (count >= 1)
        (new GetChatRoomMsgCommand(flag, firstSeqId, count, roomId))->sendAndRelease();
}

// Founding, members and name

void MailController::setChatRoomInfo(const std::string& name, const std::string& memberNames,
                                     const std::string& memberUids)
{
    // Kept until createChatRoom is called with the first message alone, so this has to be called
    // before it.
    chatRoomName = name;
    chatRoomMemberNames = memberNames;
    chatRoomMemberUids = memberUids;
}

void MailController::createChatRoom(const std::string& firstMessage)
{
    if (chatRoomMemberNames.empty() || chatRoomMemberUids.empty())
    {
        LOG_INFO("createChatRoom return");
        return;
    }
    ValueArray* uids = ValueArray::create();
    // The uids are split at the bar into an array, while the names travel on as one text.
    for (const std::string& uid : CCCommonUtils::splitString(chatRoomMemberUids, "|"))
        uids->add(uid);
    createChatRoom(chatRoomMemberNames, uids, chatRoomName, firstMessage);
}

void MailController::createChatRoom(const std::string& memberNames, ValueArray* memberUids,
                                    const std::string& name, const std::string& firstMessage)
{
    (new CreateChatRoomCommand(memberNames, memberUids, name, firstMessage))->sendAndRelease();
}

void MailController::inviteChatRoomMembers(const std::string& roomId, ValueArray* memberUids,
                                           const std::string& memberNames)
{
    (new InviteChatRoomMemberCommand(memberNames, memberUids, roomId))->sendAndRelease();
}

void MailController::kickChatRoomMembers(const std::string& roomId, ValueArray* memberUids,
                                         const std::string& memberNames)
{
    LOG_INFO("kickChatRoomMembers %s, %d", memberNames.c_str(), memberUids ? memberUids->count() : 0);
    (new KickChatRoomMemberCommand(memberNames, memberUids, roomId))->sendAndRelease();
}

void MailController::modifyChatRoomName(const std::string& roomId, const std::string& name)
{
    (new ModifyChatRoomNameCommand(name, roomId))->sendAndRelease();
}

void MailController::getChatRoomMember(const std::string& roomId)
{
    (new GetChatRoomMemberCommand(roomId))->sendAndRelease();
}

void MailController::initChatRoomList()
{
    (new GetChatRoomListCommand)->sendAndRelease();
}

// Whom to invite

void MailController::getAllianceMember()
{
    if (!getChatRoomEnable() || !player().isInAlliance())
        return;
    auto* command = new GetInviteeCommand;
    command->putParam("allianceId", player().getAllianceId());
    command->sendAndRelease();
}

void MailController::searchPlayer(const std::string& name)
{
    // Set before the command goes out, so that it holds by the time an answer can come.
    setIsSearchUser(true);
    (new WorldSearchUserCommand(name, 1))->sendAndRelease();
}

// Leaving and forgetting

void MailController::quitChatRoom(const std::string& roomId)
{
    (new QuitChatRoomCommand(roomId))->sendAndRelease();
}

void MailController::quitAllChatRoom()
{
    // Without a room nothing is sent, be the array null or empty.
    if (ValueArray* roomIds = getChatRoomIdArray(); roomIds && roomIds->count() > 0)
        (new QuitChatRoomArrayCommand(roomIds))->sendAndRelease();
}

void MailController::removeChatRoom(const std::string& roomId, const char* notice, RefObject* object)
{
    // Held to the end: deleteChatRoomById passes the record's own chatRoomId as roomId, which
    // would die with the record before its last use below.
    const CCSafeObject<MailInfo> room = takeStoredMail(roomId);
    if (!room)
        return;
    // Gives back what takeAsNews added: with 3 unread in the room, a count of 10 goes to 7. The
    // server is not told here; leaving a room is up to quitChatRoom.
    GlobalData::shared()->mailCount.perR -= room->unreadDialogNum;
    post(notice, object);
    ChatServiceGlintbox::deleteChatRoom(roomId);
}

void MailController::removeChatRoomDialog(const std::string& roomId, int tab)
{
    removeChatRoom(roomId, mailListDelete, BoxedInt::create(tab));
}

void MailController::removeSlectChatRoom(const std::string& roomId)
{
    // The same removal, but announced as a change of the list and without a tab.
    removeChatRoom(roomId, mailListChange, nullptr);
}

void MailController::deleteChatRoomById(const std::string& roomId)
{
    if (roomId.empty() || !ChatServiceGlintbox::enableNativeMail)
        return;
    // The type is checked because the store holds other mails as well, and one of those under this
    // key must stay.
    if (const MailInfo* room = storedMail(roomId); room && room->type == MailType::chatRoom)
        removeSlectChatRoom(room->chatRoomId);
}
