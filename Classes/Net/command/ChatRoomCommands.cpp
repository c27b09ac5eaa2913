#include "Net/command/ChatRoomCommands.h"

#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"

CreateChatRoomCommand::CreateChatRoomCommand(const std::string& /*memberNames*/, ValueArray* members,
                                             const std::string& name, const std::string& firstMessage)
    : CommandBase("chat.room.mk")
{
    putParam("name", name);
    if (!firstMessage.empty())
        putParam("msg", firstMessage);
    if (members)
        putParam("members", members);
}

bool CreateChatRoomCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}

InviteChatRoomMemberCommand::InviteChatRoomMemberCommand(const std::string& /*memberNames*/,
                                                         ValueArray* members, const std::string& roomId)
    : CommandBase("chat.room.member.invite")
{
    putParam("id", roomId);
    if (members)
        putParam("members", members);
}

bool InviteChatRoomMemberCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}

KickChatRoomMemberCommand::KickChatRoomMemberCommand(const std::string& memberNames, ValueArray* members,
                                                     const std::string& roomId)
    : CommandBase("chat.room.member.kick")
{
    LOG_INFO("memberName %s  m_groupId %s", memberNames.c_str(), roomId.c_str());
    putParam("id", roomId);
    if (members)
        putParam("members", members);
}

bool KickChatRoomMemberCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}

ModifyChatRoomNameCommand::ModifyChatRoomNameCommand(const std::string& name, const std::string& roomId)
    : CommandBase("chat.room.name")
{
    putParam("id", roomId);
    putParam("name", name);
}

bool ModifyChatRoomNameCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}

QuitChatRoomCommand::QuitChatRoomCommand(const std::string& roomId) : CommandBase("chat.room.member.quit")
{
    putParam("id", roomId);
}

bool QuitChatRoomCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}

QuitChatRoomArrayCommand::QuitChatRoomArrayCommand(ValueArray* roomIds)
    : CommandBase("chat.room.member.quitmult")
{
    if (roomIds)
        putParam("roomids", roomIds);
}

bool QuitChatRoomArrayCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}

GetChatRoomListCommand::GetChatRoomListCommand() : CommandBase("chat.room.user.rooms") {}

bool GetChatRoomListCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}

GetChatRoomMemberCommand::GetChatRoomMemberCommand(const std::string& roomId)
    : CommandBase("chat.room.members"), m_roomId(roomId)
{
    putParam("id", roomId);
}

bool GetChatRoomMemberCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}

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

bool SendChatRoomMsgCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}

GetChatRoomMsgCommand::GetChatRoomMsgCommand(bool flag, int seqId, int count, const std::string& roomId)
    : CommandBase("chat.room.msg"), m_flag(flag), m_seqId(seqId), m_count(count), m_roomId(roomId)
{
    putParam("id", roomId);
    putParam("seqId", std::to_string(seqId));
    putParam("count", count);
}

bool GetChatRoomMsgCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
