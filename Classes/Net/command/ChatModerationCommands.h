#pragma once

#include "Net/command/CommandBase.h"

/** Blocks a player: the chat no longer shows what he writes. */
class ChatLockCommand : public CommandBase
{
public:
    explicit ChatLockCommand(const std::string& uid);
    bool handleRecieve(ValueDict* reply) override;
};
