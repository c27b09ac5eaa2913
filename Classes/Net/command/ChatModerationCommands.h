#pragma once

#include "Net/command/CommandBase.h"

// A moderator bans a player from writing; a player blocks another for himself.

class ChatBanCommand : public CommandBase
{
public:
    ChatBanCommand(const std::string& uid, int seconds);

private:
    void takeAnswer(ValueDict* params) override;
};

class ChatUnBanCommand : public CommandBase
{
public:
    explicit ChatUnBanCommand(const std::string& uid);

private:
    void takeAnswer(ValueDict* params) override;

    const std::string m_uid;
};

/** Blocks a player: the chat no longer shows what he writes. */
class ChatLockCommand : public CommandBase
{
public:
    explicit ChatLockCommand(const std::string& uid);

private:
    void takeAnswer(ValueDict* params) override;
};

/** Lifts a block, by its own id. */
class ChatUnLockCommand : public CommandBase
{
public:
    explicit ChatUnLockCommand(const std::string& uuid);

private:
    void take(ValueDict* params) override;
};

/** Fetches the players whom the player has blocked. */
class ChatLockInfoCommand : public CommandBase
{
public:
    /** The list may have changed: a notice without an object. */
    static constexpr const char* refreshed = "refreshShieldPanel";

    ChatLockInfoCommand() : CommandBase("chat.shield.list") {}

private:
    void takeAnswer(ValueDict* params) override;
};
