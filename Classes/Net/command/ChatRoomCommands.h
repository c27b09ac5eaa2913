/*
 * Declares the requests a player makes about chat rooms: founding, inviting, kicking, renaming,
 * leaving, listing and messaging. Each is built with its arguments and sent through `CommandBase`.
 * A command that overrides `take` sees only successes and leaves the callbacks to the base. One
 * that overrides `takeAnswer` gets refusals too, and must treat the error and the callbacks itself
 * or call the base version.
 */
#pragma once

#include "Net/command/CommandBase.h"

class ValueArray;

// What a command changes in a room comes to all its members as a push. Members are lists of uids, or null.

class CreateChatRoomCommand : public CommandBase
{
public:
    CreateChatRoomCommand(const std::string& memberNames, ValueArray* members, const std::string& name,
                          const std::string& firstMessage);

private:
    void take(ValueDict* params) override;
};

class InviteChatRoomMemberCommand : public CommandBase
{
public:
    InviteChatRoomMemberCommand(const std::string& memberNames, ValueArray* members,
                                const std::string& roomId);
};

class KickChatRoomMemberCommand : public CommandBase
{
public:
    KickChatRoomMemberCommand(const std::string& memberNames, ValueArray* members, const std::string& roomId);
};

class ModifyChatRoomNameCommand : public CommandBase
{
public:
    ModifyChatRoomNameCommand(const std::string& name, const std::string& roomId);
};

// As a `OneWayCommand` it ignores its answer, even a refusal. The fail callback can still run from
// `handleNoReply` or `handleDouble`, which are not overridden.
class QuitChatRoomCommand : public OneWayCommand
{
public:
    explicit QuitChatRoomCommand(const std::string& roomId);
};

class QuitChatRoomArrayCommand : public CommandBase
{
public:
    explicit QuitChatRoomArrayCommand(ValueArray* roomIds);

private:
    void takeAnswer(ValueDict* params) override;
};

/** The player's rooms, each with its latest message. */
class GetChatRoomListCommand : public CommandBase
{
public:
    GetChatRoomListCommand();

private:
    void takeAnswer(ValueDict* params) override;
};

class GetChatRoomMemberCommand : public CommandBase
{
public:
    explicit GetChatRoomMemberCommand(const std::string& roomId);

private:
    void takeAnswer(ValueDict* params) override;

    // It lives as long as the command, so what is stored here is still at hand when the reply
    // arrives.
    std::string m_roomId;
};

class SendChatRoomMsgCommand : public CommandBase
{
public:
    SendChatRoomMsgCommand(const std::string& text, const std::string& roomId,
                           const std::string& sendLocalTime);
};

/** Older messages, from a sequence number on. */
class GetChatRoomMsgCommand : public CommandBase
{
public:
    GetChatRoomMsgCommand(bool flag, int seqId, int count, const std::string& roomId);

private:
    void takeAnswer(ValueDict* params) override;

    bool m_flag;
    int m_seqId;
    int m_count;
    std::string m_roomId;
};
