#pragma once

#include "Net/command/CommandBase.h"

/** Blocks a player: the chat no longer shows what he writes. */
class ChatLockCommand : public CommandBase
{
public:
    explicit ChatLockCommand(const std::string& uid);
    bool handleRecieve(ValueDict* reply) override;
};

/** Lifts a block, by its own id. */
class ChatUnLockCommand : public CommandBase
{
public:
    explicit ChatUnLockCommand(const std::string& uuid);
    bool handleRecieve(ValueDict* reply) override;
};
